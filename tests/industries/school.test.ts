/*
 * The journal of a school is driven by clicks and keys, and its cells are read back from the
 * table. Marks go from a press into the records, and from there to the screen, the average, the
 * note on who is at risk and the CSV file. Records, clock and access levels are shared state: each
 * test begins with a reset and the journal of the first group, and the hook at the end restores
 * the clock and the levels. One table of cases checks the arithmetic of marks without the page.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { SJ_GROUPS } from '#data';
import { attendance, isAway, isLow, type Mark, sjAvg } from '#industries/school/marks.ts';
import { $, $$, dateStr, fmtD, S } from '#kit';
import { DB, parseCSV } from '#records';
import { POV } from '#roles/rights/levels.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { drawn } from '../page/drawn.ts';
import { figures, words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

const [python, , math] = SJ_GROUPS;
const row = (i: number) => $$<HTMLTableRowElement>('.journal tbody tr')[i];
const cells = (i: number) => [...row(i).cells].slice(1).map(words);
/**
 * Cell 0 holds the name and cells 1 to 7 the lessons, so today is the last lesson. In what cells()
 * returns the name is cut off, and today has index 6.
 */
const today = (i: number) => $('button', row(i).cells[7])!;

beforeEach(() => {
  DB.reset();
  start('school', { tab: 'journal', sjG: python.n });
});

afterEach(() => {
  // The real clock has to be back before newDay(), or the records would take their day from the
  // faked date.
  vi.useRealTimers();
  DB.newDay();
  // The keys are deleted from the shared object itself, and personaApply() follows so that the
  // change takes effect.
  for (const id in POV) delete POV[id];
  personaApply();
});

// Absences count towards attendance but not towards the average: "н5н5н5" averages 5.0 with 3 of 6
// attended, 50%. "5432" gives 14 / 4 = 3.5, which is not yet low, while 16 / 5 = 3.2 is. No marks
// at all mean full attendance and a dash for the average.
test.each([
  ['нннннн', '—', false, 0, true],
  ['', '—', false, 100, false],
  ['5432', '3.5', false, 100, false],
  ['54322', '3.2', true, 100, false],
  ['н5н5н5', '5.0', false, 50, true],
  ['н555', '5.0', false, 75, false],
])('the average and the attendance of a student with the marks "%s"', (marks, average, low, percent, away) => {
  const cells = [...marks] as Mark[];
  expect([sjAvg(cells), isLow(cells), attendance(cells), isAway(cells)]).toEqual([average, low, percent, away]);
});

test('presses lead through all marks, digits set one, and the focus stays', async () => {
  today(0).focus();
  const seen: string[] = [];
  // Six presses go once round the cycle, from empty through 5, 4, 3, 2 and н back to empty. Each
  // press goes to whatever has the focus, so the loop also fails if a redraw loses it.
  for (let i = 0; i < 6; i++) {
    await userEvent.keyboard('{Enter}');
    seen.push(words(document.activeElement));
  }
  expect(seen.join('')).toBe('5432н·');
  await userEvent.keyboard('3{ArrowDown}');
  const press = (init: KeyboardEventInit) =>
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { ...init, bubbles: true }));
  press({ key: 'н' });
  // With Ctrl held the digit must not set a mark, so the second student still has н below.
  press({ key: '5', ctrlKey: true });
  await userEvent.keyboard('{ArrowDown}5{Delete}');
  expect([0, 1, 2].map((i) => words(today(i)))).toEqual(['3', 'н', '·']);
  expect(document.activeElement).toBe(today(2));
  expect(today(0).ariaLabel).toBe(`${python.students[0]}, ${fmtD(dateStr(0))}: 3`);
});

test('each group keeps its marks, which go into the file as they stand', async () => {
  today(0).click();
  $(`[data-a=sjGroup][data-v="${math.n}"]`)!.click();
  expect(cells(0)[6]).toBe('·');
  today(1).click();
  const [head, first, second] = parseCSV(await saved(() => $('[data-a=sjCsv]')!.click()));
  expect([head[0], head[7], head[8]]).toEqual(['Ученик', fmtD(dateStr(0)), 'Средний']);
  // An empty mark is a dot on the screen but an empty field in the file.
  expect([first[7], second[7]]).toEqual(['', '5']);
  expect(second).toEqual([math.students[1], ...cells(1).slice(0, 8)]);
  expect(words($$('.toast').at(-1))).toContain('«Журнал_Подготовка_к_ЕГЭ__математика.csv»');
  $(`[data-a=sjGroup][data-v="${python.n}"]`)!.click();
  expect(cells(0)[6]).toBe('5');
});

test('in a page that stays open overnight, today has a column, and marks keep their dates', async () => {
  const heads = () => $$('.journal th').slice(1, 8).map(words);
  const on = async (...date: [number, number, number]) => {
    // Only Date is faked. Real timers and frames go on, which waiting for a redraw may need.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(...date, 12) });
    DB.newDay();
    await drawn();
  };
  await on(2026, 11, 30);
  const marks = cells(0);
  await on(2026, 11, 31);
  expect(heads()).toEqual(['10 дек', '13 дек', '17 дек', '20 дек', '24 дек', '27 дек', '31 дек']);
  expect(cells(0)).toEqual(marks);
  today(0).click();
  await restart();
  await on(2027, 0, 2);
  expect(heads()).toEqual(['13 дек', '17 дек', '20 дек', '24 дек', '27 дек', '31 дек', '2 янв']);
  // The window has moved on by one lesson: the mark of 10 December drops out, five older ones move
  // left, the 5 given on 31 December stays with its date, and today starts empty.
  expect(cells(0).slice(0, 7)).toEqual([...marks.slice(1, 6), '5', '·']);
  DB.reset();
  start('school', { tab: 'journal' });
  expect([heads()[0], cells(0)]).toEqual(['12 дек', marks]);
});

test('who is at risk is named until the marks are better', () => {
  const names = () => words($('#view .note'));
  const marked = $$('.journal tbody tr').filter((tr) => $('.toned.err', tr));
  const who = words($('.name', marked[0]));
  expect(marked.length).toBeGreaterThan(0);
  expect(names()).toContain(`в зоне риска ${marked.length} `);
  expect(names()).toContain(who);
  // Six presses are a full cycle, so each cell reaches 5 within the limit. The loop reads and
  // presses the same elements throughout, so it relies on redraws keeping them in place.
  for (const cell of $$('.grade', marked[0])) for (let i = 0; i < 6 && words(cell) !== '5'; i++) cell.click();
  expect(names()).not.toContain(who);
});

test('who may only look at the lessons marks nobody', () => {
  // The level is set first, then applied, and only then is the page started, so that the journal
  // is drawn with the restricted rights.
  POV.cfo = { school: 'read' };
  personaApply('cfo');
  start('school', { tab: 'journal' });
  // The marks are still shown, seven for each student, but nothing in the page carries the action
  // that sets or sends them.
  expect($$('.journal .grade')).toHaveLength(7 * python.students.length);
  expect($('[data-a=sjCell], [data-a=sjSend]')).toBeNull();
  expect(S.sjG).toBe(python.n);
});

test('the list counts the lessons of today, and goes by the clock within a day', () => {
  start('school', { tab: 'list' });
  expect(figures()).toEqual(['3', '488', '91%', '87%']);
  const times = $$('#view tbody tr').map((row) => /\d\d:\d\d/.exec(row.textContent)![0]);
  // 11:00 comes after 19:00 because the times are in order only within a day, and this lesson is
  // on another one.
  expect(times).toEqual(['15:00', '18:30', '19:00', '11:00']);
});
