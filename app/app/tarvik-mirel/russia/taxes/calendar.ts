import { isTrader, type OwnCompany, ruOrgN, workingCompanies } from '#data';
import { on } from '#data/taxes/calendar/deadlines.ts';
import { addDays, parseRu, today0 } from '#kit';
import { xRows } from '#records';
import { isEmployed } from '../staff/findings.ts';
import { DUTIES } from './duties.ts';

/** A day by which something has to be paid or reported. */
export interface Term {
  d: Date;
  t: string;
  /** Who has to. */
  who: string;
  /** A notice to the single tax account, a payment to it, a report, or what concerns patents. */
  kind: 'ЕНС' | 'ЕНП' | 'ФНС' | 'СФР' | 'Москва' | 'ПСН';
}

/** A sole trader by the surname, as in "ИП Ладынин". */
const shortName = (r: OwnCompany): string => (isTrader(r) ? `ИП ${r.n.replace(/^ИП\s+/, '').split(/\s/)[0]}` : r.n);

/** "ООО «Первая», «Вторая», ИП Ладынин" */
const named = (companies: readonly OwnCompany[]): string =>
  companies.map(shortName).join(', ').replaceAll(', ООО ', ', ');

function recurring(year: number): Term[] {
  const companies = workingCompanies();
  return DUTIES.flatMap(([kind, of, deadlines, text]) => {
    const who = typeof of === 'string' ? of : named(companies.filter(of));
    if (!who) return [];
    return [year - 1, year, year + 1]
      .flatMap((one) => deadlines(one))
      .map((one) => ({ d: one.due, t: text(one, who), who, kind }));
  });
}

/** The Social Fund has to hear of everybody who was hired by the next day. */
const hirings = (): Term[] =>
  xRows('ruemp').flatMap((r) => {
    const hired = r.efs !== 'sent' && isEmployed(r) && parseRu(r.hire);
    if (!hired) return [];
    const d = on(hired.getFullYear(), hired.getMonth(), hired.getDate() + 1);
    return [{ d, t: `ЕФС-1 о приёме: ${r.n}`, who: ruOrgN(r.org), kind: 'СФР' as const }];
  });

/** What the holding's Russian companies have to pay and report in so many days. */
export function ruCal(days = 95): Term[] {
  const today = today0();
  const last = addDays(today, days);
  return [...recurring(today.getFullYear()), ...hirings()]
    .filter(({ d }) => d >= today && d <= last)
    .sort((a, b) => a.d.getTime() - b.d.getTime());
}
