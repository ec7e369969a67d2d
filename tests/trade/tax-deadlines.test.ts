/*
 * Checks which tax deadlines the reporting calendar gives for a certain today. A table of chosen
 * days is compared word for word with the first entries, then a loop over two years checks rules
 * that hold whichever day is asked. It also sets two deadlines against the separate tax calendar,
 * so that the two can't drift apart.
 */
import { expect, test } from 'vitest';
import { TAX } from '#data';
import { taxCalendar } from '#data/taxes/calendar/tax-calendar.ts';
import { addDays, dayMonth, isoDay, parseRu } from '#kit';
import { reportingCalendar } from '#trade/state/moscow/reporting-calendar.ts';

/**
 * The time makes this a local midnight. A bare date would be read as UTC, which west of Greenwich
 * is still the day before.
 */
const seen = (day: string) =>
  reportingCalendar(new Date(`${day}T00:00`)).map(({ date, what }) => `${dayMonth(date)}: ${what}`);

// Each row gives today, the rule it shows and the deadlines expected first, in order. For
// 2026-07-24 the 25th is a Saturday, so its four forms stand at Monday the 27th, while the payment
// of the 28th stays.
test.each<[string, string, string[]]>([
  [
    '2026-12-29',
    'the year ends with the tax on its last salaries, and January asks for the whole year',
    [
      '30 дек: НДФЛ за 23–31 декабря: уведомление и уплата в последний рабочий день года',
      '20 янв: НДС и декларация по импорту из Казахстана (ЕАЭС)',
      '25 янв: Уведомление об исчисленных суммах НДФЛ (взносы за последний месяц квартала — в расчёте по взносам)',
      '25 янв: Декларация по НДС за квартал',
      '25 янв: Расчёт по страховым взносам за год',
      '28 янв: Единый налоговый платёж',
      '28 янв: Торговый сбор за квартал',
      '28 янв: НДС за прошлый квартал: треть суммы',
    ],
  ],
  [
    '2027-03-01',
    'what was due on the last Sunday of February is due today',
    ['1 мар: Единый налоговый платёж', '1 мар: НДС за прошлый квартал: треть суммы'],
  ],
  [
    '2026-07-24',
    'a Saturday moves to Monday, and within the year a quarter has 6-НДФЛ',
    [
      '27 июл: Уведомление об исчисленных суммах НДФЛ (взносы за последний месяц квартала — в расчёте по взносам)',
      '27 июл: Декларация по НДС за квартал',
      '27 июл: Расчёт по страховым взносам',
      '27 июл: 6-НДФЛ',
      '28 июл: Единый налоговый платёж',
    ],
  ],
  [
    '2027-02-21',
    'a month between quarters names people, and February the tax of the year',
    [
      '25 фев: Уведомление об исчисленных налогах и взносах',
      '25 фев: Персонифицированные сведения о физлицах',
      '25 фев: 6-НДФЛ за год',
    ],
  ],
])('on %s %s', (day, _, first) => {
  expect(seen(day).slice(0, first.length)).toEqual(first);
});

test('every day of two years has its next ten deadlines, on working days but for imports, and as the tax calendar has them', () => {
  /** The next day of a form in the tax calendar, and of the same thing here. */
  const SAME = { tx1: 'Декларация по НДС за квартал', tx3: 'Единый налоговый платёж' };
  for (let today = new Date(2026, 0, 1); today.getFullYear() < 2028; today = addDays(today, 1)) {
    const days = reportingCalendar(today);
    const dates = days.map(({ date }) => isoDay(date));
    expect(dates.length, isoDay(today)).toBeGreaterThanOrEqual(10);
    // ISO days sort as text in the order of time, so comparing strings is enough here and below.
    expect(dates).toEqual(dates.toSorted());
    expect(dates[0] >= isoDay(today)).toBe(true);
    const [imports, others] = [true, false].map((are) => days.filter(({ what }) => what.includes('импорт') === are));
    expect(others.filter(({ date }) => TAX.ruOff(date))).toEqual([]);
    // Imports keep the 20th even when it is a day off. The exact set also fails if a day has no
    // import deadline at all.
    expect(new Set(imports.map(({ date }) => date.getDate()))).toEqual(new Set([20]));
    expect(days.some(({ what }) => what === 'Торговый сбор за квартал')).toBe(true);
    const forms = taxCalendar(today);
    for (const [id, what] of Object.entries(SAME)) {
      const due = parseRu(forms.find((form) => form.id === id)!.due)!;
      expect(isoDay(days.find((one) => one.what === what)!.date), isoDay(today)).toBe(isoDay(due));
    }
  }
});
