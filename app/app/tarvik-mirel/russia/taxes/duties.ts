/*
 * Holds the table of recurring tax duties that the calendar turns into dated terms. For each line
 * `recurring` settles who is concerned, calls `deadlines` for the previous, the current and the
 * next year, as a payment may fall in the year after its period, and has `text` word each result.
 * `ruCal` then cuts the list to its range and sorts it by day; that sort is stable, so the order
 * here decides between terms of the same day. `Term` is imported as a type only, so the two
 * modules form no cycle at run time.
 */
import { isSimplified, isTrader, type OwnCompany, TAX } from '#data';
import {
  beforeNewYear,
  contributions,
  type Deadline,
  incomeTax,
  monthly,
  on,
  profit,
  profitAdvance,
  quarterly,
  simplified,
  transport,
  yearly,
} from '#data/taxes/calendar/deadlines.ts';
import type { Term } from './calendar.ts';

/** Something that is due again and again. */
type Duty = readonly [
  kind: Term['kind'],
  /** Everybody, or the companies that it picks: without any, nothing is due. */
  who: string | ((company: OwnCompany) => boolean),
  deadlines: (year: number) => readonly Deadline[],
  text: (deadline: Deadline, who: string) => string,
];

/**
 * Months count from 0, so the test holds for 0, 3, 6 and 9: January, April, July and October, the
 * months that follow a quarter. `quarter` below reads `end` the same way: April gives 3 / 3 = 1,
 * the first quarter, while January gives 0 and so falls back to 4.
 */
const endsQuarter = ({ end }: Deadline): boolean => end.getMonth() % 3 === 0;
/**
 * Used as a filter where a quarterly duty covers the last month. An `end` in April is left out,
 * because the calculation of contributions already carries the personal data for March; one in May
 * stays.
 */
const withinQuarter = (one: Deadline): boolean => !endsQuarter(one);
/** The last quarter that is over then. */
const quarter = ({ end }: Deadline): string => `${Math.floor(end.getMonth() / 3) || 4} кв.`;
/** The period within a sentence: "полугодие 2026". */
const period = (one: Deadline): string => one.period.toLowerCase();

/** Whose vehicles they are. */
const isCarrier = ({ biz }: OwnCompany): boolean => biz === 'logistics';
/**
 * A sole trader on the general system pays personal income tax and not profit tax, so traders are
 * left out even with 'osno'.
 */
const paysProfitTax = (r: OwnCompany): boolean => r.reg === 'osno' && !isTrader(r);
/**
 * A company has a single `reg`, so whoever holds a patent is marked 'psn' there.
 * `isSimplifiedTrader` therefore adds such traders, who get the patent's dates and those of the
 * simplified system.
 */
const hasPatent = ({ reg }: OwnCompany): boolean => reg === 'psn';
/**
 * Firms and traders are kept apart because their yearly deadlines differ: the traders' lines pass
 * `true` to `simplified`. No company can match both, so none is listed twice.
 */
const isSimplifiedFirm = (r: OwnCompany): boolean => isSimplified(r) && !isTrader(r);
/** Whoever has a patent is on the simplified system for all other income. */
const isSimplifiedTrader = (r: OwnCompany): boolean => isTrader(r) && (isSimplified(r) || hasPatent(r));

/**
 * Shared by the lines for firms and for traders, so only their dates differ and not the wording.
 */
const usnReport = (one: Deadline): string => `Декларация по УСН за ${period(one)}`;
const usnTax = (one: Deadline): string => `Налог по УСН за ${period(one)}`;

/**
 * Being a string, it is shown as it stands and not tested against the companies: these duties
 * appear whoever is working. A predicate that picks nobody yields an empty name, and the calendar
 * drops the line.
 */
const EMPLOYERS = 'Все работодатели';

/** In the order in which a day lists them. */
export const DUTIES: readonly Duty[] = [
  [
    'ЕНС',
    'Все юрлица и ИП с работниками',
    (year) => monthly(year, 25),
    (one) =>
      endsQuarter(one)
        ? 'Уведомление об исчисленных суммах НДФЛ (по взносам за последний месяц квартала — РСВ)'
        : 'Уведомление об исчисленных суммах: НДФЛ и страховые взносы',
  ],
  [
    'ФНС',
    EMPLOYERS,
    (year) => monthly(year, 25).filter(withinQuarter),
    () => 'Персонифицированные сведения о физлицах за прошлый месяц',
  ],
  ['ЕНП', 'Все', monthly, (one) => `Единый налоговый платёж: НДФЛ, взносы, НДС (треть за ${quarter(one)})`],
  ['ФНС', (r) => TAX.ruVat(r) > 0, quarterly, (one) => `Декларация по НДС за ${quarter(one)} (только электронно)`],
  [
    'ФНС',
    EMPLOYERS,
    contributions,
    (one) => `Расчёт по страховым взносам за ${period(one)}, с персонифицированными сведениями за последний месяц`,
  ],
  ['ФНС', EMPLOYERS, incomeTax, (one) => `6-НДФЛ за ${period(one)}`],
  ['СФР', EMPLOYERS, contributions, (one) => `ЕФС-1: взносы на травматизм за ${period(one)}`],
  [
    'ЕНП',
    'УСН и ОСНО',
    (year) => quarterly(year, 28).slice(0, 3),
    (one) => `Авансы по УСН и налогу на прибыль за ${quarter(one)}`,
  ],
  [
    'ЕНП',
    paysProfitTax,
    (year) => profitAdvance(year).filter(withinQuarter),
    (one) => `Аванс по налогу на прибыль за ${period(one)}`,
  ],
  ['ФНС', paysProfitTax, (year) => profit(year, 25), (one) => `Декларация по налогу на прибыль за ${period(one)}`],
  ['ЕНП', paysProfitTax, profit, (one) => `Налог на прибыль за ${period(one)}`],
  ['ФНС', isSimplifiedFirm, (year) => simplified(year, 25), usnReport],
  ['ЕНП', isSimplifiedFirm, simplified, usnTax],
  ['ФНС', isSimplifiedTrader, (year) => simplified(year, 25, true), usnReport],
  ['ЕНП', isSimplifiedTrader, (year) => simplified(year, 28, true), usnTax],
  ['ЕНП', isCarrier, transport, (one) => `Транспортный налог за ${period(one)}${one.note}`],
  [
    'Москва',
    'Москва, от 100 работников — ежемесячно',
    (year) => [yearly(year, on(year + 1, 0, 20))],
    () => 'Сведения в Росстат и отчёт о квотировании за год',
  ],
  [
    'ПСН',
    hasPatent,
    (year) => [yearly(year, on(year, 0, 90))],
    (_, who) => `Патент ${who}: 1/3 стоимости — в течение 90 дней после начала действия`,
  ],
  [
    'ЕНП',
    EMPLOYERS,
    (year) => [yearly(year, beforeNewYear(year, 1))],
    () => 'НДФЛ, удержанный с 23 по 31 декабря: уведомление и уплата — в последний рабочий день года',
  ],
  [
    'ПСН',
    hasPatent,
    (year) => [yearly(year, on(year, 11, 28))],
    (_, who) => `Патент ${who}: оставшиеся 2/3 стоимости (патент до 31 декабря)`,
  ],
  [
    'ПСН',
    hasPatent,
    (year) => [yearly(year, beforeNewYear(year, 10))],
    ({ end }) => `Последний день подать заявление на патент на ${end.getFullYear()} год (за 10 рабочих дней)`,
  ],
];
