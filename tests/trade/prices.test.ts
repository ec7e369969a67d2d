/*
 * Checks how price types are reckoned from each other and rounded, how price settings put new
 * prices on goods, and how the price list shows, saves and sends them. A type may rest on another
 * one, so renaming, circles and missing markups are tried both on the records and in their forms.
 * A setting goes from draft through approval to being applied, and only then do the goods change.
 * The tests on forms and lists read the page, which partly draws later, hence the polling.
 */
import { expect, test } from 'vitest';
import { PSETS, PT_ROUND, PTYPES, ptPrice, SKUS } from '#data';
import { $, $$, topModal } from '#kit';
import '#kit/styles.css';
import '#record-types/stock/stock-item.ts';
import { undo, xCreate, xDup, xForm, xGet, xOpen, xSetStatus, xUpdate } from '#records';
import '#records/styles.css';
import { closeAll } from '#shell';
import '#shell/styles.css';
import '#trade/index.ts';
import { text, words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { start } from '../page/start.ts';
import { act, answer, said } from '../record-types/by-hand.ts';
import '../records/anew.ts';
import { restart } from '../records/restart.ts';

const price = (sku: string) => xGet('sku', sku)!.price;
const headphones = { price: 24_990, cost: 13_990 };

// Borders matter most here. For 990, exactly 25 000 gives 24 990, but a hundredth more gives 25
// 990: up to the next thousand, then ten off. An amount of 0 gives the lowest price with that
// ending, not a negative one.
test.each<[rule: string, ...amounts: [amount: number, rounded: number][]]>([
  ['Без округления', [10.5, 11], [3000.4, 3000]],
  ['10 ₽', [20_495, 20_500], [20_494.9, 20_490]],
  ['90 на конце', [26_489.4, 26_490], [26_500, 26_490], [0, 90]],
  ['990 на конце', [25_000, 24_990], [25_000.01, 25_990], [0, 990]],
])('%s', (rule, ...amounts) => {
  for (const [amount, rounded] of amounts) expect(PT_ROUND[rule](amount), String(amount)).toBe(rounded);
});

test('each type has its price, up to seven steps from the retail one; binary noise counts for nothing', () => {
  expect(PTYPES.map(({ n }) => ptPrice(headphones, n))).toEqual([13_990, 24_990, 26_490, 21_990, 20_490, 15_390]);
  // The retail price is the product's own, so neither a markup nor a rounding rule may change it.
  xUpdate('ptype', 'PT-2', { mk: 5, round: '10 ₽' });
  expect(ptPrice(headphones, 'Розничная')).toBe(24_990);

  xUpdate('ptype', 'PT-3', { mk: 10 });
  // 3000 × 1.1 is 3300.0000000000005 in floating point. A rule that jumps just past a round number
  // must not take that tail for a higher price.
  expect(ptPrice({ price: 3000 }, 'Маркетплейсы')).toBe(3290);

  // Each string is taken apart into its two letters, which makes two types that rest on each
  // other. Every step doubles the price, and the reckoning stops after seven, so 1 becomes 128 and
  // the circle does not run forever.
  for (const [n, base] of ['АБ', 'БА']) xCreate('ptype', { n, base, mk: 100, round: 'Без округления' });
  expect(ptPrice({ price: 1 }, 'А')).toBe(2 ** 7);
});

test('no type is reckoned from itself, be it by way of others or under a new name', () => {
  // Opens the form, fills it in and returns the first error shown, then closes all windows so that
  // the next call starts afresh.
  const refusal = (id: string, values: object) => {
    xForm('ptype', id);
    answer({ ...values });
    const message = words($('.field.err .fh', topModal()!));
    closeAll();
    return message;
  };
  // The base is the type's own old name, so the check must not be misled by the new name given in
  // the same form.
  expect(refusal('PT-4', { n: 'Опт', base: 'Оптовая' })).toBe('Вид цены не может считаться от самого себя');
  xUpdate('ptype', 'PT-5', { base: 'Оптовая' });
  // PT-5 now rests on PT-4, so giving PT-4 this base would close a circle through two types.
  expect(refusal('PT-4', { base: 'Дилерская' })).toBe('Вид цены не может считаться от самого себя');

  // A new one without a name lacks that alone.
  xForm('ptype');
  answer({});
  expect($$('.field.err .fh', topModal()!).map((message) => words(message))).toEqual(['Заполните поле']);
  closeAll();
});

test('what is reckoned from the supplier has no markup until it has another base', () => {
  xForm('ptype');
  answer({ n: 'Импорт', base: 'Цена поставщика' });
  const r = PTYPES.at(-1)!;
  expect([r.n, r.round, ptPrice(headphones, 'Импорт')]).toEqual(['Импорт', '10 ₽', 13_990]);
  xUpdate('ptype', r.id, { base: 'Закупочная' });
  // Still the plain cost of 13 990, so no hidden markup was stored while the type rested on the
  // supplier's price.
  expect(ptPrice(headphones, 'Импорт')).toBe(13_990);
});

test('a renamed type keeps its place in prices, settings, the price list and new agreements', async () => {
  start('trade', { tab: 'prices' });
  for (const [id, n] of [
    ['PT-1', 'Закупка'],
    ['PT-2', 'В магазине'],
    ['PT-4', 'Опт'],
  ])
    xUpdate('ptype', id, { n });
  // Types that rest on a renamed one must follow its new name, or their prices would change here.
  expect(PTYPES.map((type) => ptPrice(headphones, type.n))).toEqual([13_990, 24_990, 26_490, 21_990, 20_490, 15_390]);
  expect(PSETS.map(({ pt }) => pt)).toEqual(['Опт', 'В магазине', 'Маркетплейсы']);
  await expect.poll(() => text('#plPt option:checked')).toBe('Опт');
  xSetStatus('pset', 'УЦ-0412', 'done');
  // The setting still puts its prices on the goods, although the retail type now has another name.
  expect(price('CF-5001')).toBe(11_990);
  xForm('agree');
  expect($<HTMLSelectElement>('[data-fk=pt] select', topModal()!)!.value).toBe('Опт');
});

test('a new setting has the products of its category, each once, and gives all warehouses their price', async () => {
  // The same product in another warehouse under its own sku. The setting lists it once, but its
  // price must change in both places.
  const twin = xCreate('sku', { ...xGet('sku', 'EL-1042')!, sku: 'EL-2042', wh: 'Казань' });
  xForm('pset');
  answer({ pct: 10 });
  const [r] = PSETS;
  expect(r).toMatchObject({ id: 'УЦ-414', pt: 'Розничная', st: 'draft' });
  // The percentage only serves to work out the new prices and is not kept in the record.
  expect(r).not.toHaveProperty('pct');
  // For the first one, 24 990 plus 10% is 27 489, which goes up to 27 990.
  expect(r.items).toEqual([
    { sku: 'EL-1042', old: 24_990, nw: 27_990 },
    { sku: 'EL-1188', old: 39_990, nw: 43_990 },
    { sku: 'EL-1301', old: 9990, nw: 10_990 },
    { sku: 'EL-1420', old: 2990, nw: 3990 },
  ]);

  // Picking the status by hand may not skip approval, so the draft stays a draft.
  xSetStatus('pset', r.id, 'done', { byHand: true });
  expect(r.st).toBe('draft');
  act('pset', r, 'Утвердить');
  // Others have changed a price since then.
  xUpdate('sku', 'EL-1188', { price: 41_000 });
  act('pset', r, 'Применить цены');
  expect(words(topModal())).toContain('Цену 1 товара уже изменили после расчёта');
  // Confirming applies the setting to the changed product too: 41 000 becomes 43 990.
  answer();
  const prices = () => [price('EL-1042'), price(twin.sku), price('EL-1188'), price('EL-1301')];
  expect([r.st, ...prices()]).toEqual(['done', 27_990, 27_990, 43_990, 10_990]);
  expect(ptPrice(xGet('sku', 'EL-1042')!, 'Оптовая')).toBe(24_630);

  xUpdate('sku', 'EL-1301', { price: 12_000 });
  undo();
  // Undo returns to the prices just before the setting was applied, so EL-1188 gets 41 000 and not
  // the 39 990 noted in the setting. EL-1301 was changed afterwards and keeps its 12 000.
  expect([r.st, ...prices()]).toEqual(['appr', 24_990, 24_990, 41_000, 12_000]);
  expect(said()).toContain('Цена 1 товара осталась: её изменили уже после установки');

  xSetStatus('pset', r.id, 'done');
  await restart();
  expect(prices()).toEqual([27_990, 27_990, 43_990, 10_990]);
});

test('a setting of another type changes no price of the goods; a copy is worked out anew', () => {
  const before = SKUS.map((item) => item.price);
  xSetStatus('pset', 'УЦ-0413', 'done');
  expect(SKUS.map((item) => item.price)).toEqual(before);
  xDup('pset', 'УЦ-0413');
  answer({ cat: 'Спорт', pct: 0 });
  // The old price is the wholesale one, 79 190, as the copy keeps its type. Its items are worked
  // out for the new category instead of being taken over.
  expect(PSETS[0]).toMatchObject({ pt: 'Оптовая', st: 'draft', items: [{ sku: 'SP-6107', old: 79_190, nw: 79_190 }] });
});

test('the price list shows and saves thousands of goods, and goes to those who buy at its prices', async () => {
  const [first] = SKUS;
  for (let i = 0; i < 5000; i++) SKUS.push({ ...first, sku: `ZZ-${i}`, n: `Товар ${i}`, cat: 'Спорт' });
  start('trade', { tab: 'prices' });
  const rows = () => $$('#price-list tbody tr').map(words);
  expect(rows()[0]).toBe('EL-1042Наушники TWS Pro, чёрные21 990 ₽42');
  // Only a part of the rows is in the page at a time; the last ones appear after scrolling down.
  expect(rows().length).toBeLessThan(200);
  const scroller = $('.tw:has(#price-list)')!;
  scroller.scrollTop = scroller.scrollHeight;
  await expect.poll(() => rows().at(-1)).toContain('Товар 4999');

  const choose = (id: string, value: string) => {
    const select = $<HTMLSelectElement>(`#${id}`)!;
    select.value = value;
    select.dispatchEvent(new Event('change', { bubbles: true }));
  };
  choose('plCat', 'Спорт');
  choose('plPt', 'PT-5');
  await expect.poll(() => rows()[0]).toBe('SP-6107Велотренажёр складной73 790 ₽23');
  const paper = await saved(() => $('[data-a=plSave]')!.click());
  expect(paper).toContain('Прайс-лист Tarvik Retail: Дилерская, Спорт');
  // The saved list has them all: 5000 added goods, the exercise bike and the heading row.
  expect(paper.match(/<tr>/g)).toHaveLength(5002);

  const search = $<HTMLInputElement>('[data-in=plFind]')!;
  search.value = 'товар 499';
  search.dispatchEvent(new Event('input', { bubbles: true }));
  // Товар 499 and the ten from 4990 to 4999 match, and the case of the letters does not matter.
  await expect.poll(() => rows().length).toBe(11);

  const send = () => {
    $('[data-a=plSend]')!.click();
    return said().at(-1);
  };
  expect(send()).toBe('Прайс-лист «Дилерская» отправлен 2 клиентам с этим видом цены: в ЭДО и в B2B-кабинет');
  choose('plPt', 'PT-2');
  expect(send()).toBe('По виду цены «Розничная» сейчас не покупает ни один клиент: отправлять некому');

  xForm('pset');
  answer({ cat: 'Спорт' });
  xOpen('pset', PSETS[0].id);
  const changes = () => $$('#new-prices tbody tr').map(words);
  // The percentage is that of the rounded price: 3000 more on 89 990 is 3.3%.
  await expect.poll(() => changes()[0]).toBe('Велотренажёр складной89 990 ₽92 990 ₽+3,3%');
  expect(changes().length).toBeLessThan(200);
});
