import { fmtD, RUBS } from '#kit';
import { ru } from '../taxes/norms/in-force.ts';
import type { OwnCompany } from './companies.ts';
import { monthsOver } from './months.ts';

/** What comes to in a month of a sum since 1 January. */
export const perMonth = (sinceJanuary: number): number => sinceJanuary / monthsOver();

/** What a company will have earned by the end of the year if it goes on like this. */
export const ruFc = ({ inc }: OwnCompany): number => perMonth(inc) * 12;

/** Whether a company has to take digital roubles: "выручка больше 120 млн ₽ — приём цифрового рубля обязателен." */
export function ruDrNote(company: OwnCompany): string {
  const { dr, drNext } = ru();
  const income = ruFc(company);
  if (dr && income > dr) return `выручка больше ${RUBS(dr)} — приём цифрового рубля обязателен.`;
  const [from, limit] = drNext ?? ['', dr ?? 0];
  if (from && income > limit)
    return `с ${fmtD(from)} приём станет обязательным: выручка больше ${RUBS(limit)}. Приём уже подключён.`;
  return `выручка ниже ${RUBS(limit)}, цифровой рубль пока не обязателен, но подключён.`;
}
