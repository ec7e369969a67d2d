import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { BIZ, LEAVE_REQ, PEOPLE } from '#data';
import { $, $$, S } from '#kit';
import { openScreen } from '#phone/shell/navigation.ts';
import { DB, XS, xCreate, xGet, xRoleSet } from '#records';
import { go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { pause } from '../page/pause.ts';
import { figures, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { answer } from '../record-types/by-hand.ts';

beforeAll(() => DB.init());

beforeEach(() => {
  DB.reset();
  start('dashboard', { device: 'mobile' });
});

afterEach(() => {
  if (XS.asRole !== null) xRoleSet(null);
});

const section = (title: string) => $$('.m-body .panel').find((panel) => words($('h3', panel)) === title)!;
const requests = () => $$('.m-decide .item', section('Заявки на отсутствие')).map(words);
const decide = (label: string) => $(`.m-decide [title="${label}"]`)!;

test('absences are decided where they are listed, one at a time', async () => {
  openScreen('hr');
  const [first, second] = LEAVE_REQ.filter(({ st }) => st === 'pend');
  const before = requests();
  const approve = (detail: number) =>
    decide('Согласовать').dispatchEvent(new MouseEvent('click', { detail, bubbles: true }));
  approve(1);
  await drawn();
  // The second half of a double click meets the next one.
  approve(2);
  expect([first.st, second.st, requests()]).toEqual(['ok', 'pend', before.slice(1)]);
  decide('Отклонить').click();
  await pause();
  answer();
  await drawn();
  expect([second.st, requests()]).toEqual(['no', before.slice(2)]);
});

test.each([
  [{ type: 'vac', days: 1 }, 'Отпуск', '1 день'],
  [{ type: 'trip', days: 3 }, 'Командировка', '3 дня'],
  [{ type: 'other', days: 5 }, 'Отсутствие', '5 дней'],
])('a request says what it is for, and how long: %o', async (values, kind, days) => {
  const { id } = LEAVE_REQ.find(({ st }) => st === 'pend')!;
  Object.assign(xGet('leave', id)!, values);
  openScreen('hr');
  expect(requests()[0]).toMatch(RegExp(`${kind}: .+, ${days}$`));
});

test('a business that is pressed is found at once, tells of itself, and comes on show', () => {
  const last = BIZ.at(-1)!;
  openScreen('home');
  $$('.m-body [data-v=holding]').at(-1)!.click();
  const card = $(`.m-body [data-a=openBiz][data-id="${last.id}"]`)!;
  card.click();
  expect(words($('.drawer'))).toContain(last.name);
  $('.drawer [data-a=setBizGo]')!.click();
  expect([S.m.screen, S.biz, words($('.m-body'))]).toEqual([
    'home',
    last.id,
    expect.stringContaining('Показан один бизнес'),
  ]);
  $('[data-a=setBiz]')!.click();
});

test('the staff is searched by department, and whoever comes is there', async () => {
  openScreen('hr');
  const listed = () => $$('.item', section('Сотрудники')).length;
  const all = listed();
  await userEvent.fill($('.m-body input[type=search]')!, 'финансы');
  expect(listed()).toBe(PEOPLE.filter(({ dept }) => dept === 'Финансы').length);
  xCreate('employee', { name: 'Новый Человек', role: 'Казначей', dept: 'Финансы' });
  await drawn();
  expect(words(section('Сотрудники'))).toContain('Новый Человек');
  await userEvent.clear($('.m-body input[type=search]')!);
  expect(listed()).toBeGreaterThanOrEqual(all);
});

test('the figures are those of the desktop, whatever they are asked to cover', async () => {
  openScreen('bi');
  const shown = () => $$('.m-body .kpi .value').map(words);
  $('.m-body [data-a=biRange][data-v="90"]')!.click();
  await userEvent.selectOptions($('#phone [name=biBiz]')!, 'cafe');
  const here = shown();
  expect(here).toHaveLength(4);
  start('bi', { device: 'desktop' });
  go('bi', 'dash');
  expect(figures().slice(0, 4)).toEqual(here);
});

test('a business tells its risk, and one that has just begun no growth', async () => {
  BIZ.push({ ...BIZ[0], id: 'new', name: 'Новый', rev: 0, staff: 0, growth: 0, risk: null });
  openScreen('holding');
  const cards = $$('.m-body .panel');
  expect(cards).toHaveLength(BIZ.length);
  expect(words(cards[0])).toContain(BIZ[0].risk);
  expect([words(cards.at(-1)), $('.note', cards.at(-1))]).toEqual([
    expect.stringMatching(/—\s?Выручки ещё нет$/),
    null,
  ]);
  BIZ.pop();
});
