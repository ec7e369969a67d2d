import { isTrader, type OwnCompany, perMonth, TAX } from '#data';

/** What a worker is paid a month on average, in roubles. */
const PAY = 92_000;

/** What a patent costs a year, in roubles. */
const PATENT = 384_000;

/** What a company has to pay, in roubles. */
export interface Estimate {
  /** VAT and the tax of the regime, with its name, for this quarter. */
  vat: number;
  main: number;
  mainL: string;
  // Every month:
  ins: number;
  ndfl: number;
  month: number;
}

/** VAT of a quarter. Only full rates let the VAT of expenses be taken off, which three fifths of them have. */
function vatOf(r: OwnCompany, income: number, expenses: number): number {
  const rate = TAX.ruVat(r);
  const { vat, vatLow } = TAX.ru();
  if (!rate) return 0;
  const takesOff = r.reg === 'osno' || rate === vat || rate === vatLow;
  return takesOff ? Math.max(0, TAX.vatIn(income, rate) - TAX.vatIn(0.6 * expenses, rate)) : TAX.vatIn(income, rate);
}

/** The tax of the regime for a quarter, before contributions are taken off it. */
function mainOf(r: OwnCompany, income: number, expenses: number): [tax: number, label: string] {
  const N = TAX.ru();
  const profit = income - expenses;
  switch (r.reg) {
    case 'osno':
      return isTrader(r)
        ? [TAX.ruNdfl(4 * profit).t / 4, 'НДФЛ предпринимателя']
        : [(Math.max(0, TAX.net(income, TAX.ruVat(r)) - expenses) * N.profit) / 100, `Налог на прибыль ${N.profit}%`];
    case 'usn6':
      return [(income * N.usn6) / 100, `УСН ${N.usn6}% (за вычетом взносов)`];
    case 'usn15':
      return [Math.max((profit * N.usn15) / 100, (income * N.usnMin) / 100), `УСН ${N.usn15}%`];
    case 'psn':
      return [PATENT / 4, 'Патент: платёж за квартал'];
    case 'ausn':
      return [(income * N.ausn) / 100, `АУСН ${N.ausn}%`];
    default:
      return [0, ''];
  }
}

/** What a company has to pay if it goes on as since 1 January. */
export function ruTax(r: OwnCompany): Estimate {
  const [income, expenses] = [3 * perMonth(r.inc), 3 * perMonth(r.exp)];
  const [tax, mainL] = mainOf(r, income, expenses);
  const ins = TAX.ruIns(r.staff * PAY, r.staff, { msp: r.mspLow, ausn: r.reg === 'ausn' });
  const ndfl = TAX.r2((TAX.ruNdfl(12 * PAY).t / 12) * r.staff);
  // Contributions take up to half off the tax on income.
  const main = r.reg === 'usn6' ? Math.max(tax / 2, tax - 3 * ins) : tax;
  return { vat: vatOf(r, income, expenses), main, mainL, ins, ndfl, month: ins + ndfl };
}
