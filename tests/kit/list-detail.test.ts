/*
 * Tests a layout of up to three panes: a list of 5000 lines, the open item and an optional side.
 * The state is held in `open` and `card`; `show` draws the page from it, and choosing a line runs
 * the `testOpen` action, which changes `open` and draws again. `begin` resets both and the width
 * before each test. The tests cover drafts kept per item, keys in the long list, and which panes
 * are in sight as the width, the focus or the side changes.
 */
import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { $, $$, A, choice, findHTML, html, inp, listDetail, patch, txa } from '#kit';
import { drawRuns, longList } from '#records';
import '#kit/styles.css';
import '../../app/app/tarvik-mirel/records/styles.css';

const ROWS = Array.from({ length: 5000 }, (_, i) => `Клиент ${i}`);

let root: HTMLElement;
let open: string;
let card: boolean;

function show(): void {
  const list = longList(ROWS, (id) => choice(id, { a: 'testOpen', id }, id === open));
  // Item and side both have a field called `plan`, so a draft kept by name alone would show up in
  // the wrong pane.
  const detail = { title: 'Переписка', body: html`${txa('plan')}${inp('phone', '', `+7 ${open}`)}` };
  const side = card && { title: 'Карточка', body: txa('plan') };
  const head = findHTML('', 'Имя', { in: 'testFind' }, 'Поиск');
  patch(root, listDetail('clients', { list: { title: 'Клиенты', head, body: list.frame }, open, detail, side }));
  // Comes after `patch`, when the frame of the list is already in `root` for the lines to be drawn
  // into.
  drawRuns(root, list);
}

A.testOpen = ({ dataset }) => {
  open = dataset.id!;
  show();
};

const line = (i: number) => $(`.choice[data-id="Клиент ${i}"]`, root)!;
/**
 * Panes count from 1, as in `:nth-child`: the list, the item, the side.
 */
const control = (name: string, pane = 2) => $<HTMLInputElement>(`.pane:nth-child(${pane}) [name=${name}]`, root)!;
const focused = () => document.activeElement?.textContent;

function begin(width: number, withCard = true): void {
  root = document.createElement('main');
  root.style.width = `${width}px`;
  document.body.replaceChildren(root);
  open = 'Клиент 0';
  card = withCard;
  show();
}

beforeEach(() => begin(1100));

test('what is typed about an item stays with it, in every pane', async () => {
  await userEvent.fill(control('plan'), 'Позвонить');
  await userEvent.fill(control('phone'), '+7 999');
  await userEvent.fill(control('plan', 3), 'Постоянный');
  line(1).click();
  // Read without waiting, so a click has to have redrawn the panes by the time it returns. The
  // phone field falls back to its default for the new item, not to an empty text.
  expect([control('plan').value, control('phone').value, control('plan', 3).value]).toEqual(['', '+7 Клиент 1', '']);
  line(0).click();
  expect([control('plan').value, control('phone').value, control('plan', 3).value]).toEqual([
    'Позвонить',
    '+7 999',
    'Постоянный',
  ]);
});

test('keys lead through thousands of lines to both ends, and opening one moves nothing', async () => {
  $('.find input', root)!.focus();
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{ArrowDown}{ArrowUp}');
  expect(focused()).toBe('Клиент 1');
  // At the last line a further step down stays where it is. The 25 steps up then lead from 4999 to
  // 4974, far beyond the lines that were drawn at first.
  await userEvent.keyboard('{End}{ArrowDown}');
  expect(focused()).toBe('Клиент 4999');
  for (let i = 0; i < 25; i++) await userEvent.keyboard('{ArrowUp}');
  expect(focused()).toBe('Клиент 4974');

  const place = () => Math.round(line(4974).getBoundingClientRect().top);
  const before = place();
  await userEvent.keyboard('{Enter}');
  // Opening draws the whole page again, so the focused line has to survive this with its focus and
  // its place on the screen.
  expect([open, focused(), place()]).toEqual(['Клиент 4974', 'Клиент 4974', before]);
  expect($$('[aria-current=true]', root).map((el) => el.textContent)).toEqual(['Клиент 4974']);
  await userEvent.keyboard('{Home}{Tab}');
  expect(document.activeElement, 'Tab leaves the list').toBe(control('plan'));
});

/** The panes that can be seen in full. */
const inSight = () => {
  const { left, right } = $('sliding-panes', root)!.getBoundingClientRect();
  const panes = $$('.pane', root).map((pane) => pane.getBoundingClientRect());
  // The pixel of tolerance absorbs fractions in the layout while panes slide or shrink. A pane
  // that is partly hidden does not count.
  return panes.flatMap((box, i) => (box.left >= left - 1 && box.right <= right + 1 ? [i + 1] : []));
};

const press = (name: string) => userEvent.click(page.getByRole('button', { name, exact: true }));

// The columns hold the panes in sight at the start, after a line is chosen, and after the side is
// asked for. At 740 pixels with a card that is 1 and 2, again 1 and 2, then 2 and 3.
test.each<[width: number, card: boolean, first: number[], opened: number[], aside?: number[]]>([
  [1100, true, [1, 2, 3], [1, 2, 3]],
  [740, true, [1, 2], [1, 2], [2, 3]],
  [740, false, [1, 2], [1, 2]],
  [400, true, [1], [2], [3]],
  [400, false, [1], [2]],
])('at %d pixels every pane can be reached and none is cut off', async (width, withCard, first, opened, aside) => {
  begin(width, withCard);
  await expect.poll(inSight).toEqual(first);
  line(1).click();
  await expect.poll(inSight).toEqual(opened);
  if (aside) {
    await press('Карточка');
    await expect.poll(inSight).toEqual(aside);
    // At 400 pixels the way back from the side leads over the item; at 740 the item is still in
    // sight and the list can be asked for directly.
    if (width < 620) await press('Переписка');
  }
  // Where the list has stayed in sight there is nothing to go back to.
  if (inSight().includes(1)) return;
  await press('Клиенты');
  await expect.poll(inSight).toEqual(first);
});

test.each<[at: string, focus: () => HTMLElement | undefined, left: number[], beside: number[]]>([
  ['the open item', () => undefined, [2], [1, 2]],
  ['the list, if the person is there', () => line(0), [1], [1, 2]],
  ['the side, if the person is there', () => control('plan', 3), [3], [2, 3]],
])(
  'where only one pane keeps its room, that is %s, and with more room the others come back',
  async (_, focus, left, beside) => {
    await expect.poll(inSight).toEqual([1, 2, 3]);
    // The second callback runs after the first frame has been drawn, so the width changes only
    // once the layout has settled at 1100 pixels.
    await new Promise((shown) => requestAnimationFrame(() => requestAnimationFrame(shown)));
    focus()?.focus();
    root.style.width = '400px';
    await expect.poll(inSight).toEqual(left);
    root.style.width = '740px';
    await expect.poll(inSight).toEqual(beside);
    root.style.width = '1100px';
    await expect.poll(inSight).toEqual([1, 2, 3]);
  },
);

test('the list stays beside the item that the person is at, as long as both have room', async () => {
  const drawn = () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
  await drawn();
  control('plan').focus();
  root.style.width = '740px';
  // The result is then read once and not polled: a list that slid away and came back later must
  // not pass.
  await drawn();
  expect(inSight()).toEqual([1, 2]);
});

test('a side that is asked for comes into sight, and leaves the list in its place', async () => {
  root.style.width = '740px';
  // Starts without the side so that the last step proves the return to the same sight.
  for (const asked of [false, true, false]) {
    card = asked;
    show();
    await expect.poll(inSight).toEqual(asked ? [2, 3] : [1, 2]);
  }
});
