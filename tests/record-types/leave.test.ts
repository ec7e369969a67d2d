/*
 * Follows absence requests from the form check through approval to the days an employee has left
 * and the monthly calendar. The balance in vac goes down when a vacation is approved and comes
 * back when it is refused, deleted, handed to someone else or no longer covered by its approval.
 * The same result is expected whether a change comes from an action, a status change, an update or
 * undo, so the tests repeat steps by different routes. Employees are created anew for most tests,
 * which keeps their balances and dates apart.
 */
import { afterEach, expect, test } from 'vitest';
import { LEAVE_REQ, LEAVES, type Leave, NOTIFS, PEOPLE, type Person } from '#data';
import { $$, closeModal, topModal } from '#kit';
import '#record-types/staff/employee.ts';
import '#record-types/staff/leave.ts';
import { ENT, undo, xCreate, xDelete, xDup, xEnter, xMeta, xSetStatus, xUpdate } from '#records';
import { act } from './by-hand.ts';

/**
 * The length of PEOPLE makes name and e-mail unique, which matters because requests refer to
 * employees by name. The argument is the number of vacation days left.
 */
const person = (vac: number): Person => {
  const n = PEOPLE.length;
  return xCreate('employee', { name: `Отдыхающий ${n}`, role: 'Стажёр', email: `n${n}@tarvik.ru`, vac });
};
/**
 * Starts on 1 June unless told otherwise, so an end on 5 June means five days, both ends included.
 */
const request = (who: string, to: string, values: Partial<Leave> = {}): Leave =>
  xCreate('leave', { who, type: 'vac', from: '1 июн 2041', to, ...values });
const words = (selector: string) => $$(selector).at(-1)?.textContent;
const approve = (r: Leave) => act('leave', r, 'Согласовать');
/**
 * Calls the form check without a form. The id names the request being edited, which must not be
 * counted against itself. The default dates cover six days.
 */
const check = (values: Partial<Leave>, id?: string) =>
  ENT.leave!.check!({ from: '1 июн 2041', to: '6 июн 2041', type: 'vac', ...values }, { t: 'leave', mode: 'edit', id });

afterEach(() => {
  while (topModal()) closeModal(true);
});

// Both ends count: 30 October to 2 November is 2 + 2 = 4 days, and 20 March to 5 April is 12 + 5 =
// 17. A start that can't be read as a date gives one day.
test.each([
  ['18 июн 2041', '18 июн 2041', 1],
  ['30 окт 2041', '2 ноя 2041', 4],
  // The clocks of some places change in between.
  ['20 мар 2041', '5 апр 2041', 17],
  ['когда-нибудь', '2 ноя 2041', 1],
])('from %s to %s: %i days', (from, to, days) => {
  expect(request(PEOPLE[0].name, to, { from }).days).toBe(days);
});

test('a sick leave needs no decision, all else is announced', () => {
  const before = NOTIFS.length;
  expect(request(PEOPLE[0].name, '3 июн 2041', { type: 'sick' }).st).toBe('ok');
  expect(NOTIFS).toHaveLength(before);
  expect(request(PEOPLE[0].name, '3 июн 2041', { type: 'trip' }).st).toBe('pend');
  expect(NOTIFS[0].t).toBe(`Заявка на отсутствие: ${PEOPLE[0].name}`);
});

test('a vacation has to fit into the days that are left, without those that it has itself', () => {
  // With five days left the default six don't fit, but a sick leave of the same length does, as it
  // takes nothing from the balance.
  const { name } = person(5);
  expect(check({ who: name, to: '31 мая 2041' })).toEqual({ to: 'Дата окончания раньше начала' });
  expect(check({ who: name })).toEqual({ to: `${name}: доступно только 5 дн. отпуска` });
  expect(check({ who: name, type: 'sick' })).toBeUndefined();
  expect(check({ who: name, to: '5 июн 2041', sub: name })).toEqual({ sub: 'Сотрудник не может замещать сам себя' });

  const own = request(name, '5 июн 2041');
  approve(own);
  // After approval the balance is 0, so the same dates fail as a new request. With its own id the
  // request passes, since its five days are added back and its dates are not held against it.
  expect(check({ who: name, to: '5 июн 2041' })).toBeDefined();
  expect(check({ who: name, to: '5 июн 2041' }, own.id)).toBeUndefined();
});

test('an approved vacation takes its days once, whichever way it is approved, and gives them back', () => {
  const r = person(8);
  const [first, second] = [request(r.name, '5 июн 2041'), request(r.name, '5 июн 2041')];
  const left = (step: () => unknown) => {
    step();
    return r.vac;
  };
  expect(left(() => approve(first))).toBe(3);
  // Starting from 8, five days leave 3. A shorter vacation stays approved and returns one day,
  // making 4. Longer again, it goes beyond what is now approved, so it waits for a decision and
  // all 8 are back.
  expect(left(() => xUpdate('leave', first.id, { to: '4 июн 2041' }))).toBe(4);
  expect(left(() => xUpdate('leave', first.id, { to: '5 июн 2041' }))).toBe(8);
  expect(left(() => approve(first))).toBe(3);
  // There aren't five days more.
  for (const ask of [() => approve(second), () => xSetStatus('leave', second.id, 'ok'), () => xUpdate('leave', second.id, { st: 'ok' })])
    expect(left(ask)).toBe(3);
  // Five days don't fit into three, and each of the three routes has to be refused without
  // touching the balance or the status.
  expect(second.st).toBe('pend');
  expect(words('.toast.warn:last-child p')).toBe(`${r.name}: доступно только 3 дн. отпуска`);
  expect(left(() => xSetStatus('leave', first.id, 'no'))).toBe(8);
  expect(left(() => xSetStatus('leave', first.id, 'ok'))).toBe(3);

  // An edit that doesn't concern the days must not write to the history of the employee.
  const { h } = xMeta('employee', r.id);
  const { length } = h;
  xUpdate('leave', first.id, { note: 'На связи в чате' });
  expect(h).toHaveLength(length);

  const other = person(20);
  // Handing an approved vacation to another person returns the five days to the first and takes
  // them from the second, 20 − 5 = 15.
  expect(left(() => xUpdate('leave', first.id, { who: other.name }))).toBe(8);
  expect(other.vac).toBe(15);
});

test('a deleted vacation gives its days back, and takes them again when it returns', () => {
  const r = person(8);
  const own = request(r.name, '5 июн 2041');
  approve(own);
  xDelete('leave', own.id);
  expect(r.vac).toBe(8);
  // The undo has to take the days again, as the vacation returns approved. Further down a refused
  // one returns the same way and must take none.
  undo();
  expect(r.vac).toBe(3);
  xUpdate('leave', own.id, { st: 'no' });
  xDelete('leave', own.id);
  undo();
  expect(r.vac).toBe(8);
});

test('another kind of absence is decided anew, and the days follow', () => {
  const r = person(8);
  const own = request(r.name, '5 июн 2041', { type: 'sick' });
  const before = NOTIFS.length;
  // A sick leave was accepted without a decision, but as a vacation it needs one: it becomes
  // pending, costs nothing yet and is announced. One undo restores both kind and status.
  xEnter('leave', own.id, { type: 'vac' }, () => 'Сохранено');
  expect([own.st, r.vac, NOTIFS.length]).toEqual(['pend', 8, before + 1]);
  expect(xMeta('leave', own.id).h[0]).toMatchObject({ f: 'st', from: 'Согласовано', to: 'На согласовании' });
  undo();
  expect(own).toMatchObject({ type: 'sick', st: 'ok' });

  xUpdate('leave', own.id, { type: 'vac' });
  approve(own);
  // In the other direction no decision is needed, so the leave stays approved and the five days
  // return at once. Undo brings the vacation back together with its cost.
  xEnter('leave', own.id, { type: 'sick' }, () => 'Сохранено');
  expect([own.st, r.vac]).toEqual(['ok', 8]);
  undo();
  expect([own.type, own.st, r.vac]).toEqual(['vac', 'ok', 3]);
});

// Dates inside the approved ones keep the approval, and a day outside at either end needs a new
// one. The last row is also five days long, so it is the dates that decide and not the length.
test.each([
  ['3 июн 2041', '5 июн 2041', 'ok'],
  ['1 июн 2041', '6 июн 2041', 'pend'],
  ['31 мая 2041', '4 июн 2041', 'pend'],
])('of an approved absence from 1 to 5 June, one from %s to %s is %s', (from, to, st) => {
  // Two separate people, so the requests don't overlap, with nine days each so that even the
  // six-day row fits the balance.
  const [vacation, illness] = ['vac', 'sick'].map((type) => request(person(9).name, '5 июн 2041', { type } as Leave));
  approve(vacation);
  const before = NOTIFS.length;
  for (const { id } of [vacation, illness]) xEnter('leave', id, { from, to }, () => 'Сохранено');
  expect([vacation.st, illness.st, NOTIFS.length - before]).toEqual([st, 'ok', Number(st === 'pend')]);
  xUpdate('leave', vacation.id, { note: 'На связи в чате' });
  expect(vacation.st).toBe(st);
});

test('nobody is away twice on the same day', () => {
  const { name } = person(24);
  const own = request(name, '5 июн 2041', { from: '3 июн 2041' });
  const taken = { from: 'На эти дни уже есть заявка: 3 июн 2041 – 5 июн 2041' };
  const asked = (from: string, to: string, values: Partial<Leave> = {}) => check({ who: name, from, to, ...values });
  // Sharing a single day, 3 June, is enough to clash, whatever the kind of absence. The day after
  // the end is free, other people don't matter, and a refused request no longer blocks its dates.
  expect(asked('1 июн 2041', '3 июн 2041')).toEqual(taken);
  expect(asked('4 июн 2041', '4 июн 2041', { type: 'trip' })).toEqual(taken);
  expect(asked('6 июн 2041', '8 июн 2041')).toBeUndefined();
  expect(asked('1 июн 2041', '3 июн 2041', { who: person(24).name })).toBeUndefined();
  xUpdate('leave', own.id, { st: 'no' });
  expect(asked('4 июн 2041', '4 июн 2041')).toBeUndefined();

  // The new request took 5 June while the old one was refused. Approving the old one now would
  // cover that day twice, so it must stay refused.
  request(name, '5 июн 2041', { from: '5 июн 2041' });
  xSetStatus('leave', own.id, 'ok', { byHand: true });
  expect(own.st).toBe('no');

  const { length } = LEAVE_REQ;
  // A copy would have the dates of its original, so a form opens and the list stays as long as it
  // was.
  xDup('leave', own.id);
  expect([LEAVE_REQ.length, !!topModal()]).toEqual([length, true]);
});

test('the calendar of a month shows the days that are approved for it', () => {
  const { name } = person(24);
  // Months count from 1 here, and 13 rolls over to January of the next year.
  const away = (month: number) => LEAVES(new Date(2041, month - 1, 15)).filter(([who]) => who === name);
  const r = request(name, '3 ноя 2041', { from: '28 окт 2041' });
  approve(request(name, '5 ноя 2041', { from: '4 ноя 2041' }));
  expect([away(10), away(11)]).toEqual([[], [[name, 4, 5, 'vac']]]);
  approve(r);
  // An absence is cut at the edges of the month: 28 October to 3 November shows as 28–31 in one
  // and 1–3 in the other. It was left out before its approval.
  expect(away(10)).toEqual([[name, 28, 31, 'vac']]);
  expect(away(11)).toContainEqual([name, 1, 3, 'vac']);
  approve(request(name, '2 янв 2042', { from: '30 ноя 2041', type: 'trip' }));
  expect([away(12), away(13)]).toEqual([[[name, 1, 31, 'trip']], [[name, 1, 2, 'trip']]]);
});

test('whoever is away until the end of a month is back with the next one, however short it is', () => {
  // The largest last day in a month must be the real length of that month, 28, 30 or 31, so an
  // absence that runs to the end never points to a day that doesn't exist.
  const ends = (month: number) => Math.max(...LEAVES(new Date(2041, month - 1)).map(([, , to]) => to));
  expect([ends(2), ends(4), ends(10)]).toEqual([28, 30, 31]);
});
