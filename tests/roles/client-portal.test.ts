/*
 * Drives the client's cabinet in a real page: catalogue, cart, order, invoices, deliveries and
 * documents. Each test acts through buttons and fields or changes the shared records directly,
 * then reads the drawn text back through small helpers. Cart, records, filters and role are state
 * shared by all the tests, so a common setup puts them back and opens the catalogue. Records
 * changed directly after that show up once the section is opened again with go() or the next
 * drawing has been awaited.
 */
import { beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { B2B, CL, DOCS, SKUS } from '#data';
import { $, $$, closeModal, S, store } from '#kit';
import { DB, xCreate, xUpdate } from '#records';
import { trackSVG } from '#roles/client/deliveries/route-picture.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { pause } from '../page/pause.ts';
import { figures, text, words } from '../page/read.ts';
import { keepCart } from './cart.ts';

// The order matters: the records, role, cart and filters are set first, and go() comes last so
// that the catalogue is drawn from them. The search text and category live in S, so they would
// otherwise carry over and hide cards that the next test presses.
beforeEach(() => {
  closeModal();
  DB.reset();
  personaSet('client', { silent: true });
  keepCart({});
  Object.assign(S, { clQ: '', clCat: '' });
  go('client', 'catalog');
});

const card = (sku: string) => $(`.product[data-id="${sku}"]`)!;
const shown = () => $$('.product').map(({ dataset }) => dataset.id);
/**
 * A button goes by its title if it has one, otherwise by its words. An unknown label throws at
 * once instead of passing quietly.
 */
const press = (sku: string, label: string) =>
  $$('button', card(sku))
    .find((el) => (el.title || words(el)) === label)!
    .click();
const field = (sku: string) => $<HTMLInputElement>('input', card(sku));
/**
 * Gives undefined when the cart is empty, which the tests below use as the sign of emptiness.
 */
const bar = () => text('.cart b');

test('the cart counts products and units apart, and outlasts the page', async () => {
  press('EL-1042', 'В корзину');
  await pause();
  press('EL-1188', 'В корзину');
  await pause();
  // Adding a product puts 10 units of it into the cart, hence 2 products and 20 units. The sum is
  // 10 × 23 240 = 232 400 for the first and 371 900 for the second, 604 300 together.
  expect([bar(), text('.cart .value'), words(card('EL-1042'))]).toEqual([
    '2 позиции, 20 шт.',
    '604 300 ₽',
    'Наушники TWS Pro, чёрныеEL-1042 В наличии 42 шт. 23 240 ₽24 990 ₽',
  ]);
  press('EL-1042', 'Больше');
  press('EL-1188', 'Меньше');
  // The live cart and the stored one must both hold the new numbers: 10 + 1 = 11 and 10 − 1 = 9.
  expect([S.cart, store.get('cart', {})]).toEqual(Array(2).fill({ 'EL-1042': 11, 'EL-1188': 9 }));

  $('[data-a=clCartClear]')!.click();
  expect([bar(), S.cart]).toEqual([undefined, {}]);
  // The button in the toast takes the clearing back. 11 + 9 is again 20, so the same line must
  // return.
  await userEvent.click($('.toast button')!);
  expect(bar()).toBe('2 позиции, 20 шт.');
});

// A comma is read as the decimal sign and the result rounded, spaces between digits are dropped,
// and huge numbers stop at 999 999. Zero, negatives and words take the product out of the cart,
// which is what undefined stands for.
test.each([
  ['12,6', 13],
  ['250', 250],
  ['1 200', 1200],
  ['9e99', 999_999],
  ['0', undefined],
  ['-4', undefined],
  ['десяток', undefined],
])('a quantity typed as "%s" becomes %s', async (typed, expected) => {
  // Starting from 13 makes the first case stricter: "12,6" rounds to the quantity already there,
  // yet the field must still change to "13".
  keepCart({ 'EL-1042': 13 });
  await userEvent.fill(field('EL-1042')!, typed);
  await userEvent.keyboard('{Enter}');
  // The field is looked up anew because it is gone once the product has left the cart. For
  // undefined the && passes undefined on, rather than the text "undefined".
  expect([S.cart['EL-1042'], field('EL-1042')?.value]).toEqual([expected, expected && String(expected)]);
});

test('with the keyboard alone: into the cart, and at once how many', async () => {
  await userEvent.keyboard('/');
  await userEvent.keyboard('часы');
  expect(shown()).toEqual(['EL-1188']);
  $('button', card('EL-1188'))!.focus();
  // Enter on the button puts the product into the cart and moves the focus to its quantity field,
  // so 25 lands there with no click between. The focus must still be in that field after the
  // second Enter.
  await userEvent.keyboard('{Enter}25{Enter}');
  expect([S.cart, document.activeElement]).toEqual([{ 'EL-1188': 25 }, field('EL-1188')]);
});

test('a stored cart may hold anything: only quantities of what is sold count', () => {
  // Covers values that are no cart at all, and a cart whose quantities are negative, text or
  // fractional. None of them may count as a product.
  for (const rubbish of [null, 'cart', [5], { 'EL-1042': -3, 'EL-1188': '7', 'HM-2201': 1.5 }]) {
    keepCart(rubbish);
    expect(bar()).toBeUndefined();
  }
  // A code that is not on sale is left out, while the good entry beside it stays: 2 × 23 240 = 46
  // 480.
  keepCart({ 'XX-9999': 4, 'EL-1042': 2 });
  expect([bar(), text('.cart .value')]).toEqual(['1 позиция, 2 шт.', '46 480 ₽']);
});

test('a product that several warehouses keep is one product, with all that there is', async () => {
  // The copy differs from EL-1042 in code, warehouse and quantity alone. It must melt into the
  // existing card, whose stock becomes 42 + 8 = 50, and get no card of its own.
  xCreate('sku', { ...SKUS.find(({ sku }) => sku === 'EL-1042')!, sku: 'EL-1043', wh: 'Казань', qty: 8 });
  await drawn();
  expect([shown().filter((sku) => /EL-104/.test(sku!)), words($('.dotted', card('EL-1042')))]).toEqual([
    ['EL-1042'],
    'В наличии 50 шт.',
  ]);
});

test('of thousands of products only those in sight are drawn, and one more in the cart leaves the others alone', async () => {
  const [first] = SKUS;
  SKUS.push(...Array.from({ length: 5000 }, (_, i) => ({ ...first, n: `Товар ${i}`, sku: `ТВ-${i}` })));
  go('client', 'catalog');
  expect(shown().length).toBeLessThan(400);
  const other = card('EL-1188');
  const changes: Node[] = [];
  const watch = new MutationObserver((all) => changes.push(...all.map(({ target }) => target)));
  // Watching starts after the big list has been drawn, so what is recorded comes from the press
  // alone.
  watch.observe($('.shop')!, { subtree: true, childList: true, attributes: true, characterData: true });
  press('EL-1042', 'В корзину');
  // Has to come before disconnect(), which throws away changes not yet delivered to the observer.
  await drawn();
  watch.disconnect();
  expect(card('EL-1188')).toBe(other);
  // Changes to the shop element itself, inside the pressed card and on nodes no longer in the page
  // are allowed. Anything else means that a neighbour was redrawn. The check before it compares
  // the element itself, so a card rebuilt with equal content would fail too.
  expect(changes.filter((el) => el !== $('.shop') && !card('EL-1042').contains(el) && el.isConnected)).toEqual([]);
});

test('the order takes over the cart, which is empty once it is sent, and not before', async () => {
  keepCart({ 'EL-1042': 10, 'CF-5001': 5 });
  await pause();
  $('[data-a=clCheckout]')!.click();
  const lines = () =>
    $$('.modal .items .row').map((row) =>
      $$<HTMLInputElement>('input', row).map(({ value }) => value.replace(/\s/g, ' ')),
    );
  expect(lines()).toEqual([
    ['Наушники TWS Pro, чёрные', '10', '23 240'],
    ['Кофе в зёрнах, эфиопия 1 кг', '5', '10 420'],
  ]);
  // Leaving the order unsent must keep the cart: 10 + 5 = 15 units are still there.
  closeModal();
  expect(bar()).toBe('2 позиции, 15 шт.');
  $('[data-a=clNew]')!.click();
  await pause();
  $('.modal [data-a=xSubmit]')!.click();
  // The cart empties some time after the press, so this is polled rather than read once.
  await expect.poll(() => [bar(), S.cart]).toEqual([undefined, {}]);
  // The new order stands first in the list, and its sum is 10 × 23 240 + 5 × 10 420 = 284 500.
  expect(B2B[0]).toMatchObject({ st: 'new', sum: 284_500 });
});

test('what the client owes is the same everywhere, also after a part of it was paid', async () => {
  // The status says paid, but payNow covers just a part. The invoice must therefore show as partly
  // paid and keep its pay button, and the rest must be the same 10 млн ₽ on the home page and
  // among the invoices.
  xUpdate('invoice', 'СЧ-2026-0912', { st: 'paid', payDay: 'сегодня', payNow: 8_400_000 });
  go('client', 'home');
  await drawn();
  expect([figures()[1], text('.ring + * > .value')]).toEqual(['10 млн ₽', '50 млн ₽']);
  go('client', 'invoices');
  expect(figures()).toEqual(['10 млн ₽', '0 ₽', '218,1 млн ₽']);
  expect(text('tbody tr')).toContain('Оплачен частично Оплатить');
});

test('a client sees neither drafts nor the invoices of others', () => {
  const invoice = { biz: 'retail', lines: [{ n: 'Товар', q: 1, p: 5 }], vat: '22' };
  // The draft is made out to this very client, so the status alone must keep it off the list.
  // Comparing the whole list also shows that no other company's invoice gets in.
  xCreate('invoice', { ...invoice, cl: CL.co, st: 'draft' });
  go('client', 'invoices');
  expect($$('tbody b').map(words)).toEqual(['СЧ-2026-0912', 'СЧ-2026-0884', 'СЧ-2026-0871']);
});

test('the next delivery is the earliest one, and the tab tells how far each has come', () => {
  go('client', 'home');
  expect($$('#view .named b').map(words)).toContain('B2B-2042 · сегодня, 12:00–15:00');
  go('client', 'track');
  expect($$('.route').map((el) => /\d+%$/.exec(el.ariaLabel!)![0])).toEqual(['62%', '0%']);
  // The records are changed in place, so the section has to be opened again to show it.
  for (const r of B2B) r.st = 'done';
  go('client', 'track');
  expect(text('#pane')).toContain('Нет активных доставок');
});

test('the lorry stands on the road, as far along as it has come', () => {
  const lorry = (p: number) => /translate\(([^)]+)\)/.exec(trackSVG(p, 'Москва, склад').text)?.[1];
  // At 0 and at 100 no lorry is drawn, so there is no translate() to find. Halfway it gets a point
  // on the road.
  expect([0, 50, 100].map(lorry)).toEqual([undefined, '300.8 84.8', undefined]);
  expect(trackSVG(0, 'Москва').text).toContain('>Адрес<');
});

test('documents wait for the signature, then can be saved', () => {
  go('client', 'docs');
  const toSign = () => $$('[data-a=clSign]').map((el) => el.dataset.id);
  expect(toSign()).toEqual([CL.contract, 'РТ-3303']);
  // Signing takes the contract off the waiting list and leaves РТ-3303 there. The section is
  // opened again because the status is set on the record directly.
  DOCS.find(({ id }) => id === CL.contract)!.st = 'signed';
  go('client', 'docs');
  expect([toSign(), $$('[data-a=clDocDl]').length]).toEqual([['РТ-3303'], 4]);
});

test('the holding’s people look at the portal, but only the owner acts in it', () => {
  const barred = () => $$<HTMLButtonElement>('#pane :disabled, .page-head :disabled').map((el) => words(el));
  personaSet('sales', { silent: true });
  keepCart({ 'EL-1042': 5 });
  go('client', 'catalog');
  expect(text('.page')).toContain('Войти как клиент');
  // The catalogue has a cart button for each card on view, so this asks whether the labels are
  // among the barred ones, not for an exact list.
  expect(barred()).toEqual(expect.arrayContaining(['Новый заказ', 'В корзину', 'Оформить заказ']));
  go('client', 'invoices');
  expect(barred()).toEqual(['Новый заказ', 'Оплатить']);
  personaSet('owner', { silent: true });
  go('client', 'invoices');
  expect(barred()).toEqual([]);
});
