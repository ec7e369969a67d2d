import {
  APPROVALS,
  type Approval,
  balance,
  INVOICES,
  isException,
  isOverdue,
  owed,
  PO,
  type PurchaseOrder,
  paymentFor,
  TAX,
  TAXCAL,
} from '#data';
import { addDays, daysFromToday, dDiff, groupBy, hashStr, isoDay, money, monthDay, rnd, sum, today0 } from '#kit';
import { CLOUDS, monthEnd, RENT } from '#modules/finance/overview.ts';
import { FUND } from '#modules/hr/payroll-figures.ts';
import { xRows } from '#records';

/** A payment that is to come in or go out. */
export interface Planned {
  text: string;
  sum: number;
  /** It may not come; it waits for a decision; it is a tax. */
  mark?: 'risk' | 'appr' | 'tax';
}

export interface ForecastDay {
  date: Date;
  income: Planned[];
  costs: Planned[];
  got: number;
  paid: number;
  /** The money on the accounts at its end. */
  left: number;
}

/** The money that should never be touched. */
export const RESERVE = 4_500_000_000;

/** On that day from today, half of what is overdue is expected. */
const OVERDUE_COMES = 3;

/** The sums are those of the whole holding, but records that the user may not see stay unnamed. */
function naming(type: 'invoice' | 'approval' | 'po', otherwise: string) {
  const seen = new Set<object>(xRows(type));
  return (r: object, text: string): string => (seen.has(r) ? text : otherwise);
}

/** Invoices by the number of days until they should be paid. */
function invoices(): Map<number | null, Planned[]> {
  const say = naming('invoice', 'Оплата счёта');
  const open = INVOICES.filter((r) => owed(r) > 0).map((r) => {
    const isLate = isOverdue(r);
    const who = `${r.id}, ${r.cl}`;
    return {
      day: isLate ? OVERDUE_COMES : dDiff(r.due),
      text: say(r, isLate ? `Ожидаем просроченный ${who}` : `Оплата счёта ${who}`),
      sum: isLate ? Math.round(owed(r) / 2) : owed(r),
      mark: isLate ? ('risk' as const) : undefined,
    };
  });
  return groupBy(open, ({ day }) => day);
}

/** Salaries have their days below, and no money goes out when somebody buys beyond the credit limit. */
const isPayment = (request: Approval): boolean => !isException(request) && !request.about?.startsWith('payroll');

function requests(): Planned[] {
  const say = naming('approval', 'Запрос на согласовании');
  return APPROVALS.filter(isPayment).map((r) => ({ text: say(r, r.t), sum: r.sum, mark: 'appr' }));
}

const prepayment = ({ total }: PurchaseOrder): number => TAX.r2(total / 2);

/** Whether somebody already asks for the money: for the order itself, or for the same payment to a supplier. */
const isAsked = (order: PurchaseOrder): boolean =>
  APPROVALS.some(
    ({ about, t, sum }) => about === order.id || (sum === prepayment(order) && t.startsWith('Оплата поставщику')),
  );

function prepayments(): Planned[] {
  const say = naming('po', 'Предоплата поставщику');
  return PO.filter((order) => order.st === 'appr' && !isAsked(order) && !paymentFor(order.id)).map((order) => ({
    text: say(order, `Предоплата ${order.id}, ${order.sup}`),
    sum: prepayment(order),
  }));
}

/** What is paid on the same day of each month. */
const MONTHLY: Record<number, Planned | undefined> = {
  1: { text: 'Аренда офисов и складов', sum: RENT },
  3: { text: 'Yandex Cloud и облака', sum: CLOUDS },
  10: { text: 'Зарплата, вторая часть', sum: FUND / 2 },
  25: { text: 'Зарплата, аванс', sum: FUND / 2 },
};

const total = (all: readonly Planned[]): number => TAX.r2(sum(all.map((one) => one.sum)));

/** How the money on the rouble accounts will change, today first. */
export function forecast(days = 14): ForecastDay[] {
  const due = invoices();
  const taxes = groupBy(TAXCAL, (form) => dDiff(form.due));
  let left = balance('RUB');
  return Array.from({ length: days }, (_, i) => {
    const date = addDays(today0(), i);
    // A day keeps its sums as it comes nearer.
    const next = rnd(hashStr(`pc${isoDay(date)}`));
    const usual = (text: string, least: number, more: number): Planned => ({
      text,
      sum: Math.round(least + next() * more),
    });
    const income = [
      ...(due.get(i) ?? []),
      ...(date.getDay() ? [usual('Выплаты Ozon, Wildberries и других маркетплейсов', 36e6, 9e6)] : []),
      usual('Эквайринг и QR по СБП кофеен', 1.9e6, 6e5),
    ];
    const costs = [
      ...(i === 0 ? requests() : []),
      ...(i === 1 ? prepayments() : []),
      ...[MONTHLY[date.getDate()]].filter((one) => !!one),
      ...(taxes.get(i) ?? []).map(({ form, sum }): Planned => ({ text: form, sum, mark: 'tax' })),
      ...(date.getDay() === 2 ? [usual('Логистика: ГСМ и перевозчики', 14e6, 4e6)] : []),
    ];
    const [got, paid] = [total(income), total(costs)];
    left = TAX.r2(left + got - paid);
    return { date, income, costs, got, paid, left };
  });
}

/** The first day on which there is least money. */
export const lowest = (days: readonly ForecastDay[]): ForecastDay =>
  days.reduce((least, day) => (day.left < least.left ? day : least));

monthEnd.now = () => {
  const days = forecast(Math.round(daysFromToday(monthDay(today0(), 1))));
  return {
    value: money(days.at(-1)!.left),
    dl: lowest(days).left < RESERVE ? 'остаток опустится ниже резерва' : 'кассовых разрывов нет',
  };
};
