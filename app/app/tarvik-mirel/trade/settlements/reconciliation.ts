import { BIZ_BY, INVOICES, type Invoice, isPaid, type LineItem, sellerOf, TAX } from '#data';
import { A, count, dateStr, fmtD, parseRu, rub, sum, toast, today0 } from '#kit';
import { xDocHTML } from '#record-types/printing/paper.ts';
import { guard, guardChange, requisitesLine, saveFile, xAudit } from '#records';
import { trSettle } from './settle.ts';

/** Whether a day lies before this year. */
const isEarlier = (day: string | undefined): boolean =>
  (parseRu(day)?.getFullYear() ?? Infinity) < today0().getFullYear();

const total = (amounts: readonly number[]): number => TAX.r2(sum(amounts));

const paidFor = ({ payAmt = 0 }: Invoice): number => payAmt;

/** The invoices that a client has got. */
const billed = (cp: string): Invoice[] =>
  INVOICES.filter(({ cl, st }) => cl === cp && st !== 'draft' && st !== 'cancel');

/**
 * What a client has been billed and has paid this year. What was open before is the balance with which the year begins.
 * Of an invoice paid in parts only the last day is known, and counts for all of them.
 */
export function reconcile(cp: string) {
  const all = billed(cp);
  const isOver = (r: Invoice) => isEarlier(r.date) && isEarlier(r.paid);
  const before = all
    .filter(({ date }) => isEarlier(date))
    .map((r) => ({ r, left: isOver(r) ? TAX.r2(r.sum - paidFor(r)) : r.sum }))
    .filter(({ left }) => left !== 0);
  const invoices = all.filter(({ date }) => !isEarlier(date));
  const opening = total(before.map(({ left }) => left));
  const debit = total(invoices.map((r) => r.sum));
  const credit = total(all.filter((r) => !isOver(r)).map(paidFor));
  return {
    lines: [
      ...before.map(({ r, left }) => lineOf(r, left, ', остаток на 1 января')),
      ...invoices.map((r) => lineOf(r, r.sum)),
    ],
    opening,
    debit,
    credit,
    balance: TAX.r2(opening + debit - credit),
  };
}

function lineOf(r: Invoice, p: number, what = ''): LineItem {
  const paid = r.st === 'part' ? ` (оплачено ${rub(paidFor(r))})` : isPaid(r) ? ' (оплачен)' : '';
  return { n: `Счёт ${r.id} от ${fmtD(r.date)}${what}${paid}`, q: 1, p };
}

/** Notes who has made an act. */
const made = (cp: string): void => xAudit('Сформировал акт сверки', cp);

A.trRecon = async ({ dataset: { cp = '' } }) => {
  if (!guard('invoice', 'view')) return;
  const { lines, opening, debit, credit, balance } = reconcile(cp);
  const businesses = [...new Set(billed(cp).map(({ biz }) => biz))];
  const facts = [
    ['Период', `с 1 января по ${fmtD(dateStr(0))}`],
    ['Организация', [...new Set(businesses.map(sellerOf))].map(requisitesLine).join('; ')],
    ['Контрагент', cp],
    ['Сальдо на 1 января', rub(opening)],
    ['Дебет (отгружено)', rub(debit)],
    ['Кредит (оплачено)', rub(credit)],
    [`Сальдо в пользу ${businesses.map((biz) => BIZ_BY[biz]?.name).join(', ')}`, rub(balance)],
  ] as const;
  const name = `Акт_сверки_${cp.replace(/[^\dA-Za-zА-Яа-яЁё]+/g, '_')}.html`;
  if (await saveFile(name, xDocHTML(`Акт сверки взаиморасчётов с ${cp}`, facts, lines))) made(cp);
};

A.trReconAll = () => {
  if (!guardChange('trade')) return;
  const clients = trSettle();
  for (const { cp } of clients) made(cp);
  // In January there is no whole month yet, but a period all the same.
  const months = count(today0().getMonth() || 1, 'месяц', 'месяца', 'месяцев');
  const parties = count(clients.length, 'контрагенту', 'контрагентам', 'контрагентам');
  if (clients.length) toast(`Акты сверки за ${months} отправлены ${parties} через ЭДО`);
  else toast('Сверять не с кем: счетов ещё нет', 'info');
};
