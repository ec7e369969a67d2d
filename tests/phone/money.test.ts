/*
 * Orders goods from suppliers on the phone and checks the amounts, the stored order and whether
 * approval is asked for. The sheet is opened from the erp screen for one item, its quantity is
 * changed by button or by hand, and the amounts are read back as they change. New orders and
 * approvals are expected at the front of their lists, which is why index 0 is compared. The last
 * test checks that a screen already open follows a request created elsewhere.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { APPROVALS, PARTY, PO, SKUS, TAX } from '#data';
import { $, $$, inFull, putText, topModal } from '#kit';
import { mgo } from '#phone/shell/navigation.ts';
import { xCreate, xUpdate } from '#records';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { said } from '../record-types/by-hand.ts';
import '../records/anew.ts';

beforeEach(() => start('dashboard', { device: 'mobile' }));

/**
 * Non-breaking spaces count as \s, so formatted sums can be compared with the text of the page.
 */
const plain = (text: string) => text.replace(/\s/g, ' ');
const click = (selector: string) => $(selector)!.click();
const quantity = () => $<HTMLInputElement>('#mQty')!;
const enter = (value: string) => putText(quantity(), value);
const amounts = () => $$('#mAmounts .num').map(words);

/** Opens the order sheet of an item. */
const order = (sku: string) => {
  mgo('erp');
  click(`[data-a=mOrderSup][data-v="${sku}"]`);
};

test.each([
  ['from Russia', PARTY.coffee, TAX.docVat(), 'с НДС 22%', undefined],
  ['from Kazakhstan', PARTY.toys, undefined, 'без НДС', 'в ФНС, с заявлением о ввозе товаров из ЕАЭС'],
  ['from China', PARTY.gadgets, undefined, 'без НДС', 'на таможне'],
])('goods %s are ordered for what the desktop reckons', async (_, sup, vat, label, where) => {
  const item = SKUS.find(({ sku }) => sku === 'CF-5001')!;
  // The proposed quantity is twice the minimum less the stock: 2 × 100 - 4 = 196. Four presses
  // make it 200, so the net sum is 124 000, and with 22% VAT 151 280.
  xUpdate('sku', item.sku, { sup, qty: 4, min: 100, cost: 620 });
  order(item.sku);
  expect(quantity().value).toBe('196');
  for (let i = 0; i < 4; i++) click('[data-a=mQty][data-d="1"]');
  const net = 200 * 620;
  expect(amounts()).toEqual([net, TAX.gross(net, vat)].map((sum) => plain(inFull(sum))));
  expect(text('#mAmounts')).toContain(`К оплате, ${label}`);
  // The hint names a place for the tax only after a dash. Without one there is no second part,
  // hence undefined for Russia.
  expect(text('.modal .muted')?.split(' — ')[1]).toBe(where);
  click('[data-a=mOrderSupOk]');
  await drawn();
  const line = { n: item.n, sku: item.sku, q: 200, p: 620 };
  expect(PO[0]).toMatchObject({ sup, wh: item.wh, st: 'appr', total: TAX.gross(net, vat), lines: [line] });
  // An order of this size is placed without asking the finance department.
  expect(APPROVALS.some(({ about }) => about === PO[0].id)).toBe(false);
});

test('an order needs a quantity, and a large one the finance department as well', () => {
  order('EL-1042');
  enter('0');
  // The button stops at 1, even when it is pressed from a typed 0.
  click('[data-a=mQty][data-d="-1"]');
  expect(quantity().value).toBe('1');
  const orders = PO.length;
  // An empty field reckons as zero and can't be sent: no order is added, and the field is marked
  // as invalid.
  enter('');
  expect(amounts()).toEqual(['0 ₽', '0 ₽']);
  click('[data-a=mOrderSupOk]');
  expect([PO.length, quantity().ariaInvalid]).toEqual([orders, 'true']);
  // This brings the order above 5 million, so it is stored and a request with the same sum points
  // to it.
  enter('1000');
  click('[data-a=mOrderSupOk]');
  expect(topModal()).toBeUndefined();
  expect(PO[0].total).toBeGreaterThan(5_000_000);
  expect(APPROVALS[0]).toMatchObject({ about: PO[0].id, sum: PO[0].total });
  expect(said()).toEqual([
    expect.stringMatching(`^${PO[0].id} на .* отправлен на согласование$`),
    'Заказ больше 5 млн ₽: запрос ушёл на согласование в финансы',
  ]);
});

test('the money on the phone follows what happens on the desktop', async () => {
  mgo('finance');
  const waiting = () => $$('.m-body [data-v=approvals] small').map(words)[0];
  expect(waiting()).toBe(`${APPROVALS.length} ждут решения`);
  xCreate('approval', { t: 'Вывеска', type: 'Расход', sum: 90_000, biz: 'cafe', why: 'Старая выцвела' });
  await drawn();
  // The length is read anew, so the text has to match the list as it is after the new request.
  expect(waiting()).toBe(`${APPROVALS.length} ждут решения`);
});
