/*
 * Follows a client's return from its form to the warehouse and the refund. Most tests make a
 * return with `back`, press its buttons by their labels with `act`, and then compare the stock,
 * the sale and the return, which have to change together. Others fill in the form and read what it
 * offers or refuses. Nearly everything hangs on the sale РТ-3303, whose terms and quantities set
 * the limits.
 */
import { expect, test } from 'vitest';
import { type ClientReturn, RETC, type Sale, SKUS } from '#data';
import { $, $$, closeModal, dateStr, topModal } from '#kit';
import '#record-types/crm/company.ts';
import '#record-types/finance/invoice.ts';
import '#record-types/stock/stock-item.ts';
import { formOf, undo, xCreate, xDelete, xForm, xGet, xSet, xUpdate } from '#records';
import '#trade/returns/return.ts';
import { returnOf } from '#trade/returns/returnable.ts';
import '#trade/sales/sale.ts';
import { drawn } from '../page/drawn.ts';
import { words } from '../page/read.ts';
import { act, answer, offered, said } from '../record-types/by-hand.ts';
import '../records/anew.ts';
import { restart } from '../records/restart.ts';

const sale = (id: string): Sale => xGet('sale', id)!;
const stock = (sku: string): number => xGet('sku', sku)!.qty;
const HEADPHONES = SKUS.find(({ sku }) => sku === 'EL-1042')!.n;
/**
 * Goes through `xCreate`, so the sum is worked out as for a real return. Lines name the goods by
 * `n`, while the stock is read by `sku`.
 */
const back = (q: number, values: Partial<ClientReturn> = {}): ClientReturn =>
  xCreate('retc', {
    date: dateStr(0),
    cp: 'Анна',
    sale: 'РТ-3303',
    wh: 'Москва',
    reason: 'Брак',
    act: 'Вернуть деньги',
    corr: 'УКД через ЭДО',
    lines: [{ n: HEADPHONES, q, p: 1000 }],
    st: 'new',
    ...values,
  });

// Two pieces at 1000 are 2000. 10 % on top makes 2200; the usual 22 % makes 2440.
test.each<[string, Partial<Sale> | undefined, number]>([
  ['VAT comes on top, at the rate of the sale', { vat: '10' }, 2200],
  ['or is in the prices, as there', { vat: '10', incl: true }, 2000],
  ['or there is none', { vat: '0' }, 2000],
  ['without a sale, the usual rate holds', undefined, 2440],
])('what the buyer gets back: %s', (_, terms, sum) => {
  // The terms have to be on the sale before the return is made, as the sum is taken from there.
  // `Object.assign` ignores `undefined`, so the last case leaves the sale as it is.
  Object.assign(sale('РТ-3303'), terms);
  expect(back(2, { sale: terms ? 'РТ-3303' : '' }).sum).toBe(sum);
});

test('accepted goods are in stock again, and their sale says so; taking that back, or deleting it, undoes both', async () => {
  const before = stock('EL-1042');
  const r = back(2);
  // `back` may be absent on a sale that has had no returns, hence the 0.
  const state = () => [stock('EL-1042') - before, sale('РТ-3303').st, sale('РТ-3303').back ?? 0];
  act('retc', r, 'Принять на склад');
  expect([state(), said().at(-1)]).toEqual([[2, 'ret', 2], 'Товар принят в зону брака, поставщику уйдёт претензия']);
  undo();
  expect([state(), r.st]).toEqual([[0, 'ship', 0], 'new']);
  act('retc', r, 'Принять на склад');
  // The effects have to be stored, and deleting has to undo them in a new session too. From here
  // on only the id of `r` is used.
  await restart();
  expect(state()).toEqual([2, 'ret', 2]);
  xDelete('retc', r.id);
  expect(state()).toEqual([0, 'ship', 0]);
});

test('what a warehouse has shipped of the goods of another one comes back there', () => {
  const items = SKUS.length;
  const before = stock('EL-1042');
  sale('РТ-3303').wh = 'Казань';
  act('retc', back(2, { wh: 'Казань' }), 'Принять на склад');
  expect([stock('EL-1042') - before, SKUS.length - items]).toEqual([2, 0]);
  // Nothing was shipped from this warehouse, so the goods get an item of their own there: EL-1042
  // stays at 2 more, and SKUS grows by one.
  act('retc', back(2, { wh: 'Санкт-Петербург' }), 'Принять на склад');
  expect([stock('EL-1042') - before, SKUS.length - items]).toEqual([2, 1]);
});

test('money goes back once the goods are here, unless the buyer gets others for them', () => {
  const refunds = RETC.map((r) => offered('retc', r).includes('Вернуть деньги'));
  expect(refunds).toEqual([false, false, true]);
  act('retc', RETC[2], 'Вернуть деньги');
  expect(words(topModal())).toContain('Чек возврата оформится автоматически.');
  answer();
  expect(RETC[2].st).toBe('refunded');
  // This return is accepted as well, but its buyer gets other goods, so a refund still isn't
  // offered.
  act('retc', RETC[0], 'Принять на склад');
  expect(offered('retc', RETC[0])).not.toContain('Вернуть деньги');
});

test('nobody returns more than the sale has shipped and isn’t on its way back', () => {
  // These 50 count as taken although the return is still new. The form then allows 10 more, so the
  // line had 60.
  const first = back(50);
  const form = formOf(xForm('retc', undefined, { preset: { sale: 'РТ-3303', cp: 'Анна' } })!.root)!;
  // Gives the number of returns that were added: 0 if the form refused, 1 if it was saved. A
  // refused form stays open, which is why the same one can be tried again.
  const tryOut = (q: number) => {
    xSet(form, 'lines', [{ n: HEADPHONES, q, p: 1 }]);
    const rows = RETC.length;
    answer();
    return RETC.length - rows;
  };
  expect(tryOut(11)).toBe(0);
  expect(words(topModal())).toContain(`${HEADPHONES}: вернуть можно не больше 10`);
  expect(tryOut(10)).toBe(1);
  // With 50 + 10 the first line is used up, so the next return starts from the second line, with a
  // quantity of 1.
  const [, next] = sale('РТ-3303').lines;
  expect(returnOf(sale('РТ-3303')).lines, 'the next item').toEqual([{ ...next, q: 1 }]);

  // What was refused may come back after all; then there is too much of it.
  xUpdate('retc', first.id, { st: 'rej' });
  const again = back(50);
  xUpdate('retc', first.id, { st: 'check' });
  // The limit is checked again on acceptance. While `first` was refused there was room for another
  // 50; now 50 + 10 have used up the 60, so this return stays new.
  act('retc', again, 'Принять на склад');
  expect([again.st, said().at(-1)]).toEqual(['new', `${HEADPHONES}: по РТ-3303 возвращать нечего`]);
});

test('choosing the sale fills in its buyer, warehouse and first item', async () => {
  const { root } = xForm('retc')!;
  const form = formOf(root)!;
  const choose = async (id: string) => {
    $('[data-fk=sale] button', root)!.click();
    await drawn();
    $$('.picker [role=option]')
      .find((el) => words(el).includes(id))!
      .click();
  };
  await choose('РТ-3300');
  const { cp, wh, lines } = sale('РТ-3300');
  expect(form.entered).toMatchObject({ cp, wh, lines: [{ n: lines[0].n, q: 1, p: lines[0].p }] });
  // Lines that somebody has entered outlive a change of the sale: the quantity of 3 stays, while
  // the warehouse follows the new choice.
  xSet(form, 'lines', [{ n: HEADPHONES, q: 3, p: 1 }]);
  await choose('РТ-3303');
  expect(form.entered).toMatchObject({ wh: 'Москва', lines: [{ q: 3 }] });
  closeModal(true);
});
