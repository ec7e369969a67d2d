/*
 * Follows the focus through the list as a person without a mouse would: from the search to the
 * records, over pages, filters and deletions. What is checked is mostly `document.activeElement`
 * after real key presses, along with names and states for screen readers and whether the focused
 * row can be seen.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, $$, html, MODALS, POP } from '#kit';
import { type ListState, xl, xvRefresh } from '#records';
import { pause } from '../page/pause.ts';
import { expectUsable } from '../page/usable.ts';
import { above, click, fill, ids, many, row, text } from './list-screen.ts';

const focused = () => document.activeElement as HTMLElement;
const keys = (text: string) => userEvent.keyboard(text);

test.each<Partial<ListState>>([{ mode: 'table', grp: 'st', fl: { st: { in: ['new', 'work'] } } }, { mode: 'cards' }])(
  'a list can be used by ear: %o',
  async (state) => {
    Object.assign(xl('job'), state, { sel: new Set(['Р-1']) });
    xvRefresh('job');
    await expectUsable($('.xv')!);
    const [one, other] = [row('Р-1'), row('Р-2')];
    const names = [one, other].map((el) => el.ariaLabel ?? el.textContent.trim());
    expect(names).toEqual(['Монтаж склада', 'Ремонт офиса']);
    // A row that isn't ticked says so with `false`, while a card that isn't ticked has no such
    // state at all.
    expect([one.ariaSelected ?? one.ariaPressed, other.ariaSelected ?? other.ariaPressed]).toEqual([
      'true',
      state.mode === 'table' ? 'false' : null,
    ]);
  },
);

test('a few keys lead from the search to the records, and one more to each', async () => {
  const search = $('.find input')!;
  search.focus();
  await keys('{Tab}{Tab}{Tab}');
  expect(focused()).toBe(row('Р-1'));
  await keys('{Tab}');
  expect(focused()).toBe(row('Р-2'));
  search.focus();
  // One Tab reaches the group of buttons after the search, and the arrows move within it.
  await keys('{Tab}{ArrowRight}{ArrowRight}{ArrowRight}');
  expect(focused().title).toBe('Таблица');
  search.focus();
  await keys('офис{ArrowDown}');
  expect(focused()).toBe(row('Р-2'));
});

test('Space selects the focused record, with Shift all from the last one', async () => {
  row('Р-2').focus();
  // Space ticks Р-2, two steps down lead to Р-4, and Shift with Space ticks what lies between as
  // well.
  await keys(' {ArrowDown}{ArrowDown}{Shift>} {/Shift}');
  expect([...xl('job').sel]).toEqual(['Р-2', 'Р-3', 'Р-4']);
  expect(focused()).toBe(row('Р-4'));
});

test('the focus stays where the person works', async () => {
  fill(many(30));
  $('[title="Следующая страница"]')!.focus();
  await keys('{Enter}');
  // 30 records at 25 a page make two pages, so on the second there is no next one. The focus goes
  // to the pager around the button.
  expect(focused()).toBe($('.pager'));
  await userEvent.fill($('.find input')!, '1');
  $('.views > .btn')!.focus();
  await keys('{Enter}Единицы{Enter}');
  expect(focused()).toBe($('.views .on'));
  xl('job').fl = { st: { in: ['new'] } };
  xvRefresh('job');
  $('.chips .link')!.focus();
  // The link goes away together with the filters it clears, so the focus needs another place.
  await keys('{Enter}');
  expect(focused()).toBe($('.find input'));
});

test('after selected records are deleted, the list has the focus, which moves and frames nothing', async () => {
  // A low window and a tall block above the list make room for scrolling, so a focus that moved
  // the page would show in `scrollTop`.
  $('#app')!.style.height = '600px';
  above.now = html`<p style="height:200px"></p>`;
  fill(many(30));
  row('Р-1').focus();
  await keys(' ');
  $('[data-a=xlBulkDel]')!.focus();
  await keys('{Enter}');
  await pause();
  // The first Enter opened the question, and this one confirms it.
  await keys('{Enter}');
  expect(row('Р-1')).toBeNull();
  expect(focused()).toBe($('.xv-body'));
  expect([getComputedStyle(focused()).outlineStyle, $('#view')!.scrollTop]).toEqual(['none', 0]);
});

test('a search says what it has found, moves nothing, and its cross drops it', async () => {
  fill(many(30));
  const top = () => $('thead')!.getBoundingClientRect().top;
  const before = top();
  await userEvent.type($('.find input')!, '7');
  // Among the names from 1 to 30 a 7 stands in 7, 17 and 27.
  await expect.poll(() => ids().length).toBe(3);
  expect(top()).toBe(before);
  expect(text('.find [role=status]')).toBe('Найдено: 3');
  await keys('ъ');
  await expect.poll(() => text('.find [role=status]')).toBe('Ничего не найдено');
  await userEvent.click($('[title="Убрать поиск"]')!);
  expect([xl('job').q, focused()]).toEqual(['', $('.find input')]);
  await expect.poll(() => text('.find [role=status]')).toBe('');
});

test('no row that has the focus hides behind the head, the sum or the pages', async () => {
  fill(many(30));
  Object.assign(xl('job'), { grp: 'st' });
  xvRefresh('job');
  const covered: string[] = [];
  row('Р-1').focus();
  // With 25 rows to a page, 24 steps down lead from the first to the last, and 24 lead back up.
  // Both ways matter, as a row may hide below as well as above.
  for (const key of [...Array(24).fill('{ArrowDown}'), ...Array(24).fill('{ArrowUp}')]) {
    await keys(key);
    const { top, bottom, left } = focused().getBoundingClientRect();
    // Looks at what lies on top just inside the upper and the lower edge; if it isn't part of the
    // row, something covers it.
    for (const y of [top + 3, bottom - 3])
      if (!focused().contains(document.elementFromPoint(left + 60, y))) covered.push(focused().dataset.id!);
  }
  expect(covered).toEqual([]);
});

test('the fields of the filters are one stop, at the chosen one', async () => {
  $('[data-a=xlFilters]')!.focus();
  await userEvent.keyboard('{Enter}');
  const [first, second] = $$('.filters nav button');
  expect(document.activeElement).toBe(first);
  await userEvent.keyboard('{ArrowDown}');
  expect(document.activeElement).toBe(second);
  await userEvent.keyboard('{Tab}');
  expect($('.filters > section')!.contains(document.activeElement)).toBe(true);
  // Back to the first field, not the second: the arrow moved the focus but didn't choose, and Tab
  // returns to the chosen one.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  expect(document.activeElement).toBe(first);
});

test('the menu of a right click goes when the record moves', async () => {
  fill(many(60));
  await userEvent.click(row('Р-2'), { button: 'right' });
  expect(POP).toBeDefined();
  row('Р-20').scrollIntoView();
  await expect.poll(() => POP).toBeUndefined();
});

test('a double click on the button of a list opens one form', async () => {
  await userEvent.dblClick($$('.tools [data-a=xlNew]')[0]);
  expect(MODALS).toHaveLength(1);
  click('.modal header button');
});
