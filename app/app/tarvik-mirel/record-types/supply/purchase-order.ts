/*
 * Registers orders to suppliers as a record type and ties together approval, warehouse, stock and
 * the supplier's own view of them. An order goes from draft through approval, sending and transit
 * to receipt; next decides which step is open, and poReached does what a step entails. The amounts
 * come from the lines in prep, which also freezes the agreed sum once the order is placed. When
 * the order is received, receiveGoods notes in goods what came with it, and adds turns that into
 * stock movements.
 */
import { hasArrived, isPlaced, PO, PO_ST, type PurchaseOrder, poAmounts, poVat, RCPTS, WH, WTASKS, xLinesNet } from '#data';
import { dateStr, fmtD, html, inFull, type Markup, money, nameHTML, note, stepsHTML } from '#kit';
import { ent, isChanged, lic, PER, saveFile, xSeqAll } from '#records';
import { askRestored, unaskDeleted } from '../approvals/ask.ts';
import { xDocHTML } from '../printing/paper.ts';
import { orderBack, orderGone, orderMade } from '../procurement/progress.ts';
import { tellSupplier } from '../procurement/tell-supplier.ts';
import { MOVED, moves } from '../stock/goods.ts';
import { callOff, isSpent, resume } from '../warehouse/call-off.ts';
import { expectChanged } from '../warehouse/receiving.ts';
import { expected, isReceipted, receiveGoods, stillAwaited } from './awaited.ts';
import { approvalNote, askApproval, isUnapproved, isUnasked, poReached } from './purchase-progress.ts';

/**
 * The only step back is from approval to draft. A received order is final.
 */
const PO_NEXT = { draft: ['appr'], appr: ['sent', 'draft'], sent: ['transit'], transit: ['recv'], recv: [] };

/**
 * As long as a large order lacks the finance department's consent, it can only go back to draft.
 * With a total of 4 999 999, an order in 'appr' can be sent at once; with 5 000 000, it needs the
 * approval first.
 */
const next = (r: PurchaseOrder): string[] => (isUnapproved(r) ? ['draft'] : PO_NEXT[r.st]);

/** What is missing of an order that has come in part. */
function awaitedNote(r: PurchaseOrder): Markup | false {
  // Empty unless a part is here and the rest isn't, so an order of which nothing has come yet gets
  // no note. With 10 of 200 here, it names the other 190.
  const rest = stillAwaited(r);
  return !!rest && note('truck', `Пришло не всё. Ждём ещё: ${rest}`, 'warn');
}

ent<PurchaseOrder>({
  type: 'po',
  one: 'Заказ поставщику',
  many: 'Заказы поставщикам',
  acc: 'заказ поставщику',
  forms: ['заказ', 'заказа', 'заказов'],
  g: 'm',
  icon: 'truck',
  route: 'procurement',
  tab: 'po',

  // An order with an accepted receipt can't go, as the receipt refers to it by its id.
  noDelete: (r) => isReceipted(r) || isSpent(r),
  noDeleteMsg: 'По этому заказу принято поступление, или товаров уже нет на складе: удалить его нельзя',

  rows: () => PO,
  newId: () => xSeqAll('ЗП-', PO),
  title: (r) => `${r.id}, ${r.sup}`,
  sub: (r) => `${money(r.total)} · склад ${r.wh}`,
  lead: lic('mute', 'truck'),

  fields: [
    { k: 'sup', l: 'Поставщик', t: 'ref', ref: 'supplier', vkey: 'n', create: true, req: true, fixed: (r) => r.st !== 'draft' },
    { k: 'wh', l: 'Склад приёмки', t: 'select', opts: WH, def: 'Москва', fixed: hasArrived },
    { k: 'eta', l: 'Ожидаемое поступление', t: 'date', def: () => dateStr(21), due: true, doneIf: (r) => r.st === 'recv' },
    { k: 'st', l: 'Статус', t: 'select', opts: PO_ST, def: 'draft' },
    {
      k: 'lines',
      l: 'Позиции',
      t: 'lines',
      cat: 'sku',
      price: 'cost',
      req: true,
      w: 2,
      // What is being approved stands still. As a draft it can be changed, and is approved anew.
      fixed: (r) => r.st === 'appr' || hasArrived(r),
      // Only a placed order has this ceiling; before that, the lines are free. Both sides are
      // without VAT, and an equal amount passes: with 100 000 agreed, 100 000 is fine and 100 001
      // is refused.
      check: (lines, r) =>
        isPlaced(r) && xLinesNet(lines) > r.agreed
          ? `Согласовано ${inFull(r.agreed)} без НДС. Чтобы заказать больше, создайте новый заказ`
          : undefined,
    },
    // The first amount is the one that cards show and boards add up.
    { k: 'total', l: 'К оплате', t: 'money', calc: true, fmt: inFull, hint: 'С НДС, если поставщик — плательщик НДС в России' },
    { k: 'sum', l: 'Сумма без НДС', t: 'money', calc: true, fmt: inFull },
    { k: 'items', l: 'Позиций', t: 'number', calc: true },
    { k: 'note', l: 'Комментарий поставщику', t: 'textarea', adv: true },
    { k: 'goods', ...MOVED },
    { k: 'vconf', l: 'Подтверждён поставщиком', t: 'date', when: (r) => !!r.vconf, form: false, ie: false, col: false, nolog: true },
  ],

  cols: [{ k: 'id', l: 'Номер', w: 120, r: (r) => nameHTML(r.id) }, 'sup', 'wh', 'items', 'sum', 'st', 'eta'],
  sort: { k: 'id', dir: 'desc' },
  views: [
    { id: 'appr', l: 'На согласовании', f: (r) => r.st === 'appr' },
    { id: 'way', l: 'В пути', f: (r) => r.st === 'transit' || r.st === 'sent' },
  ],

  status: { k: 'st', hideField: true, next, after: poReached },
  acts: [
    { l: 'Отправить на согласование', icon: 'send', cls: 'pri', primary: true, to: 'appr' },
    { l: 'Согласовать и отправить', icon: 'check2', cls: 'okfill', primary: true, to: 'sent' },
    { l: 'Запросить решение финансов', icon: 'clock', primary: true, when: isUnasked, run: (r) => void askApproval(r) },
    { l: 'Отметить «В пути»', icon: 'truck', primary: true, to: 'transit' },
    { l: 'Принять на склад', icon: 'package', cls: 'okfill', primary: true, to: 'recv' },
    { l: 'Скачать заказ', icon: 'download', perm: 'view', run: savePaper },
  ],

  prep(r, mode, changes) {
    // Comes first, because the agreed sum below is copied from the amounts as they are now.
    if (r.lines) Object.assign(r, poAmounts(r));
    // Follows the sum until the order is placed and then stands still, which gives the check of
    // the lines a fixed limit. If a placed order is cut from 100 000 to 80 000, it can still be
    // raised to 100 000 again. A new order gets it in whatever status it begins.
    if (mode === 'create' || !isPlaced(r)) r.agreed = r.sum;
    // The supplier has agreed to something else, and is asked again.
    if (r.st === 'sent' && isChanged(changes, 'lines', 'wh', 'eta') && !isChanged(changes, 'vconf')) delete r.vconf;
  },
  // Goods count towards the stock only while the order is 'recv'. What came by warehouse tasks or
  // with a receipt isn't in goods, so it isn't counted here a second time.
  adds: ({ id, st, goods }) => (st === 'recv' ? moves(goods, 1, `Поступление по ${id}`) : []),
  // An order can be entered as already received. Its goods are noted here, since onUpdate does so
  // only when the status changes.
  onCreate(r) {
    orderMade(r);
    if (r.st === 'recv') receiveGoods(r);
  },
  onUpdate(r, changes) {
    // Runs for every edit, so it has to stay above the return below.
    expectChanged(r, changes);
    // Only the change to 'recv' goes further. Without the second condition, a later edit of the
    // comment would work out the goods anew and tell the supplier once more.
    if (r.st !== 'recv' || !isChanged(changes, 'st')) return;
    receiveGoods(r);
    const { id, sup, wh, st } = r;
    tellSupplier(sup, { ic: 'package', sev: 'ok', t: `Заказ ${id} принят`, d: `Склад ${wh}`, tab: 'po', rec: ['po', id], st });
  },
  // Each of the three calls has its counterpart in onRestore, in the same order. A step added to
  // one of them needs its reverse in the other.
  onDelete(r) {
    orderGone(r);
    callOff(r);
    unaskDeleted(r);
  },
  onRestore(r) {
    orderBack(r);
    resume(r);
    askRestored(r);
  },

  // A supplier's way begins when the order reaches it.
  overview: (r) => html`${approvalNote(r)}${stepsHTML('Путь заказа', PER()?.ext ? PO_ST.slice(2) : PO_ST, r.st)}${awaitedNote(r)}`,
  // A new receipt can be added only between placing and arrival, and it starts with what is
  // outstanding: for a line of 200 with 10 already here, it proposes 190.
  related: (r) => [
    { t: 'wtask', rows: WTASKS.filter(({ ref }) => ref === r.id) },
    { t: 'rcpt', rows: RCPTS.filter(({ po }) => po === r.id), add: isPlaced(r) && !hasArrived(r) ? expected(r) : undefined },
  ],

  ev: 'ops',
  anew: ['eta'],
  file: 'закупки',
  vatOf: poVat,
});

/** The order as the supplier gets it. */
function savePaper(r: PurchaseOrder): void {
  const facts = [
    ['Поставщик', r.sup],
    ['Склад', r.wh],
    ['Поступление', fmtD(r.eta)],
  ] as const;
  // The VAT is that of this very order, as it depends on the supplier, so it is passed along with
  // the lines.
  saveFile(`Заказ_${r.id}.html`, xDocHTML(`Заказ поставщику ${r.id}`, facts, r.lines, poVat(r)));
}
