/*
 * Defines transfers between two warehouses, which move stock in two steps. Sending stores the
 * goods that leave in goods and sets 'transit'; accepting stores what arrives in came and sets
 * 'done'. adds books the first list as outgoing and the second as incoming, so between the steps
 * the goods count in neither warehouse. prep derives the cost and the waybill, and the states
 * change through the two actions, since no transitions are listed.
 */
import { goodsAt, MOVE_ST, MOVES, type Transfer, trNet, WH } from '#data';
import { dateStr, fmtD, inFull, named, toast } from '#kit';
import { arriving, MOVED, moves } from '#record-types/stock/goods.ts';
import { ent, lic, serial, xGet, xSetStatus } from '#records';
import { linesSub } from '../lines.ts';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    move: Transfer;
  }
}

/**
 * Covers 'transit' and 'done', so warehouses and lines stay fixed after sending and the outgoing
 * moves remain once the transfer is accepted.
 */
const hasLeft = ({ st }: Transfer): boolean => st !== 'new';

const lead = lic<Transfer>(({ st }) => (st === 'done' ? 'ok' : st === 'transit' ? 'acc' : 'warn'), 'repeat');

ent<Transfer>({
  type: 'move',
  one: 'Перемещение',
  many: 'Перемещения',
  acc: 'перемещение',
  forms: ['перемещение', 'перемещения', 'перемещений'],
  g: 'n',
  icon: 'repeat',
  route: 'whdocs',
  tab: 'move',

  rows: () => MOVES,
  newId: 'ПМ-',
  title: (r) => `Перемещение ${r.id}: ${r.from} → ${r.to}`,
  sub: (r) => `${fmtD(r.date, { rel: true })} · ${linesSub(r)}`,
  lead,
  blank: { st: 'new' },

  fields: [
    { k: 'from', l: 'Откуда', t: 'select', opts: WH, def: 'Москва', req: true, fixed: hasLeft },
    { k: 'to', l: 'Куда', t: 'select', opts: WH, def: 'Санкт-Петербург', req: true, fixed: hasLeft },
    { k: 'lines', l: 'Товары', t: 'lines', cat: 'sku', price: 'cost', req: true, w: 2, fixed: hasLeft },
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0) },
    { k: 'drv', l: 'Рейс', max: 40, ph: 'Рейс РС-0882' },
    { k: 'sum', l: 'Себестоимость', t: 'money', calc: true, fmt: inFull },
    { k: 'snt', l: 'ЭТрН', ro: true, when: (r) => !!r.snt },
    { k: 'st', l: 'Статус', t: 'select', opts: MOVE_ST, ro: true },
    { k: 'goods', ...MOVED },
    { k: 'came', ...MOVED },
  ],

  searchPh: 'Номер, склад, рейс или ЭТрН',
  cols: [
    {
      k: 'id',
      l: 'Перемещение',
      w: 280,
      r: (r) => named(lead(r, 28), `${r.from} → ${r.to}`, [r.id, r.drv].filter(Boolean).join(' · ')),
    },
    'date',
    'sum',
    { k: 'snt', l: 'ЭТрН' },
    'st',
  ],
  sort: { k: 'id', dir: 'desc' },

  status: {
    k: 'st',
    hideField: true,
    // Each step moves goods, so only its action leads there.
    next: {},
    // The record's field to is renamed to wh, because the second parameter, the new state, is
    // called to as well.
    after({ snt, to: wh }, to, _, quiet) {
      if (quiet) return;
      if (to === 'transit') toast(`Отправлено: ${snt} оформлена в ГИС ЭПД через оператора ЭДО, товар в пути`);
      if (to === 'done') toast(`Перемещение принято на складе ${wh}, ЭТрН подписана получателем`);
    },
  },
  acts: [
    { l: 'Отправить', icon: 'truck', cls: 'pri', primary: true, when: (r) => !hasLeft(r), run: send },
    {
      l: 'Принять на складе',
      icon: 'warehouse',
      cls: 'pri',
      primary: true,
      when: ({ st }) => st === 'transit',
      run: accept,
    },
  ],

  prep(r) {
    r.sum = trNet(r);
    // A transfer that hasn't left has no waybill. When it leaves it gets one, and later saves keep
    // the number it has.
    r.snt = hasLeft(r) ? r.snt || waybill(r) : '';
  },
  // The message is keyed by the field it belongs to; an empty object means there is nothing to
  // object to.
  check: ({ from, to }) => (from === to ? { to: 'Склад получения совпадает со складом отправки' } : {}),
  // In 'done' both lists count: the minus for goods has to stay beside the plus for came, or the
  // sending warehouse would get its stock back on arrival.
  adds: (r) => [
    ...(hasLeft(r) ? moves(r.goods, -1, `Перемещение ${r.id} на склад ${r.to}`) : []),
    ...(r.st === 'done' ? moves(r.came, 1, `Перемещение ${r.id} со склада ${r.from}`) : []),
  ],

  began: 'date',
  ev: 'ops',
  anew: ['date'],
  file: 'перемещения',
});

/** Each transfer has a waybill of its own, numbered like itself. */
const waybill = ({ id }: Transfer): string => `ЭТрН ${2_031_491 + Number(serial(id)[1])}`;

/** The goods leave the one warehouse, if it has them. */
function send({ id, from, lines }: Transfer): void {
  // Worked out from the lines before anything is saved, so a transfer that is turned down stays
  // 'new'.
  const goods = goodsAt(from, lines);
  // A single item that isn't kept in the sending warehouse stops the whole transfer. An item whose
  // sku isn't found counts as such too, since undefined differs from the warehouse.
  const elsewhere = goods.find(({ sku }) => xGet('sku', sku)?.wh !== from);
  if (elsewhere) toast(`${elsewhere.n}: на складе ${from} этого товара нет`, 'warn');
  else xSetStatus('move', id, 'transit', { extra: { goods } });
}

/** What has left the one warehouse comes into the other. */
export function accept({ id, to, goods = [] }: Transfer): void {
  // came is stored apart from goods, so each side of the transfer keeps its own list for adds. A
  // transfer without goods passes an empty list on.
  xSetStatus('move', id, 'done', { extra: { came: arriving(to, goods), handed: false } });
}
