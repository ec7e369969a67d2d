import type { Payment } from '#data';
import { moneyIn } from '#kit';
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

/** A new payment needs an account that holds the money. */
export function checkFunds({ from, sum }: Payment, { id }: FormState): Partial<Record<keyof Payment, string>> {
  const account = id ? null : xGet('bank', from);
  if (!account || sum <= account.bal) return {};
  return { sum: `Недостаточно средств: на счёте ${moneyIn(account.bal, account.cur, { full: true })}` };
}
