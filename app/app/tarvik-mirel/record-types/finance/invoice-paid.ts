import { type Invoice, isPaid, JOURNAL, type JournalEntry, TAX } from '#data';
import { dateStr, money, rub, sum, toast, untilNextUser } from '#kit';
import { type Change, isChanged, ofStatus, xEvent } from '#records';
import { transferOf, xEsf } from './transfer-document.ts';

/** Adds a payment that comes in to the ones before it. The history tells of the new total. */
export function countPayment(r: Invoice, changes: Change[]): void {
  const { payDay, payNow, paid, payAmt = 0 } = r;
  delete r.payDay;
  delete r.payNow;
  if (!payNow) return;
  r.paid = payDay;
  r.payAmt = TAX.r2(payAmt + payNow);
  for (const change of changes) {
    if (change.k === 'payDay') Object.assign(change, { k: 'paid', from: paid, to: r.paid });
    if (change.k === 'payNow') Object.assign(change, { k: 'payAmt', from: payAmt || undefined, to: r.payAmt });
  }
}

/** What the books have of the payments for an invoice, the latest first. */
export const entriesFor = (id?: string): JournalEntry[] => JOURNAL.filter(({ inv, st }) => inv && inv === id && st === 'posted');

const bookedFor = (id?: string): number => TAX.r2(sum(entriesFor(id).map((entry) => entry.sum)));

/** How much people say that has come, without what the books have. */
export const marked = ({ id, payAmt = 0 }: Invoice): number => TAX.r2(payAmt - bookedFor(id));

/** Money that people have marked comes into the books: the entry that follows stands for it from now on. */
export function unmark(r: Invoice, sum: number): void {
  r.payAmt = TAX.r2(r.payAmt! - sum);
}

/** The books tell how much has come at least. */
export function tooLittle(amount: number, id?: string): string | undefined {
  const booked = bookedFor(id);
  return amount < booked ? `По проводкам уже поступило ${rub(booked)}` : undefined;
}

/** What the money says that has come for an invoice. One rouble doesn't matter. */
function stateOf({ st, sum, payAmt = 0 }: Invoice): Invoice['st'] {
  if (payAmt > 0) return sum - payAmt > 1 ? 'part' : 'paid';
  return st === 'overdue' ? st : 'wait';
}

/** Drafts and annulled invoices stay so. What has come for them counts once they are sent. */
export function applyPayments(r: Invoice, changes: Change[]): void {
  const from = r.st;
  const isCounted = isChanged(changes, 'payAmt');
  // Who calls it paid, and says no more, means all of it.
  if (isPaid(r) && !isCounted) r.payAmt ||= r.sum;
  if (from !== 'draft' && from !== 'cancel') r.st = stateOf(r);
  if (!r.payAmt) {
    delete r.paid;
    delete r.payAmt;
  } else if (isCounted && !isChanged(changes, 'paid')) r.paid = entriesFor(r.id)[0]?.date ?? r.paid;
  if (isPaid(r)) r.paid ??= dateStr(0);
  const change = changes.find(({ k }) => k === 'st');
  if (change) change.to = r.st;
  else if (r.st !== from) changes.push({ k: 'st', from, to: r.st });
}

/** Tells of a paid invoice and of what is wrong with its sum, and offers the transfer document. */
export function invoicePaid(r: Invoice): void {
  const paid = r.payAmt!;
  const rest = r.sum - paid;
  xEvent({
    ic: 'wallet',
    sev: 'ok',
    route: 'finance',
    ch: 'fin',
    t: `Оплачен счёт ${r.id}`,
    d: `${r.cl}, ${money(paid)}`,
    rec: ['invoice', r.id],
  });
  const say = (...message: Parameters<typeof toast>) => ofStatus('invoice', r, toast(...message));
  if (rest > 1) say(`Оплачено частично: осталось ${rub(rest)}`, 'warn');
  if (rest < -1) say(`Оплачено больше счёта: лишние ${rub(-rest)}`, 'warn');
  const offer = () =>
    r.st === 'paid' && !transferOf(r) && say('Выставить УПД по счёту?', 'info', { label: 'Выставить', fn: () => xEsf(r), ms: 7000 });
  setTimeout(untilNextUser(offer), 700);
}
