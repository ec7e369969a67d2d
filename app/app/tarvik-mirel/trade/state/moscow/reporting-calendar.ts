import { TAX } from '#data';
import { monthDay, today0 } from '#kit';

/** A day by which something has to be reported or paid, and to whom. */
export interface ReportingDay {
  date: Date;
  what: string;
  to: string;
}

const TAX_SERVICE = 'ФНС';

/** What is due in a month (0 to 11), by the day that the law names. */
function dueIn(month: number): (readonly [day: number, what: string, to?: string])[] {
  const ofQuarter = month % 3 === 0;
  const isJanuary = month === 0;
  const due: (readonly [number, string, string?] | false)[] = [
    ofQuarter
      ? [25, 'Уведомление об исчисленных суммах НДФЛ (взносы за последний месяц квартала — в расчёте по взносам)']
      : [25, 'Уведомление об исчисленных налогах и взносах'],
    !ofQuarter && [25, 'Персонифицированные сведения о физлицах'],
    ofQuarter && [25, 'Декларация по НДС за квартал'],
    ofQuarter && [25, isJanuary ? 'Расчёт по страховым взносам за год' : 'Расчёт по страховым взносам'],
    ofQuarter && !isJanuary && [25, '6-НДФЛ'],
    month === 1 && [25, '6-НДФЛ за год'],
    [28, 'Единый налоговый платёж'],
    ofQuarter && [28, 'Торговый сбор за квартал', 'ФНС, Москва'],
    [28, 'НДС за прошлый квартал: треть суммы'],
  ];
  return due.filter((one) => !!one);
}

/** The tax on goods from the Eurasian union is due on the 20th, even when that is a free day. */
const imports = (month: Date): ReportingDay => ({
  date: monthDay(month, 0, 20),
  what: 'НДС и декларация по импорту из Казахстана (ЕАЭС)',
  to: TAX_SERVICE,
});

/** The last working day of December, when the tax on its last salaries is due. */
function yearEnd(january: Date): ReportingDay {
  const what = 'НДФЛ за 23–31 декабря: уведомление и уплата в последний рабочий день года';
  return { date: TAX.ruWdAdd(january, -1), what, to: TAX_SERVICE };
}

function daysOf(month: Date): ReportingDay[] {
  const days = dueIn(month.getMonth()).map(([day, what, to = TAX_SERVICE]) => ({
    date: TAX.ruWork(monthDay(month, 0, day)),
    what,
    to,
  }));
  return [imports(month), ...days, ...(month.getMonth() === 11 ? [yearEnd(monthDay(month, 1))] : [])];
}

/**
 * What is due from today on, as far ahead as a quarter reaches. A free day moves what was due at the end of last month into
 * this one.
 */
export const reportingCalendar = (today = today0()): ReportingDay[] =>
  [-1, 0, 1, 2, 3]
    .flatMap((months) => daysOf(monthDay(today, months)))
    .filter(({ date }) => date >= today)
    .sort((a, b) => a.date.getTime() - b.date.getTime());
