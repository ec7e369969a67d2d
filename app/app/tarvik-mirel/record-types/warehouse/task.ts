/*
 * Registers warehouse tasks as a record type: receipts, counts and picks share one life from 'new'
 * to 'done'. When a task is saved, prep settles its lines and progress, with help from withBooks
 * and allDone; onUpdate then tells the person in charge and, for a receipt, lets the purchase
 * order follow. The quantities of a finished task reach the stock through adds, which reads them
 * from the lines. What else follows, such as a delivery for a picked order, comes from finished
 * once a person has set the status.
 */
import { ME, moved, ORDERS, PO, SKUS, type TaskLine, TPRI, type WarehouseTask, WH, WH_STAFF, WT_KIND, WT_ST, WTASKS, wtProg } from '#data';
import { dateStr, inSentence, named, toast } from '#kit';
import { ent, isChanged, lic, tellOther, xGet } from '#records';
import { articleIn } from '../stock/articles.ts';
import { corrections } from '../stock/corrections.ts';
import { withBooks } from './books.ts';
import { finished, followReceipt } from './finish.ts';
import { allDone } from './quantities.ts';
import { taskOverview } from './task-overview.ts';

const KINDS = Object.entries(WT_KIND).map(([id, [label]]) => [id, label] as const);

/**
 * The ids become strings because r.pri is compared with '1' and defaults to '2'.
 */
const PRIORITIES = TPRI.map(([id, label, tone]) => [String(id), label, tone] as const);

const kindOf = ({ kind }: WarehouseTask): string => WT_KIND[kind][0];

const isDone = ({ st }: WarehouseTask): boolean => st === 'done';

/** Whether it has received goods of a purchase order, or has to do so again: then it goes only with that. */
function belongsToOrder({ st, kind, ref }: WarehouseTask): boolean {
  // Picks and counts yield false here, and a reference without a purchase order finds nothing:
  // such tasks can be deleted.
  const order = kind === 'recv' && xGet('po', ref);
  return !!order && (st === 'done' || order.st === 'recv');
}

/**
 * Being done outranks urgency: a finished task with priority '1' gets 'ok', not 'warn'.
 */
const lead = lic<WarehouseTask>(
  ({ st, pri }) => (st === 'done' ? 'ok' : pri === '1' ? 'warn' : 'acc'),
  ({ kind }) => WT_KIND[kind][1],
);

/**
 * Runs for a new task and when an unfinished one changes hands.
 */
function tellPicker(r: WarehouseTask): void {
  const isUrgent = r.pri === '1';
  tellOther(r.who, {
    ic: WT_KIND[r.kind][1],
    sev: isUrgent ? 'warn' : 'info',
    t: isUrgent ? 'Срочное задание' : 'Новое задание',
    d: `${r.id}, ${inSentence(kindOf(r))}: ${r.ref}`,
    route: 'portal',
    rec: ['wtask', r.id],
    st: r.st,
  });
}

// The registration happens on import, and picking.ts and receiving.ts import this module for that
// alone, before they create a 'wtask'.
ent<WarehouseTask>({
  type: 'wtask',
  one: 'Складское задание',
  many: 'Задания склада',
  acc: 'задание',
  forms: ['задание', 'задания', 'заданий'],
  g: 'n',
  nw: 'Новое задание',
  icon: 'box',
  route: 'erp',
  tab: 'wtasks',

  noDelete: belongsToOrder,
  noDeleteMsg: 'Товары по заказу приняты: задание удаляется вместе с заказом поставщику',

  rows: () => WTASKS,
  newId: 'СЗ-',
  title: (r) => `${kindOf(r)}: ${r.ref}`,
  sub: (r) => `${r.id} · склад ${r.wh} · ${r.prog}`,
  lead,
  owner: (r) => r.who,

  fields: [
    { k: 'kind', l: 'Тип', t: 'select', opts: KINDS, req: true, fixed: isDone, def: 'pick' },
    { k: 'wh', l: 'Склад', t: 'select', opts: WH, fixed: isDone, def: 'Москва' },
    { k: 'ref', l: 'Основание', req: true, fixed: isDone, max: 80, ph: 'Заказ, поставка или акт' },
    { k: 'who', l: 'Исполнитель', t: 'select', ref: 'employee', vkey: 'name', opts: WH_STAFF, def: () => WH_STAFF()[0] },
    { k: 'pri', l: 'Приоритет', t: 'select', opts: PRIORITIES, seg: true, def: '2' },
    { k: 'due', l: 'Срок', moment: true, def: 'сегодня, 18:00' },
    { k: 'st', l: 'Статус', t: 'select', opts: WT_ST, ro: true },
    { k: 'prog', l: 'Выполнено', calc: true },
    { k: 'lines', l: 'Позиции', ref: 'sku', items: true, inner: true },
  ],

  searchPh: 'Основание, товар или ячейка',
  cols: [
    { k: 'ref', l: 'Задание', w: 272, r: (r) => named(lead(r, 30), `${kindOf(r)}: ${r.ref}`, r.id) },
    'wh',
    { k: 'who', w: 160 },
    'pri',
    'due',
    'prog',
    'st',
  ],
  sort: { k: 'pri', dir: 'asc' },
  views: [
    { id: 'open', l: 'Открытые', f: (r) => r.st !== 'done' },
    { id: 'mine', l: 'Мои', icon: 'user', f: (r) => r.who === ME.name },
  ],

  status: { k: 'st', after: (r, to, _, quiet) => (to === 'done' ? finished(r, quiet) : undefined) },
  acts: [
    { l: 'Начать', icon: 'play', cls: 'pri', primary: true, when: (r) => r.st === 'new', to: 'work' },
    { l: 'Выполнить всё', icon: 'check2', cls: 'okfill', primary: true, when: (r) => r.st === 'work' || r.st === 'check', to: 'done' },
    {
      l: 'Открыть на ТСД',
      icon: 'scan',
      when: (r) => r.st !== 'done',
      run: (r) => toast(`Задание ${r.id} отправлено на терминал исполнителя`, 'info'),
    },
  ],

  prep(r, mode, changes) {
    if (mode === 'create') r.st = 'new';
    // Nothing of a new task is done, whatever it was copied from, nor of one that has become other work.
    if (mode === 'create' || (isChanged(changes, 'kind') && !isChanged(changes, 'lines'))) {
      const lines = r.lines?.length ? r.lines : firstLines(r);
      const known = r.kind === 'count' && corrections();
      // withBooks has to see the line before f becomes null. A line from firstLines has q 1 and f
      // 0; with 40 in stock it gets 1 + 40 - 1 = 40. With f null already, q would stay 1. In a
      // count, null means not counted yet, while 0 would be a result.
      r.lines = lines.map((line) => ({ ...(known ? withBooks(line, known) : line), f: known ? null : 0, short: undefined }));
    }
    if (isChanged(changes, 'st')) {
      // allDone reads rcpt, so endReceiving sets it in the same update as the status: the goods
      // then count as already here. Reopening drops it, or the next completion would again take in
      // nothing.
      if (isDone(r)) Object.assign(r, { lines: allDone(r), ended: dateStr(0) });
      else delete r.rcpt;
    }
    // Comes last, so that progress is worked out from the lines and status just set.
    r.prog = wtProg(r);
  },
  onCreate: tellPicker,
  onUpdate(r, changes) {
    // Stands before the early return below, which would keep picks and counts from telling their
    // new person.
    if (isChanged(changes, 'who') && !isDone(r)) tellPicker(r);
    if (r.kind !== 'recv' || !isChanged(changes, 'st')) return;
    // A receipt line may carry '—' where its goods had no item yet. adds refers to items by
    // line.sku, so a line that moves something takes what articleIn returns, and keeps its own sku
    // if that is empty.
    if (isDone(r)) for (const line of r.lines) line.sku = (moved(r, line) && articleIn(r.wh, line.n)) || line.sku;
    // Runs on reopening too, since the order may then have to go back to 'transit'.
    followReceipt(r);
  },
  // A task that isn't done adds nothing, so its quantities count only while it stands at 'done'.
  adds: (r) => (r.st === 'done' ? r.lines.map((line) => ['sku', line.sku, { qty: moved(r, line) }, `Складское задание ${r.id}`]) : []),

  overview: taskOverview,
  // The reference is free text: where no id matches it, the list is empty.
  related({ kind, ref }) {
    if (kind === 'recv') return [{ t: 'po', rows: PO.filter(({ id }) => id === ref) }];
    if (kind === 'pick') return [{ t: 'order', rows: ORDERS.filter(({ id }) => id === ref) }];
    return [];
  },

  // What nobody has done is still to be done.
  afterwards: () => ({}),
  copied: ['lines'],
  file: 'задания-склада',
});

/** What a task is about as long as nobody has said it: the first two items of its warehouse. */
const firstLines = ({ wh }: WarehouseTask): TaskLine[] =>
  SKUS.filter((item) => item.wh === wh)
    .slice(0, 2)
    .map((item) => ({
      sku: item.sku,
      n: item.n,
      cell: `A-0${1 + (SKUS.indexOf(item) % 9)}-1`,
      q: 1,
      f: 0,
    }));
