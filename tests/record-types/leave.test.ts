import { afterEach, expect, test } from 'vitest';
import { LEAVES, type Leave, NOTIFS, PEOPLE, type Person } from '#data';
import { closeModal, topModal } from '#kit';
import '#record-types/staff/employee.ts';
import '#record-types/staff/leave.ts';
import { ENT, type Row, runAct, undo, xCreate, xMeta, xSetStatus, xUpdate } from '#records';

const person = (vac: number): Person => {
  const n = PEOPLE.length;
  return xCreate('employee', { name: `Отдыхающий ${n}`, role: 'Стажёр', email: `n${n}@tarvik.ru`, vac });
};
const request = (who: string, to: string, values: Partial<Leave> = {}): Leave =>
  xCreate('leave', { who, type: 'vac', from: '1 июн 2027', to, ...values });
const approve = (r: Leave) => runAct('leave', r as unknown as Row, 0);
const check = (values: Partial<Leave>, id?: string) =>
  ENT.leave!.check!({ from: '1 июн 2027', to: '6 июн 2027', type: 'vac', ...values }, { t: 'leave', mode: 'edit', id });

afterEach(() => {
  while (topModal()) closeModal(true);
});

test.each([
  ['18 июн 2027', '18 июн 2027', 1],
  ['30 окт 2027', '2 ноя 2027', 4],
  // The clocks of some places change in between.
  ['20 мар 2027', '5 апр 2027', 17],
  ['когда-нибудь', '2 ноя 2027', 1],
])('from %s to %s: %i days', (from, to, days) => {
  expect(request(PEOPLE[0].name, to, { from }).days).toBe(days);
});

test('a sick leave needs no decision, all else is announced', () => {
  const before = NOTIFS.length;
  expect(request(PEOPLE[0].name, '3 июн 2027', { type: 'sick' }).st).toBe('ok');
  expect(NOTIFS).toHaveLength(before);
  expect(request(PEOPLE[0].name, '3 июн 2027', { type: 'trip' }).st).toBe('pend');
  expect(NOTIFS[0].t).toBe(`Заявка на отсутствие: ${PEOPLE[0].name}`);
});

test('a vacation has to fit into the days that are left, without those that it has itself', () => {
  const { name } = person(5);
  expect(check({ who: name, to: '31 мая 2027' })).toEqual({ to: 'Дата окончания раньше начала' });
  expect(check({ who: name })).toEqual({ to: `У ${name} доступно только 5 дн. отпуска` });
  expect(check({ who: name, type: 'sick' })).toBeUndefined();
  expect(check({ who: name, to: '5 июн 2027', sub: name })).toEqual({ sub: 'Сотрудник не может замещать сам себя' });

  const own = request(name, '5 июн 2027');
  approve(own);
  expect(check({ who: name, to: '5 июн 2027' })).toBeDefined();
  expect(check({ who: name, to: '5 июн 2027' }, own.id)).toBeUndefined();
});

test('an approved vacation takes its days once, whichever way it is approved, and gives them back', () => {
  const r = person(8);
  const [first, second] = [request(r.name, '5 июн 2027'), request(r.name, '5 июн 2027')];
  const left = (step: () => unknown) => {
    step();
    return r.vac;
  };
  expect(left(() => approve(first))).toBe(3);
  expect(left(() => xUpdate('leave', first.id, { to: '4 июн 2027' }))).toBe(4);
  expect(left(() => xUpdate('leave', first.id, { to: '5 июн 2027' }))).toBe(3);
  // No more than there is, so no more comes back.
  expect(left(() => xSetStatus('leave', second.id, 'ok'))).toBe(0);
  expect(left(undo)).toBe(3);
  expect(left(() => approve(second))).toBe(0);
  expect(left(undo)).toBe(3);
  expect(left(() => xSetStatus('leave', first.id, 'no'))).toBe(8);
  expect(left(() => xSetStatus('leave', first.id, 'ok'))).toBe(3);

  const { h } = xMeta('employee', r.id);
  const { length } = h;
  xUpdate('leave', first.id, { note: 'На связи в чате' });
  expect(h).toHaveLength(length);

  const other = person(20);
  expect(left(() => xUpdate('leave', first.id, { who: other.name }))).toBe(8);
  expect(other.vac).toBe(15);
});

test('the calendar of October shows what is approved for it', () => {
  const { name } = person(24);
  const away = () => LEAVES().filter(([who]) => who === name);
  const r = request(name, '3 ноя 2027', { from: '28 окт 2027' });
  approve(request(name, '4 ноя 2027', { from: '3 ноя 2027' }));
  expect(away()).toEqual([]);
  approve(r);
  expect(away()).toEqual([[name, 28, 31, 'vac']]);
});
