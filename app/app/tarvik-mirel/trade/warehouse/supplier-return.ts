/*
 * Defines returns to suppliers as a record type, from the draft to the goods leaving stock. A
 * draft can be started from a receipt, which brings its supplier and warehouse. The send action
 * stores the goods taken from the warehouse together with the state 'sent'; after then notifies
 * the supplier, and adds books the stored goods as outgoing. From 'sent' the return can only be
 * moved on to 'done' by the listed transitions.
 */
import { goodsAt, RCPTS, RETSP, RETSP_ST, RETSP_WHY, type SupplierReturn, trNet, WH } from '#data';
import { dateStr, inFull, named, toast } from '#kit';
import { tellSupplier } from '#record-types/procurement/tell-supplier.ts';
import { MOVED, moves } from '#record-types/stock/goods.ts';
import { ent, lic, xGet, xSetStatus } from '#records';
import { linesSub } from '../lines.ts';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    retsp: SupplierReturn;
  }
}

/**
 * True for 'done' as well as 'sent', so the fixed fields and the stock moves stay as they are when
 * the return is completed.
 */
const isSent = ({ st }: SupplierReturn): boolean => st !== 'draft';

const lead = lic<SupplierReturn>(({ st }) => (st === 'done' ? 'ok' : 'warn'), 'undo');

ent<SupplierReturn>({
  type: 'retsp',
  one: 'Возврат поставщику',
  many: 'Возвраты поставщикам',
  acc: 'возврат',
  forms: ['возврат', 'возврата', 'возвратов'],
  g: 'm',
  nw: 'Новый возврат поставщику',
  icon: 'undo',
  route: 'whdocs',
  tab: 'retsp',

  rows: () => RETSP,
  newId: 'ВП-',
  title: (r) => `Возврат ${r.id}, ${r.sup}`,
  sub: (r) => `${r.reason} · ${linesSub(r)}`,
  lead,
  blank: { st: 'draft' },

  fields: [
    {
      k: 'rcpt',
      l: 'Поступление',
      t: 'ref',
      ref: 'rcpt',
      ph: '—',
      fixed: isSent,
      // Supplier and warehouse are copied from the receipt; the goods are not, so the lines have
      // to be entered. An unknown receipt changes nothing.
      brings(id) {
        const receipt = xGet('rcpt', id);
        return receipt ? { sup: receipt.sup, wh: receipt.wh } : {};
      },
    },
    { k: 'sup', l: 'Поставщик', t: 'ref', ref: 'supplier', vkey: 'n', create: true, req: true, fixed: isSent },
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0) },
    { k: 'wh', l: 'Склад', t: 'select', opts: WH, def: 'Москва', fixed: isSent },
    { k: 'reason', l: 'Причина', t: 'select', opts: RETSP_WHY, def: RETSP_WHY[0] },
    { k: 'lines', l: 'Товары', t: 'lines', cat: 'sku', price: 'cost', req: true, w: 2, fixed: isSent },
    { k: 'sum', l: 'Сумма', t: 'money', calc: true, fmt: inFull },
    { k: 'st', l: 'Статус', t: 'select', opts: RETSP_ST, ro: true },
    { k: 'goods', ...MOVED },
  ],

  searchPh: 'Поставщик, номер или причина',
  cols: [
    { k: 'id', l: 'Возврат', w: 240, r: (r) => named(lead(r, 28), r.sup, `${r.id} · ${r.reason}`) },
    'date',
    'sum',
    'st',
  ],

  status: {
    k: 'st',
    hideField: true,
    next: { sent: ['done'] },
    // The supplier is notified even when the change is quiet, which only leaves out the message to
    // the user. Going on to 'done' notifies nobody again.
    after({ id, sup, reason, sum }, to, _, quiet) {
      if (to !== 'sent') return;
      tellSupplier(sup, { ic: 'undo', sev: 'warn', t: `Возврат ${id}: ${reason}`, d: inFull(sum) });
      if (!quiet) toast('Товар списан со склада, поставщик получил уведомление в кабинете');
    },
  },
  acts: [{ l: 'Отправить поставщику', icon: 'send', cls: 'pri', primary: true, when: (r) => !isSent(r), run: send }],

  prep(r) {
    r.sum = trNet(r);
  },
  // A draft takes nothing from stock. From 'sent' on the goods count with a minus, in 'done' too:
  // if 'done' were left out, completing the return would put them back.
  adds: (r) => (isSent(r) ? moves(r.goods, -1, `Возврат поставщику ${r.id}`) : []),

  related: (r) => [{ t: 'rcpt', rows: RCPTS.filter(({ id }) => id === r.rcpt) }],

  began: 'date',
  ev: 'ops',
  anew: ['date'],
  file: 'возвраты-поставщикам',
});

/** The goods leave the warehouse, if it has them. */
function send({ id, wh, lines }: SupplierReturn): void {
  // The goods are saved in the same step as the state because adds reads them as soon as the
  // return is 'sent'.
  xSetStatus('retsp', id, 'sent', { extra: { goods: goodsAt(wh, lines) } });
}
