/*
 * Takes sales through posting, the electronic document, billing, payment and printing. The helpers
 * make a draft and press its buttons by label, so the same checks run as for a user; the tests
 * then compare the sale with the stock, its invoice and the last message. Several go on to `undo`
 * or `restart`, because a shipment changes several records that must be taken back together and
 * survive a new session. After a restart, sales are looked up by id again.
 */
import { expect, test, vi } from 'vitest';
import { INVOICES, type LineItem, SALES, type Sale, SKUS, TAX } from '#data';
import { $, dateStr, topModal } from '#kit';
import '#record-types/client/order.ts';
import '#record-types/crm/company.ts';
import '#record-types/documents/document.ts';
import '#record-types/finance/invoice.ts';
import '#record-types/stock/stock-item.ts';
import {
  DB,
  ENT,
  type Row,
  undo,
  xAskDelete,
  xCreate,
  xDelete,
  xGet,
  xMeta,
  xRestore,
  xSetStatus,
  xUpdate,
} from '#records';
import { closeAll } from '#shell';
import '#trade/agreements/agreement.ts';
import '#trade/sales/sale.ts';
import { words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { act, answer, offered, said } from '../record-types/by-hand.ts';
import '../records/anew.ts';
import { restart } from '../records/restart.ts';

const sale = (id: string): Sale => xGet('sale', id)!;
const stock = (sku: string): number => xGet('sku', sku)!.qty;
const article = (sku: string): string => SKUS.find((item) => item.sku === sku)!.n;
const line = (sku: string, q: number, p = 1000): LineItem => ({ n: article(sku), q, p });
/**
 * Presses the button but answers no question. If goods are short, the sale stays a draft until
 * `answer` is called.
 */
const postSale = (r: Sale) => act('sale', r, 'Провести и отгрузить');
const quantities = ({ lines }: Sale) => lines.map(({ n, q }) => [n, q]);

/** A draft for a client who owes nothing. */
const draft = (lines: LineItem[], values: Partial<Sale> = {}): Sale =>
  xCreate('sale', { date: dateStr(0), cp: 'Тихий омут', wh: 'Москва', vat: '22', lines, ...values });

/** A sale that has left as a whole. */
function shippedSale(lines = [line('EL-1420', 2)], values: Partial<Sale> = {}): Sale {
  // The lines have to be in stock in full; otherwise posting would wait for an answer and the sale
  // would come back unshipped.
  const r = draft(lines, values);
  postSale(r);
  return r;
}

test('a shipment takes the goods and sends a numbered document, which arrives; undoing it takes all of that back', async () => {
  const r = sale('РТ-3305');
  // Posting changes `r` in place, so the comparison after `undo` needs a deep copy.
  const before = structuredClone(r);
  xUpdate('sku', 'EL-1042', { qty: 200 });
  const goods = () => [stock('EL-1042'), stock('EL-1301')];
  postSale(r);
  // Shipped are 200 − 80 = 120 of the first item and 356 − 276 = 80 of the second.
  expect([r.st, r.edo, r.esf, goods()]).toEqual(['ship', 'sent', '184606', [80, 276]]);
  // The arrival comes by itself some time after sending, hence the polling and the longer limit
  // for the test.
  await expect.poll(() => r.edo, { timeout: 5000 }).toBe('dlv');
  undo();
  expect(sale('РТ-3305')).toMatchObject(before);
  // `toMatchObject` overlooks keys that `before` doesn't have, so the number that came with the
  // shipment is checked on its own.
  expect([r.esf, goods()]).toEqual([undefined, [200, 356]]);
  await restart();
  expect([sale('РТ-3305').st, goods()]).toEqual(['draft', [200, 356]]);
}, 10_000);

test('a document that was on its way when the window closed arrives in the next one', async () => {
  const { id } = shippedSale();
  await restart();
  // The restart comes before the arrival, so the wait has to be taken up again from the stored
  // state.
  expect(sale(id).edo).toBe('sent');
  await expect.poll(() => sale(id).edo, { timeout: 9000 }).toBe('dlv');
}, 12_000);

test('a client whose credit is blocked gets nothing without an exception', () => {
  const r = sale('РТ-3304');
  postSale(r);
  expect([r.st, words($('h2', topModal())), $('[data-a=trExc]')!.dataset]).toEqual([
    'draft',
    'Отгрузка заблокирована',
    expect.objectContaining({ cp: r.cp, id: r.id }),
  ]);
  closeAll();
  // The exception lifts the credit block and nothing else: the next obstacle is the stock, with 18
  // of the 40 pieces. Credit is therefore checked before the goods.
  r.exc = true;
  postSale(r);
  expect(words(topModal())).toContain('Смарт-часы Fit 5: нужно 40, на складе 18');
});

test('what the warehouse hasn’t got waits in a new draft, until the shipment is taken back', () => {
  const name = article('EL-1188');
  // One product stands in two lines, and both draw on the same 18 pieces: the first takes 10, the
  // second gets 8 of its 12, and 4 go to the new draft. Delivery isn't a stock item and leaves
  // with the first shipment.
  const r = draft([line('EL-1188', 10), { n: 'Доставка', q: 1, p: 500 }, line('EL-1188', 12)], {
    ord: 'ЗК-1',
    mgr: 'Анна',
  });
  const whole = quantities(r);
  postSale(r);
  expect(r.st, 'before the answer').toBe('draft');
  answer();
  // New records stand at the front of the table.
  const [rest] = SALES;
  expect(quantities(r)).toEqual([
    [name, 10],
    ['Доставка', 1],
    [name, 8],
  ]);
  // 10 × 1000 + 500 + 8 × 1000 = 18 500 before tax.
  expect([r.sum, r.rest, stock('EL-1188')]).toEqual([TAX.gross(18_500, '22'), rest.id, 0]);
  expect([quantities(rest), rest.st, rest.ord, rest.mgr]).toEqual([[[name, 4]], 'draft', 'ЗК-1', 'Анна']);

  postSale(rest);
  expect([rest.st, said().at(-1)]).toEqual(['draft', 'Отгружать нечего: этих товаров нет на складе']);
  // The refused posting has left nothing to undo, so this takes back the first shipment: the draft
  // with the rest disappears and the line has its 12 again.
  undo();
  expect([quantities(r), xGet('sale', rest.id), stock('EL-1188')]).toEqual([whole, null, 18]);
});

test('no two documents ever have the same number', () => {
  const r = sale('РТ-3300');
  act('sale', r, 'Исправить и отправить снова');
  expect([r.esf, r.annulled, r.edo]).toEqual(['185101', '184101', 'sent']);
  const numbers = [r.esf];
  for (let i = 0; i < 3; i++) {
    const next = shippedSale();
    numbers.push(next.esf);
    // A rejected document is annulled and sent again under a new number, so each round uses up
    // two.
    xUpdate('sale', next.id, { edo: 'rej' });
    act('sale', next, 'Исправить и отправить снова');
    numbers.push(next.esf);
    // Deleting a sale changes how many there are; numbers derived from that count could repeat.
    xDelete('sale', 'РТ-3305');
  }
  // One number from before the loop and 3 × 2 from within it.
  expect(new Set(numbers).size).toBe(7);
});

test('the buyer signs, and the sale is closed', () => {
  const r = sale('РТ-3303');
  expect(offered('sale', r)).toContain('Покупатель подписал');
  act('sale', r, 'Покупатель подписал');
  // One act moves both the sale and its electronic document.
  expect([r.st, r.edo]).toEqual(['done', 'sign']);
  expect(offered('sale', r)).not.toContain('Покупатель подписал');
});

test('a sale is billed once, as long as that invoice holds', () => {
  const r = shippedSale([line('EL-1420', 2, 1220)], { incl: true, vat: '22' });
  const count = INVOICES.length;
  // The function is called directly, since the button is no longer offered after the first time.
  // The second call must not add an invoice.
  const bill = ENT.sale!.acts!.find(({ l }) => l === 'Выставить счёт')!.run!;
  bill(r as unknown as Row);
  bill(r as unknown as Row);
  const [first] = INVOICES;
  expect([INVOICES.length - count, r.inv]).toEqual([1, first.id]);
  expect(first).toMatchObject({ cl: r.cp, sum: 2440, vat: '22', due: dateStr(30), st: 'wait', sale: r.id });
  // While the invoice holds, the shipment under it can't be undone, and the sale can't be deleted
  // either.
  undo();
  expect([r.st, said().at(-1)]).toEqual(['ship', `Сначала аннулируйте счёт ${first.id}`]);
  xAskDelete('sale', r.id);
  expect(said().at(-1)).toMatch(/не удаляют/);

  // Annulling the invoice frees the sale for another one. From then on the first can't be revived,
  // as the sale would have two.
  xSetStatus('invoice', first.id, 'cancel', { skipNeed: true, extra: { cancelWhy: 'Ошибка в счёте' } });
  expect(offered('sale', r)).toContain('Выставить счёт');
  act('sale', r, 'Выставить счёт');
  const [second] = INVOICES;
  xSetStatus('invoice', first.id, 'draft');
  expect([first.st, r.inv, said().at(-1)]).toEqual([
    'cancel',
    second.id,
    `По реализации ${r.id} уже выставлен другой счёт`,
  ]);

  // `xDelete` returns the keys under which `xRestore` finds what was deleted. By the time of
  // restoring, a third invoice has taken the place of the second, so the result is `null`.
  const [tid] = xDelete('invoice', second.id);
  act('sale', r, 'Выставить счёт');
  expect([xRestore(tid), r.inv], 'the deleted one stays away').toEqual([null, INVOICES[0].id]);
});

test.each([
  ['СГ-102', 14],
  ['СГ-103', 45],
  ['СГ-105', 3],
])('by the agreement %s, the buyer pays in %i days', (agree, days) => {
  // `undefined` keeps the default lines. Without an agreement the term is 30 days, as in the test
  // above.
  act('sale', shippedSale(undefined, { agree }), 'Выставить счёт');
  expect(INVOICES[0].due).toBe(dateStr(days));
});

test('what a client has ordered in the portal has its invoice already', () => {
  const order = xGet('b2b', 'B2B-2039')!;
  // The order links the sale to an invoice that exists already, so posting takes that one over
  // instead of leaving the sale to be billed. 2000 pieces are more than the stock has, so a second
  // draft follows.
  const r = draft([line('EL-1420', 2000)], { cp: xGet('invoice', order.inv)!.cl, ord: order.id });
  r.exc = true;
  postSale(r);
  answer();
  const invoice = xGet('invoice', order.inv)!;
  expect([r.inv, invoice.sale, offered('sale', r).includes('Выставить счёт')]).toEqual([order.inv, r.id, false]);
  xUpdate('sku', 'EL-1420', { qty: 5000 });
  const rest = sale(r.rest!);
  postSale(rest);
  // Both parts share the invoice, which goes on pointing to the first sale, but each has a
  // document number of its own.
  expect([rest.st, rest.inv, invoice.sale, rest.esf === r.esf]).toEqual(['ship', order.inv, r.id, false]);
  expect(offered('sale', rest)).not.toContain('Выставить счёт');
});

test('a delivery has one transfer document, and its payment can be taken back', () => {
  // The clock has to be replaced before the payment, so that whatever the payment puts off falls
  // within the second that is then skipped. No offer of another transfer document may appear in
  // it.
  vi.useFakeTimers();
  const invoice = xGet('invoice', sale('РТ-3303').inv)!;
  xSetStatus('invoice', invoice.id, 'paid', { skipNeed: true, extra: { payDay: dateStr(0), payNow: invoice.sum } });
  vi.advanceTimersByTime(1000);
  vi.useRealTimers();
  expect([
    invoice.st,
    offered('invoice', invoice).includes('Выставить УПД'),
    said().includes('Выставить УПД по счёту?'),
  ]).toEqual(['paid', false, false]);
  expect(String(ENT.invoice!.overview!(invoice as unknown as Row))).toContain('УПД № 184512 по реализации РТ-3303');
  undo();
  expect(invoice.st).toBe('wait');
});

test('an invoice that was paid with an older version gets no second transfer document', async () => {
  const paid = () => xGet('invoice', 'СЧ-2026-0912')!;
  xSetStatus('invoice', paid().id, 'paid', { skipNeed: true });
  // Makes the stored invoice look like one without a link to its sale. The key is removed directly
  // from the row, so `DB.save` has to write it; the restart then has to find the sale again.
  delete paid().sale;
  DB.save('invoice', paid().id);
  await restart();
  expect([paid().st, paid().sale, sale('РТ-3303').unbilled]).toEqual(['paid', 'РТ-3303', 0]);
  expect(offered('invoice', paid())).not.toContain('Выставить УПД');
});

test('a paid order whose invoice has its transfer document is shipped with that one', () => {
  const order = xGet('b2b', 'B2B-2039')!;
  const invoice = xGet('invoice', order.inv)!;
  // The document comes first here. The shipment has to take over its number instead of drawing a
  // new one.
  act('invoice', invoice, 'Выставить УПД');
  const r = shippedSale(undefined, { cp: invoice.cl, ord: order.id });
  expect(`УПД-${r.esf}`).toBe(invoice.esf);
});

test('nobody chooses a status that goods have to move for', () => {
  const r = sale('РТ-3304');
  xSetStatus('sale', r.id, 'ship', { byHand: true });
  // Neither the status nor the history may show the attempt.
  expect([r.st, xMeta('sale', r.id).h.some(({ f }) => f === 'st')]).toEqual(['draft', false]);
});

// 2 × 1000 is 2000. With 22 % on top it comes to 2440; if the tax is in the price, its part is
// 2000 × 22 / 122 = 360.66.
test.each<[string, Partial<Sale>, string[]]>([
  ['with VAT on top', {}, ['1 — счёт-фактура', 'Соглашение СГ-101', 'УПД № 184512', 'Всего к оплате: 2 440 ₽']],
  [
    'with VAT in the prices',
    { incl: true, agree: '' },
    ['Заказ B2B-2042', 'Итого: 2 000 ₽', 'в т. ч. НДС 22%: 360,66 ₽'],
  ],
  [
    'without VAT, of a draft',
    { vat: '0', esf: '' },
    ['2 — передаточный документ (без НДС)', 'будет отправлен при отгрузке'],
  ],
])('the printed transfer document %s', async (_, values, parts) => {
  // A copy, so the varied terms don't reach the stored sale.
  const r = { ...sale('РТ-3303'), vat: '22', lines: [line('EL-1420', 2)], ...values };
  const page = await saved(() => act('sale', r, 'Печать УПД'));
  const text = words(new DOMParser().parseFromString(page, 'text/html').body);
  for (const part of [
    'Универсальный передаточный документ (УПД) № РТ-3303 от',
    'ООО «Тарвик Ритейл Рус», ИНН 7704123450',
    ...parts,
  ])
    expect(text).toContain(part);
});
