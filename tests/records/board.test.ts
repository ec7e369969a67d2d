/*
 * Drives the board view of the 'job' records in a browser, with keys, clicks and scrolling.
 * `board()` switches the list to its board mode and fills it, `press()` sends keys and reports
 * where the focus went, and `inSight()` checks that a card can be seen. Some tests change shared
 * state, such as `job.status` or `above.now`, and put it back at their end, because the same
 * objects serve the tests that follow.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, $$, closeModal, html } from '#kit';
import { xl } from '#records';
import { refresh } from '#shell';
import { drawn } from '../page/drawn.ts';
import { expectUsable } from '../page/usable.ts';
import { above, fill, ids, JOBS, job, many, row, SIX, text } from './list-screen.ts';

/** Presses keys and says which card has the focus then, and in which column it stands. */
async function press(keys: string): Promise<string> {
  // The focus is read only after `drawn()`, since a key may redraw the board. Where it is on
  // something without an id and outside the columns, as in a dialog, the result is 'undefined
  // undefined'.
  await userEvent.keyboard(keys);
  await drawn();
  const { id } = (document.activeElement as HTMLElement).dataset;
  return `${id} ${document.activeElement!.closest<HTMLElement>('.kcol')?.dataset.col}`;
}

const inSight = (el: Element): boolean => {
  // Two opposite corners are probed, 9px inside the card. `elementFromPoint` gives what lies on
  // top there, or null outside the window, so a card that is covered or cut off at either corner
  // fails.
  const { x, y, right, bottom } = el.getBoundingClientRect();
  return [document.elementFromPoint(x + 9, y + 9), document.elementFromPoint(right - 9, bottom - 9)].every((at) =>
    el.contains(at),
  );
};

/** Shows the board of these records. */
function board(jobs: Parameters<typeof fill>[0]): void {
  xl('job').mode = 'board';
  fill(jobs);
}

test('keys go from column to column, and take a card along', async () => {
  board(SIX);
  row('Р-2').focus();
  expect(await press('{ArrowRight}')).toBe('Р-1 work');
  expect(await press('{ArrowLeft}{ArrowLeft}')).toBe('Р-2 new');
  expect(await press('{Control>}{ArrowRight}{/Control}')).toBe('Р-2 work');
  expect(JOBS[1].st).toBe('work');
  expect(text('.toast:last-child')).toContain('Ремонт офиса: Идёт');
  // The process leads nowhere from there.
  row('Р-3').focus();
  expect(await press('{Control>}{ArrowLeft}{/Control}')).toBe('Р-3 done');
});

test('a column adds records that begin in it, where new ones may', () => {
  const { next } = job.status!;
  // The statuses with an entry here, new and work, get a button; done has none and gets no button.
  job.status!.next = { new: ['work'], work: ['done'] };
  board(SIX);
  const begun = $$('[data-a=xlBoardAdd]').map((button) => {
    button.click();
    const { value } = $<HTMLSelectElement>('.modal [data-fk=st] select')!;
    closeModal(true);
    return [button.dataset.col, value];
  });
  // With a read-only status the form can't choose another one, so only the column new still offers
  // the button.
  job.F.st!.ro = true;
  board(SIX);
  const fixed = $$('[data-a=xlBoardAdd]').map(({ dataset }) => dataset.col);
  job.F.st!.ro = undefined;
  job.status!.next = next;
  expect(begun).toEqual([
    ['new', 'new'],
    ['work', 'work'],
  ]);
  expect(fixed, 'where nobody chooses the status').toEqual(['new']);
});

test('the focus stays on a card that a question has moved, or not', async () => {
  job.status!.need = { done: { title: 'Готово?', fields: [{ k: 'who', l: 'Кто' }] } };
  board(SIX);
  row('Р-1').focus();
  // The question has the focus now, not a card. Escape leaves Р-1 in work; the second try is
  // answered with Ctrl+Enter and ends in done.
  expect(await press('{Control>}{ArrowRight}{/Control}')).toBe('undefined undefined');
  expect(await press('{Escape}')).toBe('Р-1 work');
  await press('{Control>}{ArrowRight}{/Control}');
  expect(await press('{Control>}{Enter}{/Control}')).toBe('Р-1 done');
  job.status!.need = undefined;
});

test('a board fades where it goes on, and a card that the keys lead to is seen whole', async () => {
  $('#app')!.style.width = '600px';
  board(SIX);
  const scroller = $('.kanban')!;
  const faded = () => ['--before', '--after'].map((side) => getComputedStyle(scroller).getPropertyValue(side));
  // At the left end nothing lies before the visible part, so only the far side fades, by 32px.
  // Scrolling by 9999 is cut to the furthest position and turns the two values round.
  await expect.poll(faded).toEqual(['0px', '32px']);
  expect(getComputedStyle(scroller).maskImage).toContain('gradient');
  scroller.scrollLeft = 9999;
  await expect.poll(faded).toEqual(['32px', '0px']);
  row('Р-3').focus();
  await press('{ArrowLeft}');
  const { left } = document.activeElement!.getBoundingClientRect();
  // A card flush with the edge would be in sight but lie under the fade, hence the distance of at
  // least 32px.
  expect(left - scroller.getBoundingClientRect().left).toBeGreaterThanOrEqual(32);
});

test('a board fades up to its edge, or to its scrollbar once that is there', async () => {
  $('#app')!.style.cssText = 'width:600px;height:600px';
  above.now = html`<p style="height:300px"></p>`;
  board(many(30));
  const mask = () => getComputedStyle($('.kanban')!).maskImage;
  await expect.poll(mask).toContain('rgba(0, 0, 0, 0) 100%');
  // The paragraph above pushes the end of the board out of the view at first. Scrolled down, the
  // scrollbar is there, and the fade ends 8px earlier so as not to cover it.
  $('#view')!.scrollTop = 9999;
  await expect.poll(mask).toContain('rgba(0, 0, 0, 0) calc(100% - 8px)');
  above.now = undefined;
});

test('keys reach cards that have not been drawn yet', async () => {
  // These 25 stand before the others in the list, so Р-2 becomes the 26th and last card of work
  // when it is moved there, at a place that need not be drawn yet.
  const working = many(25).map((r) => ({ ...r, id: `${r.id}Б`, st: 'work' as const }));
  board([...working, ...many(3000)]);
  row('Р-2').focus();
  expect(await press('{Control>}{ArrowRight}{/Control}')).toBe('Р-2 work');
  expect(inSight(row('Р-2'))).toBe(true);
  // Of 3025 cards only a part may be in the page at a time.
  expect(ids().length).toBeLessThan(400);

  // Far down, where the next column has ended long ago.
  const scroller = $('.kanban')!;
  scroller.scrollTop = scroller.scrollHeight;
  await expect.poll(() => row('Р-3000')).not.toBeNull();
  row('Р-3000').focus();
  refresh();
  // Р-2 has left the page by now, so the key can't look for its target among the drawn cards. Work
  // has 26 cards, and from Р-3000 the nearest one is its last.
  expect(row('Р-2')).toBeNull();
  expect(await press('{ArrowRight}')).toBe('Р-2 work');
  expect(inSight(row('Р-2'))).toBe(true);
});

test('Tab brings all of a card into sight', async () => {
  board(SIX);
  $('.kanban')!.style.width = '300px';
  row('Р-4').focus();
  expect(await press('{Tab}{Tab}')).toBe('Р-1 work');
  expect(inSight(row('Р-1'))).toBe(true);
});

test('columns, cards and buttons say what they are, and which are selected', async () => {
  board(SIX);
  row('Р-2').focus();
  // The blanks at both ends are keys as well: the first selects Р-2, the arrow goes to Р-4 below
  // it, and the second selects that one too.
  await press(' {ArrowDown} ');
  expect($$('.kcard.picked').map((card) => [card.dataset.id, card.ariaPressed])).toEqual([
    ['Р-2', 'true'],
    ['Р-4', 'true'],
  ]);
  await expectUsable($('.kanban')!);
});
