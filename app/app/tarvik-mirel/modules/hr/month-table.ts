import { av, type DayLine, dayTable, type Markup, monthDay, named, today0 } from '#kit';

/** A person with what stands in the cells of the days, and in those of the totals. */
export interface MonthLine extends Omit<DayLine, 'name'> {
  who: string;
  sub?: string;
}

/** The numbers of the days of this month. */
export const monthDays = (): number[] => Array.from({ length: monthDay(today0(), 1, 0).getDate() }, (_, i) => i + 1);

/** People by the days of this month. */
export function monthTable(cls: string, lines: readonly MonthLine[], totals?: readonly string[]): Markup {
  const dates = monthDays().map((day) => monthDay(today0(), 0, day));
  const people = lines.map(({ who, sub, ...line }) => ({ name: named(av(who, 24), who, sub), ...line }));
  return dayTable(`dense ${cls}`, 'Сотрудник', dates, people, { totals });
}
