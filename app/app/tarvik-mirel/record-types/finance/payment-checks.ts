import { PAYMENTS, type Payment, TAX } from '#data';
import { rub, sum } from '#kit';
import { type FormState, rsErr, xGet } from '#records';

/** What is wrong with the payee's account: the treasury takes nothing but taxes. */
export function payAccErr(account: string, { knp, bik }: Payment): string {
  if (!/^03\d{18}$/.test(account.replace(/[\s-]/g, ''))) return rsErr(account, bik);
  return knp === '911' ? '' : 'Казначейский счёт (03…) — только для налогов: выберите вид платежа «Налоги: единый налоговый платёж (ЕНП)»';
}

export const bikErr = (bik: string): string | undefined =>
  /^0[14]\d{7}$/.test(bik.replace(/\s/g, ''))
    ? undefined
    : 'БИК — 9 цифр: у банка начинается с 04 (например, 044525225), у казначейства — с 01';

/** A new payment needs an account that holds the money, and hasn't promised it to another one. */
export function checkFunds(r: Payment, { id }: FormState): Partial<Record<keyof Payment, string>> {
  const account = id ? null : xGet('bank', r.from);
  if (!account) return {};
  const waiting = sum(PAYMENTS.filter(({ from, st }) => from === r.from && (st === 'appr' || st === 'sent')).map((p) => p.sum));
  // An empty or unreadable amount is told of as in any field.
  if (!(r.sum > account.bal - waiting)) return {};
  const free = rub(Math.max(0, TAX.r2(account.bal - waiting)));
  return { sum: `Недостаточно средств: на счёте ${waiting ? `свободно ${free}, остальное ждёт других платежей` : free}` };
}
