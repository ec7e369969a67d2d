/*
 * Registers payment orders with ent: their form, list, actions and what happens as they move on.
 * prep gives a new payment its date and its first status, 'appr' if it needs approval and 'sent'
 * if not. A payment in 'sent' is picked up by the delayed execute, which ends it as 'done' or
 * 'rej'. The balance isn't written here directly: adds names the change that a done payment makes
 * to its bank account, while checkFunds holds back the sums still waiting. Once the status turns
 * to 'done', tellPayee informs the supplier.
 */
import { KNP_O, PAY_ST, PAYMENTS, type Payment, VD } from '#data';
import { APP, dateStr, digits, html, inFull, labelOf, type Markup, money, type Tone, tile, toast } from '#kit';
import { type Change, ent, isChanged, kppOk, lacking, saveFile, tell, xNew, xSeqAll, xUpdate } from '#records';
import { paymentPaper } from '../printing/payment.ts';
import { payTo } from './payee.ts';
import { approvalNote, askApproval, isUnasked, needsApproval } from './payment-approval.ts';
import { bikErr, checkFunds, payAccErr } from './payment-checks.ts';

const TONE: Partial<Record<Payment['st'], Tone>> = { done: 'ok', rej: 'err', appr: 'warn' };

/**
 * A status without an entry in TONE, such as 'sent', is shown in 'acc'.
 */
const lead = ({ st }: Payment, size: number): Markup => tile('send', TONE[st] ?? 'acc', size);

/** Organisations alone have a registration-reason code (КПП). */
const hasKpp = ({ bin }: Payment): boolean => digits(bin).length !== 12;

/** The form of a new payment with all that this one holds. */
const repeat = ({ from, to, bin, kpp, iban, bik, sum, knp, purp }: Payment) =>
  xNew('payment', { from, to, bin, kpp, iban, bik, sum, knp, purp });

/** The supplier who has a portal here hears of its money, maybe at the screen where it was sent a moment ago. */
function tellPayee({ st, bin, sum, purp }: Payment, changes: readonly Change[]): void {
  // The test for a changed status keeps a later update of a done payment from announcing the same
  // money twice.
  if (st === 'done' && isChanged(changes, 'st') && bin === VD.bin)
    tell(VD.contact, { ic: 'wallet', sev: 'ok', kind: 'imp', t: `Поступила оплата ${inFull(sum)}`, d: purp, route: 'vendor', tab: 'pay' });
}

/** The bank executes a payment, unless the account hasn't got the money by then. */
function execute(r: Payment): void {
  const { id } = r;
  // Tries the payment as if it were done already, because adds yields a change of the balance in
  // that status alone. The result serves both as the flag for a refusal and as the reason told in
  // the toast.
  const lack = lacking('payment', [id], [{ ...r, st: 'done' }]);
  // Either outcome takes the payment out of 'sent', the status that execute waits for.
  xUpdate('payment', id, { st: lack ? 'rej' : 'done' });
  if (lack) toast(`Банк отклонил платёж ${id}. ${lack}`, 'warn');
  else toast(`Банк исполнил платёж ${id}`);
}

ent<Payment>({
  type: 'payment',
  one: 'Платёж',
  many: 'Платёжные поручения',
  acc: 'платёж',
  forms: ['платёж', 'платежа', 'платежей'],
  g: 'm',
  nw: 'Платёжное поручение',
  began: 'date',
  createLbl: 'Отправить',
  icon: 'send',
  route: 'finance',
  tab: 'banks',
  noImport: true,
  // «Повторить платёж» opens the form: money never leaves by a single click.
  noDup: true,
  // True blocks the deletion, so a payment that waits, is sent or is done stays on the books.
  noDelete: ({ st }) => st !== 'draft' && st !== 'rej',
  noDeleteMsg: 'Удалить можно только черновик или отклонённый платёж',

  rows: () => PAYMENTS,
  newId: () => xSeqAll('ПП-', PAYMENTS),
  title: (r) => `${r.id}, ${r.to}`,
  sub: (r) => `${money(r.sum)} · ${labelOf(KNP_O, r.knp)}`,
  lead,

  formSub: 'Платежи от 1 млн ₽ уходят на согласование по правилам холдинга',
  // What was approved or sent to the bank stays as it was; the purpose, once it was executed.
  fields: [
    { k: 'from', l: 'Со счёта', t: 'ref', ref: 'bank', req: true, fixed: true, def: 'bk1', filter: ({ cur }) => cur === APP.cur },
    { k: 'to', l: 'Получатель', req: true, fixed: true, max: 120, ph: 'ООО «Название»' },
    { k: 'bin', l: 'ИНН получателя', t: 'bin', req: true, fixed: true },
    {
      k: 'kpp',
      l: 'КПП получателя',
      fixed: true,
      max: 9,
      ph: '772201001',
      hint: 'У ИП и физлица КПП нет',
      when: hasKpp,
      // Letters are tested in upper case since prep stores them so: 7722ab001 is judged as
      // 7722AB001.
      check: (kpp) => (kppOk(kpp.toUpperCase()) ? undefined : 'КПП — 9 знаков: 4 цифры, 2 цифры или буквы, 3 цифры, например 772201001'),
    },
    { k: 'iban', l: 'Расчётный счёт получателя', t: 'iban', req: true, fixed: true, check: payAccErr },
    {
      k: 'bik',
      l: 'БИК банка получателя',
      req: true,
      fixed: true,
      max: 9,
      ph: '044525225',
      // An account that begins with a Latin letter, as an IBAN does, needs no БИК; one such as
      // 40702810855000012847 does.
      when: ({ iban }) => !/^[A-Z]/i.test(iban),
      check: bikErr,
    },
    { k: 'sum', l: 'Сумма', t: 'money', req: true, fixed: true, min: 1 },
    {
      k: 'knp',
      l: 'Вид платежа',
      t: 'select',
      opts: KNP_O,
      def: '710',
      fixed: true,
      hint: html`Налоги — одним платежом на ЕНП, КБК <span class="num">182 01 06 12 01 01 0000 510</span>`,
    },
    {
      k: 'purp',
      l: 'Назначение платежа',
      t: 'textarea',
      req: true,
      w: 2,
      max: 420,
      ph: 'Оплата по счёту № … от …',
      fixed: (r) => r.st === 'done',
    },
    { k: 'st', l: 'Статус', t: 'select', opts: PAY_ST, ro: true },
    { k: 'date', l: 'Дата', t: 'date', ro: true },
  ],

  cols: [{ k: 'id', l: 'Номер', w: 144, r: (r) => html`<b>${r.id}</b>` }, { k: 'to', w: 208 }, 'sum', 'st', 'from', 'date'],
  sort: { k: 'id', dir: 'desc' },
  views: [{ id: 'appr', l: 'На согласовании', f: (r) => r.st === 'appr' }],

  acts: [
    { l: 'Повторить платёж', icon: 'repeat', primary: true, perm: 'view', makes: 'payment', run: repeat },
    {
      l: 'Скачать платёжное поручение',
      icon: 'download',
      perm: 'view',
      run: (r) => saveFile(`${r.id}.html`, paymentPaper(r)),
    },
    { l: 'Запросить решение снова', icon: 'clock', primary: true, when: isUnasked, run: (r) => askApproval(r) },
  ],

  prep(r, mode) {
    // Overwrites any date and status that came with the new record, so neither the form nor a
    // repeated payment can choose them. The approval rule is applied to the final values of the
    // form.
    if (mode === 'create') {
      r.date = dateStr(0);
      r.st = needsApproval(r) ? 'appr' : 'sent';
    }
    // The form accepts a БИК typed with spaces, and the digits alone are kept: 044 525 225 becomes
    // 044525225. There may be none when the account is an IBAN.
    if (r.bik) r.bik = digits(r.bik);
    if (r.kpp) r.kpp = r.kpp.trim().toUpperCase();
  },
  // Each entry is a record type, an id and the amounts to add. A done payment of 486 200 gives {
  // bal: -486200 } for its account; in any other status the list is empty and the balance stays.
  adds: ({ st, from, sum }) => (st === 'done' ? [['bank', from, { bal: -sum }]] : []),
  check: checkFunds,
  overview: approvalNote,
  onCreate: (r, { quiet }) => r.st === 'appr' && askApproval(r, quiet),
  onUpdate: tellPayee,
  later: { execute: { ms: 2600, when: (r) => r.st === 'sent', run: execute } },

  ev: 'fin',
  file: 'платежи',
  // Fills the form from a recognised text. A payee with a 12-digit ИНН is a person, so a КПП found
  // nearby is dropped. The purpose runs from «Оплата» or «Предоплата», not inside a longer word,
  // to the end of that line, cut to the 420 characters that the field allows. The sample below has
  // neither word in that form, so its purpose falls back to first.
  ai: ({ first, company, bin, kpp, iban, bik, amount }, text) => ({
    to: payTo(text, company),
    bin,
    kpp: bin?.length === 12 ? '' : kpp,
    iban,
    bik,
    sum: amount,
    purp: (/(?<!\p{L})(?:Предо|О)плата .*/u.exec(text)?.[0] ?? first).slice(0, 420),
  }),
  aiSample:
    'Просим оплатить счёт № 218 от 14 октября 2026 за упаковочные материалы.\n' +
    'ООО «Балтийский маяк», ИНН 7804125370, КПП 780401001, расчётный счёт 40702810855000012847 в ПАО Сбербанк, ' +
    'БИК 044030653, корр. счёт 30101810500000000653. К оплате 486 200 ₽',
});
