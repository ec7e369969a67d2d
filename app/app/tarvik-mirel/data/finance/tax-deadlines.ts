import { addDays, count, daily, daysFromToday, dDiff, isoDay, monthDay, monthName, parseRu, slot, spokenDay, type Tone, today0 } from '#kit';
import { incomeTax, nextOf, notices } from '../taxes/calendar/deadlines.ts';
import { TAXCAL, type TaxReport, TX_ST } from '../taxes/calendar/tax-calendar.ts';

type TaxDeadline = readonly [what: string, due: string, state: string, tone: Tone];

/** The calendar as it is today, whatever becomes of its forms. */
const NEXT = daily(() =>
  TAXCAL.map(({ id, term, period, due }) => ({
    id,
    term,
    period: period.replace(/ ?\d{4} ?/, '').toLowerCase(),
    due: spokenDay(parseRu(due)!),
    days: dDiff(due)!,
  })),
);

/** The last day of the next single tax payment. */
export const taxPayday = (): Date => addDays(today0(), NEXT[2].days);

/** How far the accountants have come with a form of the calendar. */
function stateOf({ id, term }: Pick<TaxReport, 'id' | 'term'>): readonly [state: string, tone: Tone] {
  // A form that should have gone out before says nothing of the next one.
  const st = TAXCAL.find((form) => form.id === id && form.term === term)?.st;
  const [, label, tone = 'mute'] = TX_ST.find(([status]) => status === st) ?? TX_ST[0];
  return [label, tone];
}

/** How far a day is. In the last two weeks it needs attention. */
const inDays = (days: number): readonly [state: string, tone: Tone] => [
  days ? `Через ${count(days, 'день', 'дня', 'дней')}` : 'Сегодня',
  days > 14 ? 'mute' : 'warn',
];

/** The deadline for which the notices of computed tax went out last, as `isoDay` has it. */
export const noticedFor = slot<() => string>();

function notice(today: Date): readonly [due: string, state: string, tone: Tone] {
  const { due } = nextOf(notices, today);
  const isSent = noticedFor.now?.() === isoDay(due);
  return [spokenDay(due), ...(isSent ? (['Отправлено', 'ok'] as const) : inDays(Math.round(daysFromToday(due))))];
}

/** The papers for clients go out by themselves. */
function papers(today: Date): readonly [due: string, state: string, tone: Tone] {
  const due = monthDay(today, 0, 5);
  return [spokenDay(due), ...(due > today ? inDays(Math.round(daysFromToday(due))) : (['Отправлены все 312', 'ok'] as const))];
}

/** The reports on pay. For a whole year, that on the income tax is due a month later. */
function payroll({ period, due }: (typeof NEXT)[number]): string {
  const later = spokenDay(nextOf(incomeTax, today0()).due);
  if (due !== later) return `РСВ за ${period} (6-НДФЛ до ${later})`;
  return period === 'год' ? '6-НДФЛ за год' : `РСВ и 6-НДФЛ за ${period}`;
}

/** What has to be paid or filed next, until when, and how far that is. */
export function taxDeadlines(): TaxDeadline[] {
  const today = today0();
  const [vat, wages, single] = NEXT;
  return [
    [`Декларация по НДС за ${vat.period}`,                            vat.due,    ...stateOf(vat)],
    [payroll(wages),                                                  wages.due,  ...stateOf(wages)],
    ['ЕНП: НДС, аванс по налогу на прибыль, НДФЛ и страховые взносы', single.due, ...inDays(single.days)],
    ['Уведомление об исчисленных суммах НДФЛ',                        ...notice(today)],
    [`УПД за ${monthName(-1)} через оператора ЭДО`,                   ...papers(today)],
  ];
}
