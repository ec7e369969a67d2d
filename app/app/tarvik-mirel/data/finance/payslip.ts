import { TAX } from '../taxes/index.ts';

/** The month that the demo pay slip is for. */
export const PAYSLIP = {
  month: 'Сентябрь 2026',
  date: new Date(2026, 8, 30),
  gross: 1_500_000,
  bonus: 180_000,
  /** When the advance and the rest are paid each month. */
  paid: '10 и 25 числа',
  /** Days worked. */
  days: '22 из 22',
};

/** The pay slip of someone with that monthly salary; without one, that of the demo employee. */
export function paySlip(salary?: number) {
  const { month, date, bonus, days } = PAYSLIP;
  const gross = salary || PAYSLIP.gross;
  return { gross, bonus, month, days, ...TAX.ruPay(gross + bonus, { date }) };
}
