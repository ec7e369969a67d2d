/*
 * Tests the monthly timesheet of the `hr` section, whose cells combine the calendar, leave
 * requests and corrections by hand. What it shows depends on the day, so `openOn` fakes `Date`
 * before it starts the page, and each test begins on 20 October 2026. Corrections are made through
 * a cell's menu or by a key and then checked in the cells, the totals, the audit log and after a
 * restart. Real time, the role and the window size return after each test.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { AUDIT, type Leave, person } from '#data';
import { $, $$, A, POP, topModal } from '#kit';
import '#kit/styles.css';
import '#modules/hr/hr.ts';
import '#modules/styles.css';
import '#record-types/staff/employee.ts';
import '#record-types/staff/leave.ts';
import { DB, undo, XS, xCreate, xUpdate } from '#records';
import '#records/styles.css';
import { refresh } from '#shell';
import '#shell/styles.css';
import { resize } from '../page/resize.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

beforeAll(() => DB.init());

/** Opens the timesheet on a day of the autumn of 2026. */
function openOn(month: number, day: number): void {
  // The month is given from 1, whereas `Date` counts from 0. Only the date stands still; timers go
  // on as usual.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, month - 1, day, 12) });
  start('hr', { tab: 'timesheet' });
}

beforeEach(() => {
  DB.reset();
  openOn(10, 20);
});

afterEach(async () => {
  vi.useRealTimers();
  XS.asRole = null;
  await resize(1440, 900);
});

const cell = (id: string, day: number) => $(`[data-a=tsCell][data-p=${id}][data-d="${day}"]`);
/**
 * A day without a cell reads like an empty one. Codes are joined by blanks, so a result that ends
 * in a blank has an empty last day.
 */
const codes = (id: string, ...days: number[]) => days.map((day) => cell(id, day)?.textContent ?? '').join(' ');
/**
 * Days and hours, from the row that holds the person's first day. Throws for someone who is not on
 * the sheet.
 */
const totals = (id: string) => $$('.num', cell(id, 1)!.closest('tr')!).map((el) => Number(el.textContent));
const choose = (id: string, day: number, code: string) => {
  cell(id, day)!.click();
  $(`[data-a=tsSet][data-v=${code}]`)!.click();
};

test('heads of departments are on it, and who works in shifts is not', () => {
  expect($$('.timesheet .name b').map((el) => el.textContent)).toEqual(
    Array.from({ length: 14 }, (_, i) => person(`u${i + 1}`).name),
  );
  for (const id of ['u1', 'u2']) xUpdate('employee', id, { role: 'Старший курьер' });
  refresh();
  // With two people gone, others move up: `u16` was not among the fourteen names before.
  expect([cell('u1', 1), cell('u2', 1), cell('u16', 1)?.textContent]).toEqual([null, null, 'Я']);
});

test('absences come from the requests that were not turned down and from the calendar; days to come are empty', () => {
  // Thursday to Sunday are those of a planned trip; the 17th is a Saturday, and on the Sunday after it she has worked.
  expect(codes('u4', 1, 3, 4, 5, 17, 18, 20, 21)).toBe('К К К Я В РВ Я ');
  // Up to the 20th there are 13 days worked, the Sunday included, and the 4 days of the trip: 17
  // days of 8 hours make 136.
  expect(totals('u4')).toEqual([17, 136]);
  const ask = (type: Leave['type'], from: string, to: string, st: Leave['st']) =>
    xUpdate('leave', xCreate('leave', { who: person('u4').name, type, from, to }).id, { st });
  // A request still undecided already counts, one that was turned down does not. The sick leave
  // runs to the 25th but shows only up to today.
  ask('vac', '16 окт', '18 окт', 'pend');
  ask('sick', '20 окт', '25 окт', 'ok');
  ask('vac', '13 окт', '14 окт', 'no');
  refresh();
  expect(codes('u4', 13, 14, 15, 16, 17, 18, 19, 20, 21)).toBe('Я Я Я О О О Я Б ');
  // The 16th, 18th and 20th are lost; the 17th was a day off anyway. That leaves 14 days, or 112
  // hours.
  expect(totals('u4')).toEqual([14, 112]);
});

test('a code is chosen by keys, which changes nothing but its line, and can be taken back', async () => {
  const [days, hours] = totals('u4');
  const changed: Node[] = [];
  const observer = new MutationObserver((changes) => changed.push(...changes.map(({ target }) => target)));
  cell('u5', 6)!.focus();
  await userEvent.keyboard('{ArrowRight}{ArrowUp}');
  expect(document.activeElement).toBe(cell('u4', 7));
  // Starts only after the arrows have moved the focus, so it records what opening the menu and
  // choosing a code change in the view.
  observer.observe($('#view')!, { subtree: true, childList: true, characterData: true });
  await userEvent.keyboard('{Enter}');
  expect($('[aria-checked=true]', POP!.el)!.textContent).toContain('Явка');
  // The menu opens on the present code, and two steps down is the leave.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{Enter}');
  expect([POP, document.activeElement]).toEqual([undefined, cell('u4', 7)]);
  expect([codes('u4', 7), ...totals('u4')]).toEqual(['О', days - 1, hours - 8]);
  expect(AUDIT[0]).toMatchObject({ what: 'Исправил табель', obj: `${person('u4').name}, 7 число: Отпуск` });
  const line = cell('u4', 7)!.closest('tr')!;
  // Every change lies within the person's own row, so the rest of the sheet was not redrawn.
  expect(changed.filter((node) => !line.contains(node))).toEqual([]);
  observer.disconnect();
  // A letter sets a code directly, without the menu. It is dispatched as an event to get the
  // Cyrillic key.
  cell('u4', 7)!.dispatchEvent(new KeyboardEvent('keydown', { key: 'н', bubbles: true }));
  expect(codes('u4', 7)).toBe('НН');
  // Takes back the last correction alone; the leave chosen before it stands.
  undo();
  expect(codes('u4', 7)).toBe('О');
});

test('a correction stays with its day, after a restart and under a new name', async () => {
  choose('u4', 12, 'НН');
  xUpdate('employee', 'u4', { name: 'Диана Кравцова' });
  await restart();
  openOn(10, 21);
  expect(codes('u4', 12)).toBe('НН');
  // The 12th of November is unaffected, so a correction belongs to a full date and not to a day
  // number.
  openOn(11, 20);
  expect(codes('u4', 12)).toBe('Я');
});

test('the month is closed once, after a word on those who were missing', async () => {
  const ask = () => {
    $('[data-a=tsClose]')!.click();
    return topModal()!.textContent;
  };
  // Three absences of two people: the warning counts people, not days.
  choose('u4', 12, 'НН');
  choose('u4', 13, 'НН');
  choose('u5', 20, 'НН');
  expect(ask()).toContain('2 сотрудника имеют неявки без объяснения. Проверьте');
  $('[data-a=confirmOk]')!.click();
  expect(AUDIT[0]).toMatchObject({ what: 'Закрыл табель', obj: 'за октябрь', sev: 'ok' });
  await restart();
  refresh();
  // Whether the month is closed has been stored, so after the restart the button does not come
  // back.
  expect($('[data-a=tsClose]')).toBeNull();
  expect($('#view')!.textContent).toContain('Табель закрыт и передан в расчёт');
  // On the 5th, the corrected days are still to come.
  openOn(11, 5);
  // Closing October leaves November open: the button is there again, or `ask` would fail.
  expect(ask()).not.toContain('неявки');
});

test('who may not change the staff corrects and closes nothing', () => {
  const [set, before] = [cell('u4', 7)!, codes('u4', 7)];
  // Gives the cell the code that a menu entry would carry, so that the actions can be called
  // directly. They have to refuse by themselves, since no hidden button protects them here.
  set.dataset.v = 'Б';
  XS.asRole = 4;
  A.tsSet!(set);
  A.tsClose!(set);
  XS.asRole = null;
  refresh();
  expect([codes('u4', 7), topModal()]).toEqual([before, undefined]);
});

test('in a small window, today is in sight at first, and heads and names always', async () => {
  await resize(1024, 640);
  // The last day of the month is the column furthest to the right, out of sight in this window
  // unless the sheet scrolls to it.
  openOn(10, 31);
  const frame = $('.tw:has(> .timesheet)')!;
  const { left, right } = frame.getBoundingClientRect();
  const today = $('.timesheet th.today')!.getBoundingClientRect();
  // The 200 pixels on the left are kept for the column of names, which would cover the day.
  expect([today.left > left + 200, today.right < right]).toEqual([true, true]);
  const corner = () => $('.timesheet th')!.getBoundingClientRect();
  const { x, y } = corner();
  frame.scrollTo(100, 60);
  // Makes sure that the sheet really scrolled; otherwise the next check would pass without any
  // fixed heads.
  expect([frame.scrollLeft, frame.scrollTop]).toEqual([100, 60]);
  expect([corner().x, corner().y, $('.timesheet td')!.getBoundingClientRect().x]).toEqual([x, y, x]);
  // Where the arrows lead, the names cover nothing.
  frame.scrollTo(400, 0);
  const first = () => $$('[data-a=tsCell]').find((el) => el.getBoundingClientRect().left > x + 200)!;
  // The cell just left of the first uncovered one, so it lies at least partly behind the names
  // until the focus brings it out.
  const next = first().closest('td')!.previousElementSibling!.firstElementChild!;
  first().focus();
  await userEvent.keyboard('{ArrowLeft}');
  expect(document.activeElement).toBe(next);
  expect(next.getBoundingClientRect().left).toBeGreaterThan(x + 200);
});
