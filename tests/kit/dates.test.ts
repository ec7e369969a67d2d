/*
 * Pins how Russian date texts are read, written and stored, and how moments are told in words. The
 * results depend on the current day, so the tests first set a faked clock with `on` and then call
 * the functions, comparing calendar days through `read`. What is read is tolerant in `parseRu` and
 * strict in `typedDay`, and `dStore` has to write texts that `parseRu` reads back.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { addDays, age, ago, dDiff, dStore, earlier, fmtD, fmtSpan, monthName, parseRu, today0, typedDay } from '#kit';

/**
 * A date with a time but no offset is taken as local time, so noon keeps the calendar day the same
 * in whatever zone the tests run.
 */
const on = (date: string) => vi.setSystemTime(new Date(`${date}T12:00`));
/**
 * The Swedish locale writes a local date as year-month-day, which avoids the shift of day that
 * `toISOString` can bring.
 */
const read = (value: unknown) => parseRu(value)?.toLocaleDateString('sv') ?? null;

beforeEach(() => {
  // Timers stay real, as nothing here waits for one.
  vi.useFakeTimers({ toFake: ['Date'] });
});
afterEach(() => {
  vi.useRealTimers();
});

test('dates are read as people write them', () => {
  on('2026-06-10');
  // Days beyond the end of a month roll over: 31.04 becomes 1 May and 30 February becomes 2 March.
  // A weekday means the next one to come, so "в среду" on a Wednesday is a week ahead. A text that
  // merely resembles a date phrase gives null.
  const cases: [value: unknown, date: string | null][] = [
    ['5.3.26', '2026-03-05'],
    ['31.04.2026', '2026-05-01'],
    ['2026-02-30', '2026-03-02'],
    ['12 мая 2026 г.', '2026-05-12'],
    ['1 сентября', '2026-09-01'],
    ['7 МАР. 2019', '2019-03-07'],
    ['Завтра', '2026-06-11'],
    ['вчера, 18:20', '2026-06-09'],
    ['через неделю', '2026-06-17'],
    ['через 3 дня', '2026-06-13'],
    ['через две недели', '2026-06-24'],
    ['через месяц', '2026-07-10'],
    ['через 2 месяца', '2026-08-10'],
    ['послезавтра', '2026-06-12'],
    ['до конца месяца', '2026-06-30'],
    ['до конца недели', '2026-06-14'],
    ['к концу года', '2026-12-31'],
    ['конец февраля', '2027-02-28'],
    // The 10th is a Wednesday.
    ['к пятнице', '2026-06-12'],
    ['в среду', '2026-06-17'],
    ['понедельник', '2026-06-15'],
    ['До 15 июля', '2026-07-15'],
    ['через пару дней', null],
    ['через дорогу', null],
    ['завтра в 15:00', null],
    ['в среднем', null],
    ['15/02/2027', '2027-02-15'],
    ['15.02', '2026-02-15'],
    ['1.2.3', null],
    ['7 марципан', '2026-03-07'],
    ['7 дней', null],
    ['—', null],
    ['', null],
    [null, null],
  ];
  for (const [value, date] of cases) expect(read(value), String(value)).toBe(date);
});

test('what a person types has to be a day that exists', () => {
  on('2027-06-10');
  const days = [
    '28.02.2027',
    '5.3.27',
    '05.03.2027',
    '2027-03-05T10:00',
    '5 марта 2027 г.',
    '5 мар.',
    '5 мар, 14:05',
    '5/3/27',
    '5.03',
  ];
  // For days that exist the strict reader has to agree with the tolerant one, relative phrases
  // included.
  for (const day of [...days, 'завтра', 'к 5 марта', 'через две недели'])
    expect(typedDay(day), day).toEqual(parseRu(day));
  // These have the shape of a date but name no day of the calendar. `parseRu` rolls such days
  // over, `typedDay` must refuse them.
  const others = [
    '31.02.2027',
    '2027-02-31',
    '31 февраля 2027',
    '31 апр',
    'до 31 апреля',
    '2027-13-05',
    '12.13.12',
    '0.5.2027',
    '31.02',
    '14.30',
  ];
  // Years of three or five digits are refused too, as they look like typing that is unfinished or
  // has slipped.
  for (const day of [...others, '1.2.202', '1.2.20277', '1 февраля 202', 'скоро', ''])
    expect(typedDay(day), day).toBeNull();
});

test('a month after the last day of one is the last day of the next', () => {
  // Adding one to the month of 31 January gives 31 February, which `Date` would roll into March,
  // so the day has to be held at 28.
  on('2027-01-31');
  expect(read('через месяц')).toBe('2027-02-28');
});

test('a day without a year is the one that lies near', () => {
  // The year chosen is not simply the nearest. On 1 January, 15 August lies 226 days ahead and 139
  // back, and is read as past; on 1 July, 10 January lies 193 days ahead and 172 back, and is
  // still read as to come.
  const cases: [today: string, text: string, date: string][] = [
    ['2026-01-01', '12 мар', '2026-03-12'],
    ['2026-01-01', '15 авг', '2025-08-15'],
    ['2026-01-01', '27 дек', '2025-12-27'],
    ['2026-07-01', '10 янв', '2027-01-10'],
  ];
  for (const [today, text, date] of cases) {
    on(today);
    expect(read(text), `${text} on ${today}`).toBe(date);
  }
});

test('what is stored reads back as the same day, whenever in the next two months it is read', () => {
  // The four starting days cover both sides of a year's end, the end of February and the middle of
  // the year.
  for (const today of ['2026-01-01', '2026-02-28', '2026-06-30', '2026-12-31'])
    for (let days = -400; days <= 400; days++) {
      // Set anew for each day, because the end of the loop body moves the clock 60 days on.
      on(today);
      const date = addDays(today0(), days);
      const stored = dStore(date);
      expect(read(stored), `${stored} on ${today}`).toBe(date.toLocaleDateString('sv'));
      // What lay ahead is still the same day once it has passed.
      if (days < 0) continue;
      vi.setSystemTime(addDays(new Date(), 60));
      expect(read(stored), `${stored}, 60 days after ${today}`).toBe(date.toLocaleDateString('sv'));
    }
});

test('dates and moments in words', () => {
  on('2026-06-10');
  expect([fmtD('9 июн', { rel: true }), fmtD('9 июн'), fmtD('9.6.25'), fmtD(''), fmtD('скоро')]).toEqual([
    'вчера',
    '9 июн',
    '9 июн 2025',
    '—',
    'скоро',
  ]);
  expect([fmtSpan('9 июн', '12 июн'), fmtSpan('9 июн', '9 июн'), fmtSpan('9 июн', ''), fmtSpan('', '9 июн')]).toEqual([
    '9 июн – 12 июн',
    '9 июн',
    'с 9 июн',
    'по 9 июн',
  ]);
  expect([dDiff('12 июн'), dDiff('9 июн'), dDiff('скоро')]).toEqual([2, -1, null]);
  const before = (seconds: number) => ago(Date.now() - seconds * 1000);
  // Minutes are rounded, so 90 seconds make 2 minutes and 3580 make 60. From a full hour on the
  // clock time is told: 13 hours before noon is yesterday at 23:00.
  expect([-5, 44, 90, 3580, 3600, 13 * 3600, 40 * 3600, 400 * 86_400].map(before)).toEqual([
    'только что',
    'только что',
    '2 мин назад',
    '60 мин назад',
    'сегодня, 11:00',
    'вчера, 23:00',
    '8 июн, 20:00',
    '6 май 2025, 12:00',
  ]);
  const short = (hours: number) => age(Date.now() - hours * 3_600_000);
  // Here the units are cut, not rounded: 0.99 hours are 59 minutes and 11.9 hours are 11. Days
  // count by the calendar, so 36 hours before noon is midnight, still yesterday, while 37 is two
  // days ago.
  expect([-1, 0.1, 0.99, 1, 11.9, 13, 36, 37, 6 * 24, 7 * 24, 400 * 24].map(short)).toEqual([
    'только что',
    '6 мин',
    '59 мин',
    '1 ч',
    '11 ч',
    'вчера',
    'вчера',
    '2 дн.',
    '6 дн.',
    '3 июн',
    '6 май 2025',
  ]);
});

test('months in the case that a text asks for', () => {
  // The 31st is chosen on purpose: a plain step to September or November would overflow into the
  // month after it.
  on('2026-10-31');
  const forms = (months: number) =>
    (['nominative', 'dative', 'prepositional'] as const).map((form) => monthName(months, form)).join(' ');
  expect([-7, -5, -2, -1, 0, 1, 4].map(forms)).toEqual([
    'март марту марте',
    'май маю мае',
    'август августу августе',
    'сентябрь сентябрю сентябре',
    'октябрь октябрю октябре',
    'ноябрь ноябрю ноябре',
    'февраль февралю феврале',
  ]);
});

test('a moment of the demo data is never to come, and those of one day stay together', () => {
  on('2026-06-10');
  // Noon itself still counts as today, 16:41 has not come yet and moves to yesterday. The second
  // time stands for the latest of a group: 18:00 is still to come, so 09:12 goes back a day with
  // it.
  expect([earlier('09:12'), earlier('12:00'), earlier('16:41'), earlier('09:12', '18:00')]).toEqual([
    'сегодня, 09:12',
    'сегодня, 12:00',
    'вчера, 16:41',
    'вчера, 09:12',
  ]);
  // The third argument goes back further days from the day of the group: yesterday with 12:00, and
  // 8 June with 18:00, which has already moved by one.
  expect([earlier('19:10', '12:00', 1), earlier('19:10', '18:00', 1)]).toEqual(['вчера, 19:10', '8 июн, 19:10']);
});
