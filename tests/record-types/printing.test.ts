/*
 * Checks the printed document that xDocHTML returns as a string. The string is parsed into a
 * document first, so the tests read elements and their text as a browser would, with all kinds of
 * spaces made plain.
 */
import { expect, test } from 'vitest';
import { xDocHTML } from '#record-types/printing/paper.ts';

const paper = (...args: Parameters<typeof xDocHTML>) => new DOMParser().parseFromString(xDocHTML(...args), 'text/html');
const texts = (root: ParentNode, selector: string) => [...root.querySelectorAll(selector)].map((el) => el.textContent!.replace(/\s/g, ' '));

/** The lines of the total. */
const total = (...args: Parameters<typeof xDocHTML>) =>
  paper(...args)
    .querySelector('.total')!
    .innerHTML.replace(/<\/?b>/g, '')
    .replace(/&nbsp;|\s/g, ' ')
    .split('<br>');

const PAIR = [{ n: 'Стол', q: 2, p: 50 }];

// VAT on top of 100 is 22, but inside 100 it is 100 × 22 / 122 = 18.03, and then no further sum to
// pay is printed. Each line is rounded before adding: 1.5 × 100.05 = 150.075 becomes 150.08, and
// three of these make 450.24, where the unrounded sum would be 450.225.
test.each([
  ['no rate', PAIR, undefined, false, ['Итого: 100 ₽']],
  ['VAT on top', PAIR, '22', false, ['Итого: 100 ₽', 'НДС 22%: 22 ₽', 'Всего к оплате: 122 ₽']],
  ['VAT in the prices', PAIR, '22', true, ['Итого: 100 ₽', 'в т. ч. НДС 22%: 18,03 ₽']],
  ['free of VAT', PAIR, '0', false, ['Итого: 100 ₽', 'Без НДС', 'Всего к оплате: 100 ₽']],
  ['free of VAT, in the prices', PAIR, '0', true, ['Итого: 100 ₽', 'Без НДС']],
  ['export', PAIR, '0e', false, ['Итого: 100 ₽', 'НДС 0% (экспорт): 0 ₽', 'Всего к оплате: 100 ₽']],
  ['a discount', [...PAIR, { n: 'Скидка', q: 1, p: -10.5 }], undefined, false, ['Итого: 89,50 ₽']],
  ['lines to the kopeck', Array(3).fill({ n: 'Кофе', q: 1.5, p: 100.05 }), undefined, false, ['Итого: 450,24 ₽']],
  ['no lines', [], undefined, false, ['Итого: 0 ₽']],
])('the total with %s', (_, lines, vat, incl, expected) => {
  expect(total('Счёт', [], lines, vat, { incl })).toEqual(expected);
});

test('names, values and lines stand as they were given, whatever is in them', () => {
  const evil = '<img src=x onerror=alert(1)> & «Ко»';
  const doc = paper(
    evil,
    [
      ['Кому', evil],
      ['Сумма', 0],
      ['Срок', ''],
    ],
    [{ n: evil, q: 1.5, p: 1_234_567.891 }],
  );
  expect(doc.title).toBe(evil);
  // The markup must arrive as text in the title, the values and the lines, so no image element may
  // come of it.
  expect(doc.querySelector('img')).toBeNull();
  // Zero and an empty value are both printed as a dash.
  expect(texts(doc, 'dd')).toEqual([evil, '—', '—']);
  expect(texts(doc, 'tbody td')).toEqual(['1', evil, '1,5', '1 234 567,89 ₽', '1 851 851,84 ₽']);
});
