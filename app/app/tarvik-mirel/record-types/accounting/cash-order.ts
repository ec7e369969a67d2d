/*
 * Registers cash orders, receipts and payouts, and carries their effect to balances and accounts.
 * The kind decides the number series, the sign of the amount and the sides of the entry. On
 * creation `prep` completes the record and `book` posts its entry; later edits of date or amount
 * are passed on to that entry. Balances follow from `adds`, which counts orders that are done, so
 * annulling and restoring need no more than a change of status.
 */
import { CASH_ST, CASHOPS, type CashOrder, cashBal, cashier } from '#data';
import { dateStr, fmtD, html, inFull, rub, toast } from '#kit';
import { type CreateOptions, ent, lic, saveFile, undoToast, xSeqAll, xUpdate } from '#records';
import { xDocHTML } from '../printing/paper.ts';
import './cash-desk.ts';
import { post, repost } from './posting.ts';

/**
 * Anything but 'out' is a receipt, including a record that has no kind yet.
 */
const isIn = ({ kind }: Pick<CashOrder, 'kind'>): boolean => kind !== 'out';

ent<CashOrder>({
  type: 'cashop',
  one: 'Кассовый ордер',
  many: 'Касса',
  forms: ['ордер', 'ордера', 'ордеров'],
  g: 'm',
  nw: 'Кассовый ордер',
  createLbl: 'Провести',
  icon: 'coins',
  route: 'accounting',
  tab: 'cash',
  noImport: true,

  rows: () => CASHOPS,
  // Receipts and payouts are numbered separately, each from the orders of its own series. The
  // prefix depends on the kind, which is why the kind can't be changed after creation.
  newId(r) {
    const series = isIn(r) ? 'ПКО-' : 'РКО-';
    return xSeqAll(
      series,
      CASHOPS.filter(({ id }) => id.startsWith(series)),
    );
  },
  blank: { kind: 'in' },
  title: (r) => `${r.id}, ${r.cp}`,
  sub: (r) => `${isIn(r) ? 'Приход' : 'Расход'} · ${r.basis}`,
  lead: lic(
    (r) => (isIn(r) ? 'ok' : 'warn'),
    (r) => (isIn(r) ? 'arrowd' : 'arrowu'),
  ),

  fields: [
    {
      k: 'kind',
      l: 'Операция',
      t: 'select',
      opts: [
        ['in', 'Приход (ПКО)'],
        ['out', 'Расход (РКО)'],
      ],
      seg: true,
      def: 'in',
      createOnly: true,
    },
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0) },
    { k: 'cp', l: 'От кого или кому', req: true, max: 120 },
    { k: 'sum', l: 'Сумма', t: 'money', req: true, min: 1, sum: false, fmt: inFull },
    { k: 'basis', l: 'Основание', req: true, max: 200, w: 2 },
    { k: 'who', l: 'Кассир', t: 'user', def: cashier },
    { k: 'st', l: 'Статус', t: 'select', opts: CASH_ST, def: 'done', ro: true },
  ],

  cols: [
    { k: 'id', l: 'Ордер', w: 112 },
    'date',
    'cp',
    {
      k: 'sum',
      w: 176,
      r: (r) => html`<b class="num toned ${isIn(r) ? 'ok' : 'err'}">${isIn(r) ? '+' : '−'}${inFull(r.sum)}</b>`,
      // Carries the sign that the cell shows: a payout of 500 counts as −500 and ranks below a
      // receipt of 100.
      sv: (r) => (isIn(r) ? r.sum : -r.sum),
    },
    'basis',
    'who',
    'st',
  ],
  sort: { k: 'id', dir: 'desc' },

  acts: [
    { l: 'Печать ордера', icon: 'file', primary: true, perm: 'view', run: saveOrder },
    { l: 'Аннулировать', icon: 'ban', danger: true, when: (r) => r.st === 'done', run: annul },
  ],

  // Applies to whatever isn't an edit, so a new order starts as done with a date and a cashier,
  // even if those were left empty. An edit must skip this, or annulling would be turned back into
  // done.
  prep(r, mode) {
    if (mode === 'update') return;
    r.st = 'done';
    r.date ||= dateStr(0);
    r.who ||= cashier();
  },
  // States what an order contributes to other records. A receipt of 3 000 brought by a courier
  // adds 3 000 to the cash desk and takes 3 000 off the courier's cash. An annulled order
  // contributes nothing.
  adds({ st, kind, sum, cour }) {
    if (st !== 'done') return [];
    return [
      ['cashdesk', 'main', { bal: isIn({ kind }) ? sum : -sum }],
      ['courier', cour, { cash: -sum }],
    ];
  },
  takes: 'sum',
  onCreate: book,
  onUpdate: (r) => repost(r.entry, { date: r.date, sum: r.sum }),

  ev: 'fin',
  began: 'date',
  anew: ['date'],
  // What the cash desk has limits a copy, too.
  dupForm: true,
  file: 'касса',
});

/** Where the money comes from or goes to: clients by way of couriers, sales, people who account for it, or expenses. */
function otherAccount(r: CashOrder): string {
  // Judged by the wording, in any letter case: a receipt is searched in both the other party and
  // the basis, a payout in the basis alone. "Деньги от курьера" gives 62, "Выдано под отчёт" gives
  // 71.
  if (isIn(r)) return /курьер|налож/i.test(`${r.cp} ${r.basis}`) ? '62' : '90.01';
  return /отч/i.test(r.basis) ? '71' : '26';
}

function book(r: CashOrder, { quiet }: CreateOptions): void {
  const { id, date, basis, sum } = r;
  const other = otherAccount(r);
  // Account 50 is the cash desk: debited by a receipt, credited by a payout. The courier's 3 000
  // is thus debited to 50 and credited to 62.
  const [dt, kt, what] = isIn(r) ? ['50', other, 'Приход в кассу'] : [other, '50', 'Выдача из кассы'];
  // The id is kept for `onUpdate`, which finds the entry by it, and for the message below. Quiet
  // creation skips the message, not the entry.
  r.entry = post({ date, desc: `${what}: ${basis}`, dt, kt, sum, src: 'Касса', biz: 'all' }).id;
  if (!quiet) toast(`Ордер ${id} проведён, проводка ${r.entry} сформирована. В кассе ${inFull(cashBal())}`);
}

function annul({ id }: CashOrder): void {
  // Without a successful update there is nothing to undo, so no message appears. Undoing can
  // simply set 'done', as annulling is offered for orders in that status alone.
  if (!xUpdate('cashop', id, { st: 'void' })) return;
  const back = () => xUpdate('cashop', id, { st: 'done' }) && toast('Ордер снова проведён', 'info');
  undoToast('Ордер аннулирован, остаток кассы пересчитан', back, 'warn');
}

/** Saves a cash order as the paper that the other side gets. */
export function saveOrder(r: CashOrder): void {
  // Pairs of label and value in the order they are printed; the second label follows the direction
  // of the money.
  const facts = [
    ['Дата', fmtD(r.date)],
    [isIn(r) ? 'Принято от' : 'Выдать', r.cp],
    ['Основание', r.basis],
    ['Сумма', rub(r.sum)],
    ['Кассир', r.who],
  ] as const;
  saveFile(`${r.id}.html`, xDocHTML(`${isIn(r) ? 'Приходный' : 'Расходный'} кассовый ордер ${r.id}`, facts));
}
