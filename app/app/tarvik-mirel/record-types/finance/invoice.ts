/*
 * Registers invoices and keeps their sum, payments and status consistent with each other. `prep`
 * adds an entered payment to the earlier ones, works out the sum from the lines and derives the
 * status from both; `after` relies on those results when it tells the client of a bill or
 * announces a payment. Between waiting and overdue, `now` decides by the due date. A transfer
 * document locks the client, seller, lines and VAT, because it repeats them.
 */
import { CO, DEALS, deal, INV_ST, INVOICES, type Invoice, isOverdue, isPaid, newBiz, owed, TAX, xLinesNet } from '#data';
import { dateStr, dDiff, EMPTY, fmtD, type Markup, money, named, type Tone, tile, toast } from '#kit';
import { ent, saveFile, xLog } from '#records';
import { tellBilled } from '../client/tell-client.ts';
import { invoicePaper } from '../printing/invoice.ts';
import { isReversed } from '../term.ts';
import { followInvoice } from '../warehouse/due.ts';
import { invoiceOverview } from './invoice-overview.ts';
import { applyPayments, countPayment, invoicePaid, tooLittle } from './invoice-paid.ts';
import { transferOf, xEsf } from './transfer-document.ts';

/**
 * Drafts and annulled invoices have no entry and are shown in the `mute` tone.
 */
const TONE: Partial<Record<Invoice['st'], Tone>> = { paid: 'ok', overdue: 'err', wait: 'warn', part: 'warn' };

const CANCEL_WHY = ['Ошибка в счёте', 'Клиент отказался', 'Выставлен повторно'];

const lead = ({ st }: Invoice, size: number): Markup => tile('receipt', TONE[st] ?? 'mute', size);

/** The transfer document names the parties and the goods, so they stay with it. */
const isNamed = (r: Invoice): boolean => !!transferOf(r);

/** One of the invoice's own was sent for money that came. */
const isIssued = ({ esf }: Invoice): boolean => !!esf;

/** Whether a draft has gone to its client. An invoice that is out already may come back to waiting for money. */
const isSent = (from: string, to: string): boolean => (!from || from === 'draft') && (to === 'wait' || to === 'overdue');

/** What the history of an invoice says once the client has been reminded of it. */
export const REMINDED = 'Отправлено напоминание об оплате на почту и по SMS';

/**
 * Leaves the status and the due date as they are; the history entry is the lasting trace of a
 * reminder.
 */
function remind({ id, cl }: Invoice): void {
  xLog('invoice', id, REMINDED);
  toast(`Напоминание отправлено ${cl}`);
}

ent<Invoice>({
  type: 'invoice',
  one: 'Счёт',
  many: 'Счета',
  acc: 'счёт',
  forms: ['счёт', 'счёта', 'счетов'],
  g: 'm',
  icon: 'receipt',
  route: 'finance',
  tab: 'invoices',

  noDelete: isIssued,
  noDeleteMsg: 'По счёту выставлен УПД: такой счёт не удаляют',

  rows: () => INVOICES,
  newId: 'СЧ-2026-0000',
  title: (r) => `${r.id}, ${r.cl}`,
  // A partly paid invoice shows what is left instead of its sum.
  sub: (r) => `${r.st === 'part' ? `осталось ${money(owed(r))}` : money(r.sum)} · до ${fmtD(r.due)}`,
  lead,
  bizK: 'biz',

  formSub: 'Счёт уйдёт клиенту на почту, после оплаты — УПД через оператора ЭДО',
  fields: [
    { k: 'cl', l: 'Клиент', t: 'ref', ref: 'company', vkey: 'n', create: true, req: true, fixed: isNamed },
    {
      k: 'biz',
      l: 'Компания-продавец',
      t: 'biz',
      noAll: true,
      req: true,
      def: newBiz,
      fixed: isNamed,
      // Choosing another seller replaces the VAT with that seller's, by the same rule that gives a
      // new invoice its default.
      brings: (biz) => ({ vat: TAX.vatOfBiz(biz) }),
    },
    { k: 'date', l: 'Дата счёта', t: 'date', req: true, def: () => dateStr(0) },
    {
      k: 'due',
      l: 'Оплатить до',
      t: 'date',
      req: true,
      def: () => dateStr(10),
      due: true,
      // Paid and annulled invoices have nothing left to wait for. A part payment doesn't end the
      // term.
      doneIf: (r) => r.st === 'cancel' || r.st === 'paid',
    },
    { k: 'lines', l: 'Позиции', t: 'lines', req: true, w: 2, detail: false, fixed: isNamed },
    {
      k: 'vat',
      l: 'НДС',
      t: 'select',
      req: true,
      opts: (r) => TAX.docOpts(r),
      def: (r) => TAX.vatOfBiz(r.biz),
      fixed: isNamed,
    },
    { k: 'st', l: 'Статус', t: 'select', opts: INV_ST, def: 'draft', fixed: isIssued },
    { k: 'deal', l: 'Сделка', t: 'ref', ref: 'deal', adv: true },
    { k: 'sale', l: 'Реализация', t: 'ref', ref: 'sale', ro: true, when: (r) => !!r.sale },
    { k: 'sum', l: 'Сумма с НДС', t: 'money', calc: true, f: true },
    { k: 'paid', l: 'Дата оплаты', t: 'date', ro: true, when: isPaid },
    // The rest of a part payment comes later.
    {
      k: 'payAmt',
      l: 'Оплачено',
      t: 'money',
      editOnly: true,
      req: true,
      min: 0.01,
      when: isPaid,
      // The total can't go below what posted entries already prove: with 30 000 in the books, 20
      // 000 is refused and 30 000 accepted. Without an id nothing is booked, so the amount passes.
      check: (amount, _, { id }) => tooLittle(amount, id),
    },
    { k: 'note', l: 'Комментарий для клиента', t: 'textarea', adv: true },
  ],

  cols: [{ k: 'id', l: 'Счёт', w: 152, r: (r) => named(EMPTY, r.id, fmtD(r.date)) }, 'cl', 'sum', 'due', 'st', { k: 'biz', hide: true }],
  sort: { k: 'id', dir: 'desc' },
  views: [
    { id: 'wait', l: 'Ждут оплаты', f: (r) => r.st === 'wait' },
    { id: 'over', l: 'Просрочены', icon: 'alert', f: isOverdue },
    { id: 'paid', l: 'Оплачены', f: (r) => r.st === 'paid' },
    { id: 'part', l: 'Оплачены частично', f: (r) => r.st === 'part' },
    { id: 'draft', l: 'Черновики', f: (r) => r.st === 'draft' },
  ],

  status: {
    k: 'st',
    next: { draft: ['wait', 'cancel'], wait: ['paid', 'cancel'], overdue: ['paid', 'cancel'], part: ['paid'], cancel: ['draft'] },
    need: {
      paid: {
        title: 'Отметить оплаченным',
        ok: 'Сохранить',
        fields: [
          {
            k: 'payDay',
            l: 'Дата оплаты',
            t: 'date',
            req: true,
            def: () => dateStr(0),
            // Today is accepted. A day for which `dDiff` gives nothing counts as 0 and passes here
            // too.
            check: (day) => ((dDiff(day) ?? 0) > 0 ? 'Этот день ещё не наступил' : undefined),
          },
          {
            k: 'payNow',
            l: 'Сумма оплаты',
            t: 'money',
            req: true,
            min: 0.01,
            // Proposes the rest, not the full sum: after 40 000 of 100 000 it offers 60 000.
            // Entering less is allowed, and the invoice then becomes `part` although `paid` was
            // asked for.
            def: (r) => TAX.r2(owed(r)),
            hint: 'Только этот платёж, без прежних',
          },
        ],
      },
      cancel: {
        title: 'Аннулировать счёт',
        text: 'Клиент получит уведомление, что счёт недействителен.',
        ok: 'Аннулировать',
        fields: [{ k: 'cancelWhy', l: 'Причина', t: 'select', opts: CANCEL_WHY, req: true, def: CANCEL_WHY[0] }],
      },
    },
    // `quiet` holds back the toast alone; `tellBilled` still runs. A move from `wait` to `overdue`
    // doesn't count as sending, so the client isn't told of the same bill twice.
    after(r, to, from, quiet) {
      if (isSent(from, to)) {
        if (!quiet) toast(`Счёт отправлен на почту клиента ${r.cl}`);
        tellBilled(r);
      }
      // Where all was paid before, no money has come: the invoice has become larger.
      if (isPaid(r) && from !== 'paid') invoicePaid(r);
    },
  },
  acts: [
    { l: 'Отправить клиенту', icon: 'send', cls: 'pri', primary: true, to: 'wait' },
    { l: 'Отметить оплаченным', icon: 'check', cls: 'okfill', primary: true, to: 'paid' },
    { l: 'Напомнить клиенту', icon: 'bell', primary: true, when: (r) => owed(r) > 0, run: remind },
    { l: 'Выставить УПД', icon: 'file', primary: true, when: (r) => isPaid(r) && !transferOf(r), run: xEsf },
    { l: 'Скачать счёт', icon: 'download', perm: 'view', run: (r) => saveFile(`Счёт_${r.id}.html`, invoicePaper(r)) },
    { l: 'Аннулировать', icon: 'ban', danger: true, to: 'cancel' },
  ],

  // The order matters. `countPayment` comes first because it turns `payNow` into `payAmt`, also in
  // `changes`, where `applyPayments` looks for it. The sum must be fresh before `applyPayments`
  // compares it with the money: if 100 000 was fully paid and the lines now make 120 000, the
  // status goes back to `part`. With the old sum it would stay `paid`.
  prep(r, _, changes) {
    countPayment(r, changes);
    const net = xLinesNet(r.lines);
    // With `incl` the line prices contain the VAT already, so the total is just rounded; otherwise
    // the VAT is added on top.
    r.sum = r.incl ? TAX.r2(net) : TAX.gross(net, r.vat);
    applyPayments(r, changes);
    // Checked after `applyPayments` has settled the status. An annulled invoice that returns to
    // draft loses its reason.
    if (r.st !== 'cancel') delete r.cancelWhy;
  },
  onUpdate: followInvoice,
  // It bills its sale alone, also when it comes back after another one did.
  adds: ({ st, sale }) => (sale && st !== 'cancel' ? [['sale', sale, { unbilled: -1 }]] : []),
  // Works in both directions: moving the due date later brings an overdue invoice back to `wait`.
  // Other statuses are left alone, so a partly paid one stays `part` even when its term is over.
  now: (r) => (r.st === 'wait' || r.st === 'overdue' ? { st: isOverdue(r) ? 'overdue' : 'wait' } : {}),
  check: ({ date, due }) => (isReversed(date, due) ? { due: 'Срок оплаты раньше даты счёта' } : {}),

  overview: invoiceOverview,
  // The client is found by name, since `cl` holds the name and not an id, while the deal is found
  // by id.
  related: (r) => [
    { t: 'company', l: 'Клиент', rows: CO.filter(({ n }) => n === r.cl) },
    ...(r.deal ? [{ t: 'deal', l: 'Сделка', rows: DEALS.filter(({ id }) => id === r.deal) }] : []),
  ],

  began: 'date',
  ev: 'fin',
  anew: ['date', 'due'],
  copied: ['incl'],
  file: 'счета',
  sample: () => [
    {
      cl: deal('D-1042').co,
      biz: 'retail',
      date: dateStr(0),
      due: dateStr(10),
      lines: [{ n: 'Поставка оборудования', q: 2, p: 1_500_000 }],
      vat: TAX.vatOfBiz('retail'),
      st: 'draft',
    },
  ],
  // The amount is taken as including VAT, so the price is reduced to net here and `prep` adds the
  // tax again. Both steps assume the seller from `newBiz`, which is also the default of the form.
  // Without an amount the lines stay empty for the user to fill in.
  ai: ({ company, amount, date }) => ({
    cl: company,
    lines: amount ? [{ n: 'Услуги по договору', q: 1, p: TAX.net(amount, TAX.vatOfBiz(newBiz())) }] : [],
    due: date,
  }),
});
