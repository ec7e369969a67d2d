/*
 * Describes a client's return to the record system: its fields, its statuses and what it does to
 * the stock and to its sale. A return starts as new and may be put under check or rejected by
 * hand. Acceptance and refund go through the functions at the end instead. accept stores the goods
 * that came in along with the status, and from these adds derives the stock movements and the
 * quantity that the sale counts as returned.
 */
import {
  type ClientReturn,
  goodsAt,
  isBack,
  isShipped,
  isToCheck,
  RETC,
  RETC_ST,
  type Sale,
  type StockGoods,
  TAX,
  trGross,
  trQty,
  WH,
} from '#data';
import { confirmBox, dateStr, inFull, money, named, toast } from '#kit';
import { arriving, MOVED, moves } from '#record-types/stock/goods.ts';
import { type Addition, ent, lic, xGet, xSetStatus } from '#records';
import { linesSub } from '../lines.ts';
import { excess, returnOf } from './returnable.ts';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    retc: ClientReturn;
  }
}

/**
 * This text is the option, its default, the button's label and the value that the button's
 * condition compares. Records store it, so after a change of wording the older ones would no
 * longer match.
 */
const REFUND = 'Вернуть деньги';

/**
 * A retail return may have no sale, so callers have to cope with null.
 */
const saleOf = ({ sale }: ClientReturn): Sale | null => xGet('sale', sale);

/** The goods go back at the rate of their sale, and at its prices, which may include VAT. */
const retcVat = (r: ClientReturn): string => saleOf(r)?.vat || TAX.vatOfBiz('retail');
/**
 * Without a sale the prices are taken as net of VAT.
 */
const isIncl = (r: ClientReturn): boolean => !!saleOf(r)?.incl;

const isRefunded = ({ st }: ClientReturn): boolean => st === 'refunded';

const lead = lic<ClientReturn>(({ st }) => (st === 'refunded' ? 'ok' : st === 'rej' ? 'err' : 'warn'), 'undo');

ent<ClientReturn>({
  type: 'retc',
  one: 'Возврат от клиента',
  many: 'Возвраты от клиентов',
  acc: 'возврат',
  forms: ['возврат', 'возврата', 'возвратов'],
  g: 'm',
  nw: 'Новый возврат',
  icon: 'undo',
  route: 'trade',
  tab: 'returns',

  noDelete: isRefunded,
  noDeleteMsg: 'Деньги возвращены покупателю: такой возврат не удаляют',

  rows: () => RETC,
  newId: 'ВК-',
  title: (r) => `Возврат ${r.id}, ${r.cp}`,
  sub: (r) => `${r.reason} · ${linesSub(r)} · ${money(r.sum)}`,
  lead,
  // The return belongs to the manager of its sale, and to nobody when there is no sale.
  owner: (r) => saleOf(r)?.mgr,

  fields: [
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0) },
    {
      k: 'sale',
      l: 'Реализация',
      t: 'ref',
      ref: 'sale',
      ph: 'Без документа (розница)',
      filter: isShipped,
      fixed: isBack,
      // Choosing a sale fills in its buyer and warehouse. Its first item comes along only while no
      // line names a product, so that lines already entered aren't overwritten.
      brings(id, { lines }) {
        const sale = xGet('sale', id);
        if (!sale) return {};
        const { cp, wh, lines: first } = returnOf(sale);
        return { cp, wh, ...(!lines.some(({ n }) => n) && { lines: first }) };
      },
    },
    { k: 'cp', l: 'Покупатель', ref: 'company', vkey: 'n', req: true, max: 80, fixed: isBack },
    { k: 'wh', l: 'Склад', t: 'select', opts: WH, def: 'Москва', fixed: isBack },
    {
      k: 'reason',
      l: 'Причина',
      t: 'select',
      opts: ['Брак', 'Не подошёл', 'Пересорт', 'Повреждён при доставке', 'Недовложение'],
      def: 'Брак',
    },
    {
      k: 'corr',
      l: 'Документ',
      t: 'select',
      opts: ['УКД через ЭДО', 'Чек возврата', 'Возвратный УПД от покупателя'],
      def: 'УКД через ЭДО',
      fixed: isRefunded,
    },
    {
      k: 'lines',
      l: 'Товары',
      t: 'lines',
      cat: 'sku',
      price: 'net',
      req: true,
      w: 2,
      fixed: isBack,
      // The id lets excess leave this return out of the others. Otherwise a saved return of 3 out
      // of 5 would count twice, and fail on its next edit.
      check: (lines, { sale }, { id }) => excess({ id, sale, lines }),
    },
    {
      k: 'act',
      l: 'Решение',
      t: 'select',
      seg: true,
      w: 2,
      opts: [REFUND, 'Заменить товар', 'Ремонт по гарантии'],
      def: REFUND,
      fixed: isRefunded,
    },
    { k: 'sum', l: 'Сумма', t: 'money', calc: true, f: true, fmt: inFull },
    { k: 'st', l: 'Статус', t: 'select', opts: RETC_ST, def: 'new', ro: true },
    { k: 'goods', ...MOVED },
  ],

  searchPh: 'Покупатель, номер или причина',
  cols: [
    {
      k: 'id',
      l: 'Возврат',
      w: 272,
      r: (r) => named(lead(r, 30), r.cp, `${r.id} · ${r.reason}`),
    },
    'date',
    'act',
    'sum',
    'st',
  ],
  sort: { k: 'id', dir: 'desc' },

  status: {
    k: 'st',
    hideField: true,
    // Goods and money move by the actions alone.
    next: { new: ['check', 'rej'], check: ['rej'] },
    // A quiet change shows no messages. For a defect the message differs, as those goods don't go
    // back on sale.
    after(r, to, _, quiet) {
      if (quiet) return;
      if (to === 'accepted')
        toast(
          r.reason === 'Брак'
            ? 'Товар принят в зону брака, поставщику уйдёт претензия'
            : 'Товар принят на склад и снова доступен к продаже',
        );
      if (to === 'refunded') toast(`Возврат проведён, оформлен документ: ${r.corr}`);
    },
  },
  acts: [
    { l: 'Принять на склад', icon: 'package', cls: 'pri', primary: true, when: isToCheck, run: accept },
    {
      l: REFUND,
      icon: 'coins',
      cls: 'pri',
      primary: true,
      // Money goes back only after the goods are in and only if that was the decision. A
      // replacement or repair gets no refund button.
      when: (r) => r.st === 'accepted' && r.act === REFUND,
      run: refund,
    },
  ],

  // The sum is worked out from the lines with the rate and VAT mode of the sale, so it follows any
  // change of these.
  prep(r) {
    r.sum = trGross({ lines: r.lines, vat: retcVat(r), incl: isIncl(r) });
  },
  // Until the goods are back, the return adds nothing. After that it brings them into stock and
  // raises back on its sale: a return of 3 pieces adds 3, and any back above zero gives the sale
  // the status ret.
  adds(r): readonly Addition[] {
    if (!isBack(r)) return [];
    return [...moves(r.goods, 1, `Возврат ${r.id}`), ['sale', r.sale, { back: trQty(r) }, `Возврат ${r.id}`]];
  },

  began: 'date',
  ev: 'ops',
  anew: ['date'],
  file: 'возвраты',
  vatOf: retcVat,
  inclVat: isIncl,
});

/** What a return brings into its warehouse. That may have shipped what another one keeps, which then has it back. */
export const returnedGoods = (r: ClientReturn): StockGoods[] =>
  (saleOf(r)?.wh === r.wh ? goodsAt : arriving)(r.wh, r.lines);

/** Takes the goods in. Another return of the sale may have brought them by now. */
function accept(r: ClientReturn): void {
  // The form has checked this too, but other returns may have changed since. If 5 were shipped and
  // another return took 3, one for 3 more is refused, as only 2 are left.
  const wrong = excess(r);
  if (wrong) toast(wrong, 'warn');
  else xSetStatus('retc', r.id, 'accepted', { extra: { goods: returnedGoods(r) } });
}

function refund({ id, sum, cp, corr }: ClientReturn): void {
  confirmBox({
    title: `Вернуть ${inFull(sum)}?`,
    text: `${cp}. Деньги уйдут тем же способом, которым платил покупатель. ${corr} оформится автоматически.`,
    ok: REFUND,
    // The status changes only once the user confirms.
    onOk: () => xSetStatus('retc', id, 'refunded'),
  });
}
