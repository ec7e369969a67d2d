/*
 * Markup names its behaviour in data attributes, and these tests check that clicks, keys, drops
 * and drags reach the functions registered under those names. A test puts functions into the
 * registries A, FN, MENUS or KB_DROP, draws markup into a fresh main element and then acts on it,
 * with real browser input or with events it builds itself. Redrawing goes through patch(), which
 * has to keep what a user has switched, opened or sorted. Entries in the registries outlive a
 * test, so each test sets the ones it relies on; popovers, elements and spies are cleared by the
 * hook.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import {
  $,
  $$,
  A,
  btn,
  closePop,
  dropZone,
  FN,
  html,
  KB_DROP,
  kanbanHTML,
  type Markup,
  MENUS,
  POP,
  panes,
  patch,
  place,
  sortKey,
  sw,
} from '#kit';
import '#kit/styles.css';
import { drawn } from '../page/drawn.ts';

beforeEach(() => {
  document.body.append(document.createElement('main'));
});

afterEach(() => {
  // The popover is closed through its own function first, so that POP does not go on pointing at
  // it in the next test.
  closePop();
  for (const el of $$('main, .toast')) el.remove();
  vi.restoreAllMocks();
});

const show = (markup: Markup) => place($('main')!, markup);
const click = (selector: string) => userEvent.click($(selector)!);

test('a click runs the action that the nearest element names', async () => {
  A.testOuter = vi.fn();
  A.testInner = vi.fn();
  show(html`<div data-a="testOuter"><button data-a="testInner" data-id="5"><b>Да</b></button><i>рядом</i></div>`);
  await click('b');
  // The click lands on the bold text, and the button is the nearest element above it that names an
  // action. The search stops there, so the outer action does not run as well.
  expect(A.testInner).toHaveBeenCalledWith($('button'), expect.any(MouseEvent));
  expect(A.testOuter).not.toHaveBeenCalled();
  await click('i');
  expect(A.testOuter).toHaveBeenCalledTimes(1);
});

test('rows and cards with an action are pressed by key like buttons', async () => {
  const pressed: string[] = [];
  A.testPress = (el) => pressed.push(el.tagName);
  show(html`<button data-a="testPress">1</button><div data-a="testPress" tabindex="0">2 <input></div>`);
  await click('button');
  // The click and Enter press the button twice. Tab moves to the row, where Enter and the space
  // key press it twice more. The last Enter is typed into the field inside the row and must not
  // count as pressing the row.
  await userEvent.keyboard('{Enter}{Tab}{Enter} {Tab}{Enter}');
  expect(pressed).toEqual(['BUTTON', 'BUTTON', 'DIV', 'DIV']);
});

test('buttons never submit, tick boxes still tick, links without an action stay links', async () => {
  // The default is prevented so that a form which does submit fails the check instead of reloading
  // the test page.
  const submitted = vi.fn((event: Event) => event.preventDefault());
  A.testNote = vi.fn();
  // The button has no type, and in a form such a button submits unless that is stopped.
  show(html`<form><button data-a="testNote">Да</button><input type="checkbox" data-a="testNote"></form>
    <div data-a="testNote"><a href="#there" data-a="">Ссылка</a></div>`);
  $('form')!.addEventListener('submit', submitted);
  await click('form button');
  await click('input');
  expect(submitted).not.toHaveBeenCalled();
  expect($<HTMLInputElement>('input')!.checked).toBe(true);
  expect(A.testNote).toHaveBeenCalledTimes(2);
  // The empty data-a makes the link the nearest element with an action, and it names none. So the
  // row around it does not run its own, and the browser follows the link.
  await click('a');
  expect(location.hash).toBe('#there');
  expect(A.testNote).toHaveBeenCalledTimes(2);
  // A blank address resolves to the current one without its fragment, so #there does not stay for
  // later tests.
  history.replaceState(null, '', ' ');
});

test('a failing action is reported; unknown ones are not', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const failure = new Error('нет связи');
  A.testFail = () => {
    throw failure;
  };
  // The button names an action that nobody has registered, which is passed over in silence. The
  // field uses data-in, which runs its action on input instead of on a click.
  show(html`<button data-a="testNobody">?</button><input data-in="testFail">`);
  await click('button');
  expect(log).not.toHaveBeenCalled();
  await userEvent.fill($('input')!, 'а');
  expect(log).toHaveBeenCalledWith('action', 'testFail', failure);
});

test('a menu closes after its action, unless the item stays or the action opened another popover', async () => {
  // Three kinds of item: one with keep, which leaves the menu open, one that opens another menu,
  // and a plain one, after which the menu closes.
  MENUS.test = () => [
    { label: 'Отметить', data: { keep: 1 } },
    { label: 'Ещё', a: 'menu', data: { menu: 'testMore' } },
    { label: 'Готово' },
  ];
  MENUS.testMore = () => [{ label: 'Глубже' }];
  show(btn('Меню', { a: 'menu', data: { menu: 'test' } }));
  const item = (n: number) => userEvent.click($$('.menu button')[n]);
  await click('main button');
  await item(0);
  expect(POP).toBeDefined();
  await item(2);
  expect(POP).toBeUndefined();
  await click('main button');
  // A second press on the button that opened the menu closes it again.
  await click('main button');
  expect(POP).toBeUndefined();
  await click('main button');
  await item(1);
  expect(POP?.el.textContent).toContain('Глубже');
  // The second menu was opened from an item of the first, which is gone by now, so it has to hang
  // on the button in the page.
  expect(POP?.anchor).toBe($('main button'));
});

test('switches, segments and chips show the choice and tell it', async () => {
  const told: unknown[] = [];
  FN.testTell = (value) => told.push(value);
  show(html`
    ${sw(false, 'sw', { fn: 'testTell' })}
    <div class="seg"><button data-a="segv" data-fn="testTell" data-v="a" class="on"></button><button data-a="segv" data-fn="testTell" data-v="b">b</button></div>
    <div class="chips"><button class="chip on" data-a="chip" data-v="x">x</button><button class="chip" data-a="chip" data-v="y" data-fn="testTell">y</button></div>`);
  await click('.sw');
  await click('[data-v=b]');
  await click('[data-v=y]');
  // The switch tells a boolean, the segment and the chip tell their data-v.
  expect(told).toEqual([true, 'b', 'y']);
  expect($('.sw')?.ariaChecked).toBe('true');
  // The switch has no data-v, hence undefined. That "a" and "x" are missing shows that the earlier
  // choice was taken back.
  expect($$('main .on').map((el) => el.dataset.v)).toEqual([undefined, 'b', 'y']);
});

test('a redrawn screen leaves what was switched, unless data hold it or the markup says something new', () => {
  // A function that stores nothing stands for data that refuse the change. The first switch has no
  // function, so only the page knows its state.
  FN.testRefuse = () => {};
  const screen = (title: string, on = false) => html`<p>${title}</p>${sw(on)}${sw(false, 'sw', { fn: 'testRefuse' })}
    ${panes([
      ['Таблица', 'Строки'],
      ['График', 'Столбцы'],
    ])}`;
  const redraw = (title: string, on?: boolean) => patch($('main')!, screen(title, on));
  const state = () => [...$$('main .sw').map((el) => el.ariaChecked), $('[data-pane]:not([hidden])')!.textContent];
  redraw('Было');
  for (const el of [...$$('main .sw'), $$('main [role=tab]')[1]]) el.click();
  expect(state()).toEqual(['true', 'true', 'Столбцы']);
  redraw('Стало');
  // The markup of both switches is as before. The one without a function keeps what was pressed,
  // while the one with a function goes back to false, which is what its data still say.
  expect(state()).toEqual(['true', 'false', 'Столбцы']);
  // Now the markup itself changes, first to true and then to false, and that outweighs the earlier
  // press. The chosen tab is untouched, since nothing about it is new.
  redraw('Включено', true);
  redraw('Выключено', false);
  expect(state()).toEqual(['false', 'false', 'Столбцы']);
});

test('nested tab groups switch independently', async () => {
  const inner = panes([
    ['Товары', 'чай, кофе'],
    ['Итоги', '2 позиции'],
  ]);
  show(
    panes([
      ['Заказ', inner],
      ['Клиент', 'ООО «Верста»'],
    ]),
  );
  const open = (label: string) =>
    $$('main [role=tab]')
      .find((tab) => tab.textContent === label)!
      .click();
  const hidden = () => $$('[data-pane][hidden]').map((el) => el.textContent);
  expect(hidden()).toEqual(['2 позиции', 'ООО «Верста»']);
  open('Итоги');
  expect(hidden()).toEqual(['чай, кофе', 'ООО «Верста»']);
  open('Клиент');
  // The inner pane that was chosen is not marked hidden itself; it is out of sight because the
  // pane around it is. checkVisibility() takes that into account, a search for the attribute would
  // not.
  expect($$('main [data-pane]').filter((pane) => pane.checkVisibility())).toHaveLength(1);
  open('Заказ');
  // The inner group still shows its second pane after the outer one was left and opened again.
  expect(hidden()).toEqual(['чай, кофе', 'ООО «Верста»']);
});

// A text that starts with a number gives a number: the comma is a decimal point, "млн" and "тыс"
// multiply, so 1,2 млн is 1 200 000, and signs and units around it do not matter. Reading stops at
// a second point, which turns the date into 12.05. Other texts lose their spaces and capitals.
test.each([
  ['1,2 млн', 1_200_000],
  ['950 тыс ₽', 950_000],
  ['−3', -3],
  ['+12,5%', 12.5],
  ['1 234 567', 1_234_567],
  ['12.05.2024', 12.05],
  ['№ 5', '№5'],
  ['Анна Б', 'аннаб'],
])('a cell "%s" is sorted by %s', (text, key) => {
  expect(sortKey(text)).toBe(key);
});

test('a table sorts up, then down, by the head that is clicked, and stays so while its rows change', () => {
  const table = (...rows: string[]) =>
    html`<table><thead><tr><th data-a="sortTbl">Имя</th><th data-a="sortTbl">Сумма</th></tr></thead>
    <tbody>${rows.map((sum, i) => html`<tr><td>${'вбаг'[i]}</td><td>${sum}</td></tr>`)}</tbody></table>`;
  show(table('1,2 млн', '−3', '950 тыс'));
  const column = (n: number) => $$(`td:nth-child(${n})`).map((cell) => cell.textContent);
  $('th:nth-child(2)')!.click();
  expect(column(2)).toEqual(['−3', '950 тыс', '1,2 млн']);
  $('th:nth-child(2)')!.click();
  expect(column(2)).toEqual(['1,2 млн', '950 тыс', '−3']);
  $('th:nth-child(1)')!.click();
  expect(column(1)).toEqual(['а', 'б', 'в']);
  patch($('table')!.parentElement!, table('7', '−3', '5', '6'));
  // The new rows come as в 7, б −3, а 5, г 6. Ordered by name, as was chosen last, their sums read
  // 5, −3, 7, 6.
  expect(column(2)).toEqual(['5', '−3', '7', '6']);
  expect($$('.sorti').map((mark) => mark.parentElement!.textContent)).toEqual(['Имя']);
  // The redraw has also kept the direction: the next click on the same head turns it down instead
  // of starting with up again.
  $('th:nth-child(1)')!.click();
  expect(column(1)).toEqual(['г', 'в', 'б', 'а']);
});

test('copying says whether it worked', async () => {
  show(html`<button data-a="copy" data-copy="7707083893">Копировать</button>`);
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue();
  await click('button');
  expect(write).toHaveBeenCalledWith('7707083893');
  // Writing to the clipboard is asynchronous, so the message is polled for.
  await expect.poll(() => $('.toast.ok')?.textContent).toContain('Скопировано в буфер обмена');
  write.mockRejectedValue(new Error('denied'));
  // The older way of copying has to fail too, or it could still succeed where the clipboard
  // refuses.
  vi.spyOn(document, 'execCommand').mockReturnValue(false);
  await click('button');
  await expect.poll(() => $('.toast.err')).not.toBeNull();
});

test('a file that is dropped on its zone goes to the action, and nowhere else does it leave the page', () => {
  const files = new DataTransfer();
  files.items.add(new File(['a;b'], 'сделки.csv'));
  A.testFile = vi.fn();
  show(html`${dropZone('testFile', 'Файл')}<p>Рядом</p>`);
  const drop = (on: string) => {
    const event = new DragEvent('drop', { dataTransfer: files, bubbles: true, cancelable: true });
    $(on)!.dispatchEvent(event);
    // Checked for the drop beside the zone as well: without preventDefault a browser may open the
    // file in place of the page. The event must be cancelable for this to show.
    expect(event.defaultPrevented).toBe(true);
  };
  drop('p');
  expect(A.testFile).not.toHaveBeenCalled();
  drop('.drop-zone b, .drop-zone div');
  expect(A.testFile).toHaveBeenCalledTimes(1);
  // The dropped file is put into the input of the zone, so it can be read from there just like one
  // that was picked by hand.
  expect($<HTMLInputElement>('.drop-zone input')!.files![0].name).toBe('сделки.csv');
});

const card = ({ id }: { id: string }) =>
  html`<div class="kcard" data-card="${id}" data-a="testOpen">${id}<button data-a="noop">x</button></div>`;

/**
 * C is at a stage that has no column here, so the board must not show it anywhere.
 */
const board = () =>
  kanbanHTML(
    'test',
    [
      ['new', 'Новые'],
      ['won', 'Успех'],
    ],
    [
      { id: 'A', stage: 'new' },
      { id: 'B', stage: 'won' },
      { id: 'C', stage: 'lost' },
    ],
    card,
  );

/** Presses on an element, moves there and lets go, as the mouse would. */
function drag(from: Element, dx: number, dy: number, button = 0): void {
  const { x, y } = from.getBoundingClientRect();
  const at = (type: string, px: number, py: number) =>
    (document.elementFromPoint(px, py) ?? document.body).dispatchEvent(
      new PointerEvent(type, { clientX: px, clientY: py, button, bubbles: true }),
    );
  at('pointerdown', x + 2, y + 2);
  at('pointermove', x + 2 + dx, y + 2 + dy);
  at('pointerup', x + 2 + dx, y + 2 + dy);
}

test('a board shows each card in its column and hands a drop to its owner', async () => {
  A.testOpen = vi.fn();
  const dropped = vi.fn();
  KB_DROP.test = dropped;
  show(board());
  // What stands on a card is laid out with the first frame.
  await drawn();
  expect($$('[data-col]').map((column) => $$('.kcard', column).map((el) => el.dataset.card))).toEqual([['A'], ['B']]);
  const [a, b] = $$('.kcard');
  // The distance from the left edge of one card to that of the other, so a drag by it ends on the
  // card in the second column.
  const across = b.getBoundingClientRect().x - a.getBoundingClientRect().x;

  // None of these is a drop: a move of 5 pixels, one that stays in the column, one that ends far
  // below, one with the right button, and one that begins on a button inside the card.
  drag(a, 5, 0);
  drag(a, 20, 0);
  drag(a, 0, 600);
  drag(a, across, 0, 2);
  drag($('button', a)!, across, 0);
  expect(dropped).not.toHaveBeenCalled();

  drag(a, across, 0);
  expect(dropped.mock.calls).toEqual([['A', 'won']]);
  expect($('.kghost, .over, .dragging')).toBeNull();

  // A click right after a drop belongs to the drag and must not open the card. A short while later
  // the same click opens it.
  a.click();
  expect(A.testOpen).not.toHaveBeenCalled();
  await new Promise((resolve) => setTimeout(resolve, 80));
  a.click();
  expect(A.testOpen).toHaveBeenCalledTimes(1);
});

test('a card that is dropped close beside the board goes to the nearest column', async () => {
  const dropped = vi.fn();
  KB_DROP.test = dropped;
  show(html`<div style="width: 480px">${board()}</div>`);
  await drawn();
  const a = $('[data-card=A]')!;
  const toEdge = $('.kanban')!.getBoundingClientRect().right - a.getBoundingClientRect().x;
  // A drag starts 2 pixels inside the card, so this one ends 102 pixels past the edge of the
  // board, too far to count. The next ends 22 pixels past it and goes to the last column.
  drag(a, toEdge + 100, 0);
  expect(dropped).not.toHaveBeenCalled();
  drag(a, toEdge + 20, 0);
  expect(dropped.mock.calls).toEqual([['A', 'won']]);
});

test('a message over the board is no obstacle to a card', async () => {
  const dropped = vi.fn();
  KB_DROP.test = dropped;
  // The message covers the right half of the window, so the release hits it and not the column
  // below. The drop must still find that column.
  show(html`${board()}<div class="toast" style="position: fixed; inset: 0 0 0 50%"></div>`);
  await drawn();
  const [a, b] = $$('.kcard');
  drag(a, b.getBoundingClientRect().right - a.getBoundingClientRect().x - 10, 0);
  expect(dropped.mock.calls).toEqual([['A', 'won']]);
});

test('Escape puts a dragged card back, and nothing else hears of it', async () => {
  const [dropped, heard] = [vi.fn(), vi.fn()];
  KB_DROP.test = dropped;
  A.testOpen = vi.fn();
  show(board());
  const [a, b] = $$('.kcard');
  // These events go straight to a given element, whatever lies at the point, so the drag can be
  // left unfinished while the key is pressed.
  const send = (type: string, on: Element) => {
    const { x, y } = on.getBoundingClientRect();
    on.dispatchEvent(new PointerEvent(type, { clientX: x + 2, clientY: y + 2, bubbles: true }));
  };
  document.addEventListener('keydown', heard, { once: true });
  send('pointerdown', a);
  send('pointermove', b);
  expect($('.kghost')).not.toBeNull();
  await userEvent.keyboard('{Escape}');
  expect($('.kghost, .over, .dragging')).toBeNull();
  // Letting go after Escape must not drop the card, and the click that follows must not open the
  // one under the pointer.
  send('pointerup', b);
  b.click();
  for (const none of [dropped, heard, A.testOpen]) expect(none).not.toHaveBeenCalled();
  // The once option removes a listener only after it has been called, and this one was not.
  document.removeEventListener('keydown', heard);
});

test('a real mouse drags a card', async () => {
  const dropped = vi.fn();
  KB_DROP.test = dropped;
  show(board());
  // Here the browser itself produces the pointer events, in its own order and number, where drag()
  // sends just three.
  await userEvent.dragAndDrop($('[data-card=A]')!, $('[data-card=B]')!);
  expect(dropped).toHaveBeenCalledWith('A', 'won');
});
