import { daily, isoDay, MONTHS, type Status, spokenDay, table, today0 } from '#kit';
import { contributions, type Deadline, incomeTax, monthly, nextOf, on, profit, profitAdvance, quarterly, simplified, transport } from './deadlines.ts';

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

/** With what stands in place of the form's name. */
type FormDeadline = Deadline & { form?: string };

function payroll(year: number): FormDeadline[] {
  const [quarters, whole, tax] = [contributions(year).slice(0, 3), contributions(year)[3], incomeTax(year)[3]];
  const form = `6-НДФЛ и РСВ за год: РСВ до ${spokenDay(whole.due)}, 6-НДФЛ до ${spokenDay(tax.due)}`;
  return [...quarters, { ...whole, form }, { ...tax, form }];
}

const singlePayment = (year: number): FormDeadline[] =>
  monthly(year).map((entry, month) => ({
    ...entry,
    note: ` (уведомление до ${spokenDay(on(year, month + 1, 25))}, уплата до ${spokenDay(entry.due)})`,
  }));

/** A tax of the year is declared before it is paid. */
const declared = (tax: typeof profit) => (year: number): FormDeadline[] =>
  tax(year).map((entry) => ({ ...entry, note: ` до ${spokenDay(tax(year, 25)[0].due)} и уплата` }));
const profitTax = declared(profit);
const usnTax = declared(simplified);

const FORMS = table<Omit<TaxReport, 'period' | 'due'> & { of: (year: number) => FormDeadline[] }>()(
  ['id',  'of',          'sum',      'biz',              'st',    'form'], [
  ['tx1', quarterly,     41_600_000, 'Холдинг',          'draft', 'НДС — налоговая декларация'],
  ['tx2', payroll,       63_200_000, 'Холдинг',          'ready', '6-НДФЛ и РСВ — расчёты по НДФЛ и страховым взносам'],
  ['tx3', singlePayment, 31_400_000, 'Холдинг',          'ready', 'ЕНП — НДФЛ и страховые взносы'],
  ['tx4', usnTax,        5_100_000,  'Tarvik Café',      'draft', 'УСН — налоговая декларация'],
  ['tx5', profitAdvance, 18_900_000, 'Холдинг',          'sent',  'Налог на прибыль — авансовый платёж'],
  ['tx6', transport,     1_200_000,  'Tarvik Logistics', 'draft', 'Транспортный налог'],
  ['tx7', profitTax,     18_900_000, 'Холдинг',          'draft', 'Налог на прибыль — декларация'],
]);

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
