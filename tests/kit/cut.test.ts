/*
 * Checks that a text shortened by the `cut` or `clamp` style is offered whole as a `title` while
 * the pointer is over it, and that a field offers its value likewise unless it is a password. The
 * tests draw markup into a fresh `main` of 200 pixels, hover with real pointer input and read the
 * title from the page. The stylesheet has to be loaded, because whether a text is cut depends on
 * the layout.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, html, type Markup, patch } from '#kit';
import '#kit/styles.css';

const LONG = 'Общество с ограниченной ответственностью «Северо-Западная торгово-промышленная компания»';

beforeEach(() => {
  const main = document.createElement('main');
  main.style.width = '200px';
  document.body.append(main);
});

afterEach(() => $('main')?.remove());

/**
 * The heading gives the pointer a place to go to outside the tested markup.
 */
const show = (markup: Markup) => patch($('main')!, html`${markup}<h1>Рядом</h1>`);

test.each([
  ['one line', html`<p class="cut"><i>${LONG}</i></p>`, LONG],
  ['two lines', html`<p class="clamp"><i>${LONG}</i></p>`, LONG],
  ['its parts', html`<div class="clamp">${LONG}<i style="display:block">ИНН</i></div>`, `${LONG}\nИНН`],
  [
    'in a button',
    html`<button class="cut" title="Открыть"><i class="cut" style="display:block">${LONG}</i></button>`,
    `${LONG}\nОткрыть`,
  ],
  ['a button in a name', html`<p class="name"><b><button class="link"><i>${LONG}</i></button></b></p>`, LONG],
  ['in a button that says the same', html`<button title="${LONG}"><i class="clamp">${LONG}</i></button>`, LONG],
  ['with a title of its own', html`<p class="cut" title="Компания"><i>${LONG}</i></p>`, 'Компания'],
  ['that fits', html`<p class="cut"><i>ООО «Север»</i></p>`, undefined],
  ['that scrolls', html`<p style="overflow:auto;white-space:nowrap"><i>${LONG}</i></p>`, undefined],
])('pointing at a cut text shows it whole: %s', async (_, markup, title) => {
  show(markup);
  // The pointer goes to the `i`, while the title may sit on an element around it, so `closest`
  // looks upwards. Without a titled ancestor the result is undefined, as the last two rows expect.
  await userEvent.hover($('i')!);
  expect($('i')!.closest<HTMLElement>('[title]')?.title).toBe(title);
});

test.each([
  ['text', LONG],
  ['password', ''],
])('pointing at a field shows what it holds, unless that is secret: %s', async (type, title) => {
  show(html`<input class="inp" type="${type}" value="${LONG}">`);
  await userEvent.hover($('input')!);
  expect($('input')!.title).toBe(title);
});

test('the whole text goes with the pointer, and with the text', async () => {
  show(html`<p class="cut">${LONG}</p>`);
  await userEvent.hover($('p')!);
  expect($('p')!.title).toBe(LONG);
  // This redraw happens with the pointer still over the paragraph; the new text fits, so the old
  // title would be wrong.
  show(html`<p class="cut">ООО «Север»</p>`);
  expect($('p')!.title).toBe('');
  show(html`<p class="cut">${LONG}</p>`);
  await userEvent.hover($('h1')!);
  await userEvent.hover($('p')!);
  expect($('p')!.title).toBe(LONG);
  await userEvent.hover($('h1')!);
  expect($('p')!.title).toBe('');
});
