import { type Invoice, isPaid, TAX } from '#data';
import { money, rub, toast } from '#kit';
import { type Change, ofStatus, xEvent, xGet, xUpdate } from '#records';
import { xEsf } from './transfer-document.ts';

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

/** Counts what the books say has come for an invoice, or takes it back. */
export function bookPayment(id: string, day: string, amount: number): void {
  const r = xGet('invoice', id);
  if (!r || !amount) return;
  const rest = TAX.r2((r.payAmt ?? 0) + amount);
  if (amount > 0) xUpdate('invoice', id, { st: 'paid', payDay: day, payNow: amount });
  else if (isPaid(r)) xUpdate('invoice', id, rest > 0 ? { payAmt: rest } : { st: 'wait' });
}

/** The sums alone decide whether all is paid. One rouble doesn't matter. */
export function settle(r: Invoice, changes: Change[]): void {
  const from = r.st;
  r.st = r.sum - r.payAmt! > 1 ? 'part' : 'paid';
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
  setTimeout(() => {
    if (r.st === 'paid' && !r.esf) say('Выставить УПД по счёту?', 'info', { label: 'Выставить', fn: () => xEsf(r), ms: 7000 });
  }, 700);
}
