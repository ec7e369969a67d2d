import { count, daily, dDiff, monthDay, monthName, parseRu, spokenDay, type Tone, today0 } from '#kit';
import { TAXCAL } from '../taxes/calendar/tax-calendar.ts';
import { TAX } from '../taxes/index.ts';

type TaxDeadline = readonly [what: string, due: string, state: string, tone: Tone];

/** What has to be paid or filed next, until when, and how far that is. */
export const TAXES = daily((): TaxDeadline[] => {
  const today = today0();
  const [vat, wages, single] = TAXCAL.map(({ period, due }) => ({
    period: period.replace(/ ?\d{4} ?/, '').toLowerCase(),
    due: spokenDay(parseRu(due)!),
    days: dDiff(due)!,
  }));
  const left = single.days ? `Через ${count(single.days, 'день', 'дня', 'дней')}` : 'Сегодня';
  return [
    [`Декларация по НДС за ${vat.period}`,                            vat.due,                                       'Готовится',          'info'],
    [`РСВ и 6-НДФЛ за ${wages.period}`,                               wages.due,                                     'Готовится',          'info'],
    ['ЕНП: НДС, аванс по налогу на прибыль, НДФЛ и страховые взносы', single.due,                                    left,                 'warn'],
    ['Уведомление об исчисленных суммах НДФЛ',                        spokenDay(TAX.ruWork(monthDay(today, 0, 25))), 'Отправлено',         'ok'],
    [`УПД за ${monthName(-1)} через оператора ЭДО`,                   spokenDay(monthDay(today, 0, 5)),              'Отправлены все 312', 'ok'],
  ];
});
