/*
 * Checks the Russian calendar of working days, and the tax calendar that puts its deadlines on
 * them. The first group goes from single days off to shifted deadlines and to counting working
 * days, so a failure there may explain one in the second. The second group looks at the reports as
 * seen from a given day: their period, deadline, state and wording. Its last test asks for them on
 * each day of three years instead of comparing literals.
 */
import { describe, expect, test } from 'vitest';
import { TAX } from '#data';
import { taxCalendar } from '#data/taxes/calendar/tax-calendar.ts';
import { addDays, parseRu } from '#kit';

const day = (date: Date) => date.toLocaleDateString('ru');

describe('working days', () => {
  // Both rows add up to 247 days, which the count of 494 further down relies on.
  test.each([
    [2026, [15, 19, 21, 22, 19, 21, 23, 21, 22, 22, 20, 22]],
    [2027, [15, 19, 22, 22, 19, 21, 22, 22, 22, 21, 20, 22]],
  ])('in every month of %i, as in the official calendar', (year, expected) => {
    const counts = Array<number>(12).fill(0);
    for (let date = new Date(year, 0, 1); date.getFullYear() === year; date = addDays(date, 1)) {
      // Here the day is a Date, in the cases below an ISO string; both forms are accepted.
      if (!TAX.ruOff(date)) counts[date.getMonth()]++;
    }
    expect(counts).toEqual(expected);
  });

  // A holiday on a weekend frees the next Monday: 9 May 2026 is a Saturday, so 11 May is off.
  // January is the exception, and 20 February 2027 is worked in exchange for the 22nd.
  test.each([
    ['2026-01-09', true],  // moved by the government
    ['2026-03-09', true],  // for a holiday on Sunday
    ['2026-05-11', true],  // for a holiday on Saturday
    ['2027-02-20', false], // a Saturday at work
    ['2027-02-22', true],
    ['2027-05-03', true],
    ['2027-05-10', true],
    ['2027-06-14', true],
    ['2028-01-10', false], // in January nothing moves by itself
    ['2028-11-06', true],
  ])('%s is free: %s', (date, off) => {
    expect(TAX.ruOff(date)).toBe(off);
  });

  // A day off moves forward to the next working day, as Saturday 25 April 2026 to Monday the 27th,
  // while a working day such as 8 May stays.
  test.each([
    ['2026-01-01', '12.01.2026'],
    ['2027-01-01', '11.01.2027'],
    ['2026-04-25', '27.04.2026'],
    ['2026-05-01', '04.05.2026'],
    ['2026-05-08', '08.05.2026'],
  ])('a deadline on %s falls on %s', (date, moved) => {
    expect(day(TAX.ruWork(date))).toBe(moved);
  });

  // The starting day itself isn't counted. From 30 April 2026, the 1st to the 3rd of May are off,
  // so five days are the 4th to the 8th. Zero days leave even a day off where it is, unlike the
  // deadlines above.
  test.each([
    ['2027-01-01', -10, '17.12.2026'],
    ['2027-01-01', -1,  '30.12.2026'],
    ['2026-12-30', 1,   '11.01.2027'],
    ['2026-04-30', 5,   '08.05.2026'],
    ['2026-05-08', 1,   '12.05.2026'],
    ['2026-05-09', 0,   '09.05.2026'],
    ['2026-01-01', 494, '30.12.2027'], // all of two years
    ['2028-01-01', -494, '12.01.2026'],
  ])('%s and %i working days is %s', (date, days, result) => {
    expect(day(TAX.ruWdAdd(date, days))).toBe(result);
  });
});

describe('tax calendar', () => {
  const seen = (date: string) => taxCalendar(parseRu(date)!).map(({ period, due, st }) => `${period}: ${due}, ${st}`);

  test('in spring', () => {
    expect(seen('2026-04-01')).toEqual([
      '1 квартал 2026: 27 апр 2026, draft',
      '1 квартал 2026: 27 апр 2026, ready',
      'Март 2026: 28 апр 2026, ready',
      '2026 год: 29 мар 2027, draft',
      'Март 2026: 28 апр 2026, sent',
      '1 квартал 2026: 28 апр 2026, draft',
      '2026 год: 29 мар 2027, draft',
    ]);
  });

  test('around New Year', () => {
    // Deadlines cross into the next year and still avoid weekends: 28 February and 28 March 2027
    // are Sundays, hence 1 and 29 March.
    expect(seen('2026-12-31')).toEqual([
      '4 квартал 2026: 25 янв 2027, draft',
      '2026 год: 25 янв 2027, draft',
      'Декабрь 2026: 28 янв 2027, draft',
      '2026 год: 29 мар 2027, draft',
      'Январь 2027: 1 мар 2027, draft',
      '2026 год: 1 мар 2027, draft',
      '2026 год: 29 мар 2027, draft',
    ]);
  });

  test('the form names its details', () => {
    const forms = (date: string) => taxCalendar(parseRu(date)!).map((report) => report.form);
    const yearly = '6-НДФЛ и РСВ за год: РСВ до 25 января, 6-НДФЛ до 25 февраля';
    expect(forms('2027-01-25')[1]).toBe(yearly);
    // The yearly report has two deadlines under one form. The text stays the same on 26 January,
    // while the due date goes on to the second of them, 25 February.
    expect(forms('2027-01-26')[1]).toBe(yearly);
    expect(seen('2027-01-26')[1]).toBe('2026 год: 25 фев 2027, ready');
    expect(forms('2026-04-01')[2])
      .toBe('ЕНП — НДФЛ и страховые взносы (уведомление до 27 апреля, уплата до 28 апреля)');
    // The wording of one report, the sixth, depends on the day it is seen from, so its place in
    // the list has to stay the same.
    expect(['2026-04-01', '2027-01-26', '2027-04-01', '2028-01-10'].map((date) => forms(date)[5])).toEqual([
      'Транспортный налог — авансовый платёж (уведомление в ФНС до 27 апреля)',
      'Транспортный налог — уведомление в ФНС до 25 февраля и уплата',
      'Транспортный налог — авансовый платёж по сообщению ФНС',
      'Транспортный налог — уплата по сообщению ФНС (уведомление не нужно)',
    ]);
  });

  test('every deadline lies ahead and on a working day', () => {
    for (let date = new Date(2026, 0, 1); date.getFullYear() < 2029; date = addDays(date, 1)) {
      for (const { due } of taxCalendar(date)) {
        const deadline = parseRu(due)!;
        // A deadline on the very day still counts as ahead. The message names the deadline and the
        // day, since a bare "false" wouldn't tell which of about a thousand days failed.
        expect(deadline >= date && !TAX.ruOff(deadline), `${due} on ${day(date)}`).toBe(true);
      }
    }
  });
});
