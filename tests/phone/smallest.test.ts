/*
 * Measures real layout at 320 by 568 pixels: widths, broken words, places of buttons, and font
 * sizes of form fields. The style sheets are switched on before the window is resized and the page
 * started, as without them there would be nothing meaningful to measure. `faults` gathers the
 * complaints about the present screen, using `broken` for each text in it, and the main test runs
 * it over the screens and one card of each record type that has records. Afterwards the styles,
 * the device and the window size are set back for whatever runs next.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { BIZ } from '#data';
import { $, $$, closeModal, S, toast, topModal } from '#kit';
import { mgo, openScreen } from '#phone/shell/navigation.ts';
import { MS } from '#phone/shell/screens.ts';
import { ENT, idOf, undoToast, xForm, xRows } from '#records';
import { resize } from '../page/resize.ts';
import { start } from '../page/start.ts';
import '../page/whole.ts';

const dress = (on: boolean) => {
  for (const sheet of document.styleSheets) sheet.disabled = !on;
};

beforeAll(async () => {
  dress(true);
  await resize(320, 568);
  start('dashboard', { device: 'mobile' });
});
afterAll(async () => {
  S.device = 'desktop';
  dress(false);
  await resize(1280, 800);
});

/** Words so short that they have room in a line of any column. Names of files and addresses may break. */
const WORDS = /(?<![\p{L}\d_./-])\p{L}{2,12}(?![\p{L}\d_./-])/gu;

/** The words of a text that stand in two lines. */
function broken(text: Text): string[] {
  const range = document.createRange();
  // In "report.pdf" both parts touch the dot and are skipped, and a word of 13 letters is not
  // matched in part either. A word right before a full stop is skipped too.
  return [...text.data.matchAll(WORDS)].flatMap(({ 0: word, index }) => {
    range.setStart(text, index);
    range.setEnd(text, index + word.length);
    // A range gives a rectangle for each line it touches. Rounding keeps tiny differences within
    // one line from counting: tops of 100 and 100.2 are one line, 100 and 120 are two.
    const tops = [...range.getClientRects()].map(({ top }) => Math.round(top));
    return new Set(tops).size > 1 ? [`"${word}" is broken`] : [];
  });
}

/** What doesn't fit the smallest phones on the present screen. */
function faults(): string[] {
  const body = $('.m-body')!;
  const found = body.scrollWidth > body.clientWidth ? ['The screen is too wide'] : [];
  const bar = $$('.m-nav > *', body).map((el) => el.getBoundingClientRect());
  // Neighbours in the bar may overlap by up to one pixel. If a button ends at 48, a title at 47.5
  // passes and one at 46 is a fault. The first element has no neighbour to its left.
  if (bar.some(({ left }, i) => i && left < bar[i - 1].right - 1)) found.push('The title lies under a button');
  const texts = document.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) found.push(...broken(texts.currentNode as Text));
  return found;
}

test('each screen fits the smallest phones: nothing is wider, no word is broken, and titles leave the buttons room', () => {
  const all = Object.keys(MS).filter((id) => !MS[id]!.open && id !== 'login');
  // One record stands for its whole type, and a type without records adds no card.
  const cards = Object.keys(ENT).flatMap((type) => {
    const [r] = xRows(type);
    return r ? [`${type}|${idOf(type, r)}`] : [];
  });
  const seen = [...all.map((id) => [id, '']), ...cards.map((p) => ['xd', p])].map(([id, p]) => {
    mgo(id, p);
    return [`${id} ${p}`, faults()] as const;
  });
  // Guards the next line, which would also pass if hardly any screens had been gathered.
  expect(seen.length).toBeGreaterThan(100);
  expect(seen.filter(([, found]) => found.length)).toEqual([]);
});

const box = (selector: string) => $(selector)!.getBoundingClientRect();

test('what drops a search stands in its field', () => {
  mgo('xl', 'deal');
  const field = $<HTMLInputElement>('.find input')!;
  field.value = 'а';
  // The button and the search field must share their top right corner.
  expect([box('.find .btn').top, box('.find .btn').right]).toEqual([box('.find').top, box('.find').right]);
});

test('what is said next leaves the way to take something back where the thumb is going', () => {
  undoToast('Сделка выиграна', () => {});
  const { bottom } = box('.toast button');
  toast('Выставить счёт клиенту?', 'info', { label: 'Выставить', fn() {} });
  // The first button in the toasts is still the one for taking back. An equal bottom edge means
  // that the new message didn't push it away from under the thumb.
  expect(box('.toast button').bottom).toBe(bottom);
});

test('a business that is pressed is in sight among the others', () => {
  openScreen('home');
  $$('.m-body [data-v=holding]').at(-1)!.click();
  // The last business of the list is the hardest to bring into sight, so its lower edge is held
  // against the height of the window.
  expect(box(`.m-body [data-id=${BIZ.at(-1)!.id}]`).bottom).toBeLessThanOrEqual(innerHeight);
});

test('a phone zooms into none of the fields that somebody types in', () => {
  const small = Object.keys(ENT).flatMap((type) => {
    xForm(type);
    const fields = $$('.modal :is(input:not([type=checkbox], [type=radio], [type=range]), textarea, select)');
    // Safari on iPhones zooms in when a field with text smaller than 16 pixels gets the focus.
    // Checkboxes, radios and sliders take no typing and are left out.
    const found = fields.filter((el) => Number.parseFloat(getComputedStyle(el).fontSize) < 16);
    // The form must be gone before the next type opens its own, or its fields would be reported
    // under that type too.
    while (topModal()) closeModal(true);
    return found.map((el) => `${type} ${el.ariaLabel ?? el.id}`);
  });
  expect(small).toEqual([]);
});
