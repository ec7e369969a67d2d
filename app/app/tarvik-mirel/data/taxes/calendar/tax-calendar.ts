import { daily, isoDay, MONTHS, MONTHS_N, type Status, spokenDay, table, today0 } from '#kit';
import { ruWork } from './working-days.ts';

/** A tax deadline of the holding. */
export interface TaxReport {
  id: string;
  /** The form or payment, with the details of its deadline. */
  form: string;
  period: string;
  /** Always with its year, since a kept row is read again months later. */
  due: string;
  sum: number;
  /** Who pays: the holding or one of its businesses. */
  biz: string;
  st: 'draft' | 'ready' | 'sent' | 'accepted';
  /** The deadline of the calendar that it stands for, whatever people make of its dates. */
  term?: string;
}

export const TX_ST: Status<TaxReport['st']>[] = [
  ['draft',    'Готовится',         'mute'],
  ['ready',    'Готова к отправке', 'warn'],
  ['sent',     'Отправлена в ФНС',  'info'],
  ['accepted', 'Принята',           'ok'],
];

/** What is due for one period. */
interface Deadline {
  period: string;
  /** The first day after the period. */
  end: Date;
  due: Date;
  /** Follows the name of the form. */
  note?: string;
  /** Stands in place of that name. */
  form?: string;
}

/** The deadline set for a day; months count from 0 and run on into the next year. */
function on(year: number, month: number, day: number): Date {
  const date = ruWork(new Date(year, month, day));
  date.setHours(0);
  return date;
}

const vat = (year: number): Deadline[] =>
  [3, 6, 9, 12].map((month, i) => ({
    period: `${i + 1} квартал ${year}`,
    end: new Date(year, month),
    due: on(year, month, 25),
  }));

function payroll(year: number): Deadline[] {
  const quarters = ['1 квартал', 'Полугодие', '9 месяцев'].map((name, i) => ({
    period: `${name} ${year}`,
    end: new Date(year, 3 * i + 3),
    due: on(year, 3 * i + 3, 25),
  }));
  const [contributions, tax] = [on(year + 1, 0, 25), on(year + 1, 1, 25)];
  const whole = {
    period: `${year} год`,
    end: new Date(year + 1, 0),
    form: `6-НДФЛ и РСВ за год: РСВ до ${spokenDay(contributions)}, 6-НДФЛ до ${spokenDay(tax)}`,
  };
  return [...quarters, { ...whole, due: contributions }, { ...whole, due: tax }];
}

/** What is paid for each month on the 28th of the next one. */
const monthly = (year: number): Deadline[] =>
  MONTHS_N.map((name, month) => ({
    period: `${name} ${year}`,
    end: new Date(year, month + 1),
    due: on(year, month + 1, 28),
  }));

const singlePayment = (year: number): Deadline[] =>
  monthly(year).map((entry, month) => ({
    ...entry,
    note: ` (уведомление до ${spokenDay(on(year, month + 1, 25))}, уплата до ${spokenDay(entry.due)})`,
  }));

/** December has no advance: the year's tax is settled by the declaration. */
const profitAdvance = (year: number): Deadline[] => monthly(year).slice(0, 11);

const simplified = (year: number): Deadline[] => [
  { period: `${year} год`, end: new Date(year + 1, 0), due: on(year + 1, 2, 25) },
];

/** From 2027 on the tax service counts this tax itself: nothing is notified, and payment is due a month later. */
function transport(year: number): Deadline[] {
  const counted = year >= 2027;
  const later = counted ? 1 : 0;
  const advances = [3, 6, 9].map((month, i) => ({
    period: `${i + 1} квартал ${year}`,
    end: new Date(year, month),
    due: on(year, month + later, 28),
    note: counted
      ? ' — авансовый платёж по сообщению ФНС'
      : ` — авансовый платёж (уведомление в ФНС до ${spokenDay(on(year, month, 25))})`,
  }));
  const whole = {
    period: `${year} год`,
    end: new Date(year + 1, 0),
    due: on(year + 1, 1 + later, 28),
    note: counted
      ? ' — уплата по сообщению ФНС (уведомление не нужно)'
      : ` — уведомление в ФНС до ${spokenDay(on(year + 1, 1, 25))} и уплата`,
  };
  return [...advances, whole];
}

const FORMS = table<Omit<TaxReport, 'period' | 'due'> & { of: (year: number) => Deadline[] }>()(
  ['id',  'of',          'sum',      'biz',              'st',    'form'], [
  ['tx1', vat,           41_600_000, 'Холдинг',          'draft', 'НДС — налоговая декларация'],
  ['tx2', payroll,       63_200_000, 'Холдинг',          'ready', '6-НДФЛ и РСВ — расчёты по НДФЛ и страховым взносам'],
  ['tx3', singlePayment, 31_400_000, 'Холдинг',          'ready', 'ЕНП — НДФЛ и страховые взносы'],
  ['tx4', simplified,    5_100_000,  'Tarvik Café',      'draft', 'УСН — налоговая декларация'],
  ['tx5', profitAdvance, 18_900_000, 'Холдинг',          'sent',  'Налог на прибыль — авансовый платёж'],
  ['tx6', transport,     1_200_000,  'Tarvik Logistics', 'draft', 'Транспортный налог'],
]);

/** The first deadline from a day on. Those of a year stand in their order and reach into the next year. */
function nextOf(deadlines: (year: number) => Deadline[], today: Date): Deadline {
  for (let year = today.getFullYear() - 1; ; year++) {
    const next = deadlines(year).find(({ due }) => due >= today);
    if (next) return next;
  }
}

/** The next deadline of every form, as seen on a day. */
export const taxCalendar = (today: Date): TaxReport[] =>
  FORMS.map(({ id, of, form, sum, biz, st }) => {
    const { period, end, due, note = '', form: whole } = nextOf(of, today);
    return {
      id,
      form: whole ?? form + note,
      period,
      due: `${due.getDate()} ${MONTHS[due.getMonth()]} ${due.getFullYear()}`,
      sum,
      biz,
      st: today < end ? 'draft' : st,
      term: isoDay(due),
    };
  });

export const TAXCAL: TaxReport[] = daily(() => taxCalendar(today0()));
