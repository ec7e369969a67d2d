import {
  APPROVALS,
  type Approval,
  costOf,
  type GoodsReceipt,
  hasArrived,
  isPlaced,
  PARTY,
  type Payment,
  PO,
  type PurchaseOrder,
  paymentFor,
  RCPTS,
  trQty,
  VD,
  WH_STAFF,
} from '#data';
import { addDays, dateStr, digits, dStore, fmx, isoDay, money, parseRu, spokenDay, today0 } from '#kit';
import { post } from '#record-types/accounting/posting.ts';
import { decide } from '#record-types/approvals/decide.ts';
import { expected, receiptGoods } from '#record-types/supply/awaited.ts';
import { mkBin, mkIban, xUpdate } from '#records';
import { confirmOrder } from '#roles/supplier/confirm-order.ts';
import { addPackage } from '#trade/exchange/packages.ts';
import type { Made } from '../process.ts';
import { Hindrance, madeSince, make, moveOn, need } from './records.ts';

// What the steps of a purchase do, until its goods are in the warehouse and the books. People may have gone a part of that way
// themselves: what they have done isn't done again.

/** The earphones that run out, and how many of them are needed. */
const GOODS = { sku: 'EL-1042', q: 140 };

/** So many days after an order its goods should be there. */
const TERM = 14;

/** The supplier's account in Moscow. */
const ACCOUNT = { bin: mkBin(301), iban: mkIban(301), bik: '044525225' };

export const suggest = (): string => `Предложено: ${GOODS.q} шт. наушников TWS Pro`;

function newOrder(): PurchaseOrder {
  const { sku, n, sup, ...item } = need('sku', GOODS.sku);
  const lines = [{ n, q: GOODS.q, p: costOf(item), sku }];
  return make('po', { sup, eta: dateStr(TERM), st: 'appr', lines, note: 'Сквозной процесс' });
}

export function orderGoods(made: Made, began: number): string {
  const those = PO.filter(({ lines }) => lines.some(({ sku }) => sku === GOODS.sku));
  const { id, sum } = madeSince(began, 'po', those) ?? newOrder();
  made.po = id;
  return `Заказ ${id} на ${money(sum)}`;
}

/** The request to decide on a payment. A large one has asked by itself. */
const requestFor = ({ id: pay, purp: t, sum }: Payment): Approval =>
  APPROVALS.find((request) => request.pay === pay) ??
  make('approval', {
    t,
    sum,
    biz: 'retail',
    due: 'сегодня',
    who: VD.buyer,
    why: 'Сквозной процесс: закупка по обеспечению',
    pay,
  });

/** The payment of half an order, which the finance director has approved and the bank has made at the latest now. */
function prepaid({ id, sup, total }: PurchaseOrder): Payment {
  const half = { sum: Math.round(total / 2), purp: `Предоплата 50% ${id}` };
  const payment = paymentFor(id) ?? make('payment', { ...ACCOUNT, to: sup, ...half });
  if (payment.st === 'done') return payment;
  decide(requestFor(payment), true);
  if (!xUpdate('payment', payment.id, { st: 'done' })) throw new Hindrance(`Банк не исполнил платёж ${payment.id}`);
  return payment;
}

export const prepay = ({ po }: Made): string => `Согласовано и оплачено: ${money(prepaid(need('po', po)).sum)}`;

/** The supplier gets the order, and confirms it. */
export function sendOrder({ po }: Made): string {
  const order = need('po', po);
  if (!isPlaced(order)) moveOn('po', order.id, 'sent');
  const eta = parseRu(order.eta) ?? addDays(today0(), TERM);
  if (!order.vconf) confirmOrder(order, dStore(eta));
  return `Поставщик подтвердил отгрузку ${spokenDay(eta)}`;
}

/** The customs declaration for the goods of an order: "ДТ 10005020/290126/0462210". */
function declaration({ id }: PurchaseOrder): string {
  const date = isoDay(today0()).slice(2).split('-').reverse().join('');
  return `ДТ 10005020/${date}/046${digits(id)}`;
}

function newReceipt(order: PurchaseOrder): GoodsReceipt {
  const goods = expected(order);
  const all = fmx(trQty(goods), 2);
  return make('rcpt', { ...goods, gtd: declaration(order), mk: `Проверено ${all} из ${all}`, who: WH_STAFF()[0] });
}

/** Takes the goods of an order into the warehouse. There is no receipt where they have come in another way. */
function received(order: PurchaseOrder): GoodsReceipt | undefined {
  const known = RCPTS.find(({ po }) => po === order.id);
  if (hasArrived(order)) return known;
  const receipt = known ?? newReceipt(order);
  if (receipt.vsd === 'Ожидает гашения') xUpdate('rcpt', receipt.id, { vsd: 'Погашен' });
  moveOn('rcpt', receipt.id, 'done', { goods: receiptGoods(receipt) });
  return receipt;
}

export function receive(made: Made): string {
  const order = need('po', made.po);
  const receipt = received(order);
  made.rcpt = receipt?.id;
  return `Принято ${fmx(trQty(receipt ?? order), 2)} шт., остаток обновлён`;
}

export function bookGoods({ po, rcpt }: Made): string {
  const { id, sup, sum } = rcpt ? need('rcpt', rcpt) : need('po', po);
  const biz = sup === PARTY.coffee ? 'cafe' : 'retail';
  post({ date: dateStr(0), desc: `Поступление товаров ${id}, ${sup}`, dt: '41', kt: '60', sum, src: 'Склад', biz });
  addPackage({ out: 1, in: 0, dur: 0.9, err: false });
  return 'Документы сверены, поступление в 1С';
}
