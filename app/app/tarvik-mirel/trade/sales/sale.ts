/*
 * Describes a sale to the record system, from draft through shipment to the buyer's signature or a
 * return. Users don't choose its status: the actions post, sign, resend and bill, and stateOf
 * derives the status from the document's state and from what has come back. Shipping fixes most
 * fields, since documents then repeat them. The goods stored with a shipment drive the stock
 * movements, and the sum is recalculated from the lines.
 */
import { EDO_ST, INVOICES, isShipped, isUnsigned, ME, RETC, SALE_ST, SALES, type Sale, TAX, trGross, WH } from '#data';
import { dateStr, fmtD, inFull, money, named } from '#kit';
import { askRestored, unaskDeleted, waitingFor } from '#record-types/approvals/ask.ts';
import { MOVED, moves } from '#record-types/stock/goods.ts';
import { ent, lic, xChanged, xNew } from '#records';
import { trCredit } from '../agreements/credit.ts';
import { linesSub } from '../lines.ts';
import { trPrintDoc } from '../printing.ts';
import { returnOf } from '../returns/returnable.ts';
import { bill, billedMsg, invoiceOf } from './billing.ts';
import { postSale } from './posting.ts';
import { shipped } from './shipment.ts';
import { resend, sign } from './transfer-document.ts';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    sale: Sale;
  }
}

/**
 * Whatever isShipped denies is a draft, so the two conditions can't overlap or leave a gap.
 */
const isDraft = (r: Sale): boolean => !isShipped(r);

/** An exception from the credit limit is for one buyer, from the moment when somebody asks for it. */
const hasException = ({ id, exc }: Sale): boolean | string =>
  (exc || !!waitingFor(id)) && 'Исключение по кредиту касается только этого покупателя';

/**
 * Delivered is still unsigned, so the buyer's signature can be recorded in either state.
 */
const isSent = ({ edo }: Sale): boolean => edo === 'sent' || edo === 'dlv';

const isRejected = ({ edo }: Sale): boolean => edo === 'rej';

/**
 * Rejection is tested first because a rejected document leaves the sale in status ship, which
 * would otherwise hide it behind the ordinary colour.
 */
const lead = lic<Sale>(
  (r) => (isRejected(r) ? 'err' : r.st === 'done' ? 'ok' : r.st === 'ship' ? 'acc' : 'warn'),
  'truck',
);

/** A draft has sent nothing. What has left is open until the buyer signs, and marked when something of it has come back. */
function stateOf({ st, edo, back }: Sale): Partial<Sale> {
  // A sale that becomes a draft again loses its document number, its shipped goods and the link to
  // the sale for the rest. With goods left in place, adds would still have a shipment to take out
  // of stock.
  if (st === 'draft') return { edo: 'none', esf: undefined, goods: undefined, rest: undefined };
  // A return outweighs a signature: with back at 2 a signed sale is ret, and with back empty or 0
  // it is done. Any other state of the document, a rejection included, gives ship.
  return { st: back ? 'ret' : edo === 'sign' ? 'done' : 'ship' };
}

ent<Sale>({
  type: 'sale',
  one: 'Реализация',
  many: 'Реализации',
  acc: 'реализацию',
  forms: ['реализация', 'реализации', 'реализаций'],
  icon: 'truck',
  route: 'trade',
  tab: 'sales',

  // A new sale starts with unbilled at 1. Zero here means that it has been billed, which forbids
  // deleting even a draft.
  noDelete: (r) => isShipped(r) || !r.unbilled,
  noDeleteMsg: 'По реализации выставлены документы: такую реализацию не удаляют',

  rows: () => SALES,
  newId: 'РТ-',
  blank: { st: 'draft', edo: 'none', unbilled: 1 },
  title: (r) => `Реализация ${r.id}, ${r.cp}`,
  sub: (r) => `${fmtD(r.date, { rel: true })} · ${linesSub(r)} · ${money(r.sum)}`,
  lead,
  owner: (r) => r.mgr,

  // What the documents say of a shipment stays so.
  fields: [
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0), fixed: isShipped },
    {
      k: 'cp',
      l: 'Покупатель',
      t: 'ref',
      ref: 'company',
      vkey: 'n',
      create: true,
      req: true,
      // hasException gives a text rather than true, so the lock comes with its reason. A request
      // still waiting locks the buyer as well, or the exception could end up with someone else.
      fixed: (r) => isShipped(r) || hasException(r),
      // A buyer with an agreement brings its id and warehouse. Without one the old agreement is
      // cleared, as it belonged to the previous buyer, while the warehouse stays as it was.
      brings(cp) {
        const { ag } = trCredit(cp);
        return ag ? { agree: ag.id, wh: ag.wh } : { agree: '' };
      },
    },
    { k: 'ord', l: 'Заказ клиента', max: 20, ph: 'ЗК-48210 или B2B-2043', fixed: isShipped },
    { k: 'agree', l: 'Соглашение', t: 'ref', ref: 'agree', filter: ({ side }) => side === 'sale', fixed: isShipped },
    { k: 'wh', l: 'Склад', t: 'select', opts: WH, def: 'Москва', fixed: isShipped },
    {
      k: 'doc',
      l: 'Документ',
      t: 'select',
      opts: ['УПД через ЭДО', 'ТОРГ-12 и счёт-фактура', 'Акт и счёт-фактура'],
      def: 'УПД через ЭДО',
      fixed: isShipped,
    },
    { k: 'lines', l: 'Товары', t: 'lines', cat: 'sku', price: 'net', req: true, w: 2, fixed: isShipped },
    {
      k: 'vat',
      l: 'НДС',
      t: 'select',
      seg: true,
      opts: (r) => TAX.docOpts(r, { short: true }),
      // New sales take the retail rate, the same one that bill and returns fall back on when a
      // sale has none.
      def: () => TAX.vatOfBiz('retail'),
      fixed: isShipped,
    },
    { k: 'sum', l: 'Сумма с НДС', t: 'money', calc: true, f: true, fmt: inFull },
    { k: 'edo', l: 'УПД в ЭДО', t: 'select', opts: EDO_ST, def: 'none', ro: true },
    { k: 'esf', l: 'Номер УПД', ro: true, when: (r) => !!r.esf },
    { k: 'annulled', l: 'Аннулированный УПД', ro: true, when: (r) => !!r.annulled },
    { k: 'why', l: 'Причина отклонения', ro: true, when: isRejected },
    { k: 'mgr', l: 'Менеджер', t: 'user', def: () => ME.name },
    { k: 'st', l: 'Статус', t: 'select', opts: SALE_ST, def: 'draft', ro: true, fixed: billedMsg },
    { k: 'exc', l: 'Исключение по кредиту', t: 'bool', on: 'Согласовано', ro: true, when: (r) => !!r.exc },
    { k: 'inv', l: 'Счёт', t: 'ref', ref: 'invoice', ro: true, when: (r) => !!r.inv },
    { k: 'rest', l: 'Остальное отгрузит', t: 'ref', ref: 'sale', ro: true, when: (r) => !!r.rest },
    { k: 'back', l: 'Вернулось, ед.', t: 'number', ro: true, when: (r) => !!r.back },
    { k: 'goods', ...MOVED },
    {
      k: 'unbilled',
      l: 'Без счёта',
      t: 'number',
      short: (_, { id }) => `По реализации ${id} уже выставлен другой счёт`,
      inner: true,
    },
  ],

  searchPh: 'Покупатель, номер или заказ',
  cols: [
    {
      k: 'id',
      l: 'Реализация',
      w: 272,
      r: (r) => named(lead(r, 30), r.cp, `${r.id} · ${r.ord || 'без заказа'}`),
    },
    'date',
    'wh',
    { k: 'sum', w: 136 },
    'edo',
    'st',
  ],
  sort: { k: 'id', dir: 'desc' },
  views: [
    { id: 'draft', l: 'К отгрузке', f: isDraft },
    { id: 'unsigned', l: 'Документы не подписаны', f: isUnsigned },
    { id: 'rej', l: 'Отклонены', icon: 'alert', f: isRejected },
  ],

  // Goods, documents and returns move it, never a choice alone.
  board: false,
  status: { k: 'st', hideField: true, next: {}, after: (r, to, _, quiet) => to === 'ship' && shipped(r, quiet) },
  acts: [
    { l: 'Провести и отгрузить', icon: 'truck', cls: 'pri', primary: true, when: isDraft, run: postSale },
    { l: 'Покупатель подписал', icon: 'check2', cls: 'okfill', primary: true, when: isSent, run: sign },
    { l: 'Исправить и отправить снова', icon: 'send', cls: 'pri', primary: true, when: isRejected, run: resend },
    { l: 'Печать УПД', icon: 'printer', perm: 'view', run: (r) => trPrintDoc('sale', r) },
    {
      l: 'Выставить счёт',
      icon: 'receipt',
      primary: true,
      makes: 'invoice',
      // The button goes once a valid invoice exists, whether the sale's own or that of its order.
      // Annulling the invoice brings it back, since invoiceOf passes over cancelled ones. bill
      // repeats both checks on the current record.
      when: (r) => isShipped(r) && !invoiceOf(r),
      run: bill,
    },
    {
      l: 'Оформить возврат',
      icon: 'undo',
      primary: true,
      makes: 'retc',
      when: isShipped,
      // The new return begins with one piece of the first item that can still come back, and the
      // user adds the rest.
      run: (r) => xNew('retc', returnOf(r)),
    },
  ],

  // Lines, rate and VAT mode all affect the total, so it is derived here and is never typed in.
  prep(r) {
    r.sum = trGross(r);
  },
  now: stateOf,
  // The sign is negative because a shipment takes goods out, where a return uses 1. Movements come
  // from the stored goods, not from the lines, which say what was sold rather than what was taken
  // from stock.
  adds: ({ id, goods }) => moves(goods, -1, `Отгрузка ${id}`),
  onDelete: unaskDeleted,
  onRestore: askRestored,
  later: {
    deliver: {
      ms: 2500,
      // Only a document that is still sent turns into delivered. One signed or rejected in the
      // meantime keeps its state, and a sale with an annulled document is left out.
      when: ({ edo, annulled }) => edo === 'sent' && !annulled,
      // The field is written directly, so xChanged has to follow to report the change.
      run(r) {
        r.edo = 'dlv';
        xChanged('sale', r.id);
      },
    },
  },

  // The invoice is found by the sale's own inv, so that of an order isn't listed here. Returns are
  // found from their side and include rejected ones.
  related: ({ id, inv }) => [
    { t: 'invoice', l: 'Счёт', rows: INVOICES.filter((r) => r.id === inv) },
    { t: 'retc', l: 'Возвраты', rows: RETC.filter(({ sale }) => sale === id) },
  ],

  began: 'date',
  ev: 'sales',
  // Of an order, a copy would bring nothing that has to be billed.
  anew: ['date', 'ord'],
  copied: ['incl'],
  file: 'реализации',
});
