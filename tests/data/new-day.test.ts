/*
 * Opens the app's data modules in iframes whose clock is set to a chosen day, and compares the
 * tables they produce. One test moves an open page to a later day, renews it and expects what a
 * page first opened on that day has. The other looks for dates and month names in the tables' JSON
 * text. The clock has to be set before the modules load, since rows are worked out from the
 * current day.
 */
import { expect, test } from 'vitest';
import type { taxDeadlines } from '#data';
import type { persisted } from '#records';
import type { renewDemo, takeDemo } from '#records/storage/demo.ts';

type Tables = Record<string, unknown>;
interface Frame extends Window {
  Date: DateConstructor;
  eval(code: string): Promise<Tables>;
}

const HERE = import.meta.url;
const source = (path: string) => new URL(`../../app/app/tarvik-mirel/${path}`, HERE).href;

/** A page that has just been opened on that day, with the demo data. */
async function openOn(day: string) {
  // A new frame has its own globals and its own copies of the modules, so a day set here does not
  // reach the test or another frame.
  const frame = document.createElement('iframe');
  document.body.append(frame);
  const page = frame.contentWindow as Frame;
  const goTo = (day: string) => {
    // May run twice in one frame. The built-in `Date` inherits directly from `Function.prototype`
    // and a replaced one from the built-in, so `Real` is the built-in both times. The outer braces
    // keep the constants local to each run.
    page.eval(`{
      const Real = Object.getPrototypeOf(Date) === Function.prototype ? Date : Object.getPrototypeOf(Date);
      const now = new Real('${day}T10:00').getTime();
      Date = class extends Real {
        constructor(...parts) { super(...(parts.length ? parts : [now])); }
        static now() { return now; }
      };
    }`);
  };
  goTo(day);
  const load = (path: string) => page.eval(`import('${source(path)}')`);
  // Awaited alone, so it has finished running before the other three modules are requested.
  await load('record-types/index.ts');
  const [data, records, demo] = await Promise.all(['data/index.ts', 'records/index.ts', 'records/storage/demo.ts'].map(load));
  (demo.takeDemo as typeof takeDemo)();
  // `rows()` is called once and its result kept, so `tables` shows a renewal only if that changes
  // these same arrays.
  const types = (records.persisted as typeof persisted)().map(({ type, rows }) => [type, rows()]);
  // Notices gather while a page is open: they outlive the day.
  const { NOTIFS: _, ...daily } = data;
  // Text is made at each call, which freezes the state of that moment; `before` would otherwise
  // change along with the page.
  const tables = () =>
    Object.fromEntries([...Object.entries(daily), ['TAXES', (data.taxDeadlines as typeof taxDeadlines)()] as const, ...types].map(([name, value]) => [name, JSON.stringify(value)]));
  return { goTo, tables, renew: demo.renewDemo as typeof renewDemo };
}

test('the rows of a new day are those that a page shows which is opened on it', async () => {
  const page = await openOn('2026-12-28');
  const before = page.tables();
  page.goTo('2027-03-09');
  page.renew();
  const fresh = (await openOn('2027-03-09')).tables();
  expect(page.tables()).toEqual(fresh);
  // Guards the comparison above: tables that ignored the day would pass it too.
  expect(fresh).not.toEqual(before);
});

/**
 * The parts are pieces of JSON, so `","` joins two neighbouring values of a row. On 16 October a
 * payment due on 28 October reads `Через 12 дней`. The second day lies at the end of a year, where
 * short dates of the next year carry its number.
 */
const TEXTS: [day: string, texts: Record<string, string[]>][] = [
  [
    '2026-10-16',
    {
      APPROVALS: ['"18 окт"', 'Платёж за ноябрь', 'выход 4 ноября'],
      BIZ: ['на 19 окт"'],
      DEALS: ['Встреча 18 окт', 'Старт 1 ноября'],
      AGENTS: ['за 15 октября', 'вручную 12 окт', 'за сентябрь'],
      TAXES: [
        'за 3 квартал","26 октября"',
        'за 9 месяцев","26 октября"',
        'взносы","28 октября","Через 12 дней"',
        'НДФЛ","26 октября","Через 10 дней"',
        'УПД за сентябрь через оператора ЭДО","5 октября"',
      ],
    },
  ],
  [
    '2026-12-31',
    {
      APPROVALS: ['"2 янв 2027"', 'Платёж за январь', 'выход 19 января'],
      BIZ: ['на 3 янв 2027"'],
      DEALS: ['Встреча 2 янв 2027', 'Старт 1 января'],
      AGENTS: ['за 30 декабря', 'вручную 27 дек', 'за ноябрь'],
      TAXES: [
        'за 4 квартал","25 января"',
        'РСВ за год (6-НДФЛ до 25 февраля)","25 января"',
        'взносы","28 января","Через 28 дней"',
        'НДФЛ","25 января","Через 25 дней"',
        'УПД за ноябрь через оператора ЭДО","5 декабря"',
      ],
    },
  ],
];

test.each(TEXTS)('on %s texts name the days and months around it', async (day, texts) => {
  const tables = (await openOn(day)).tables();
  for (const [name, parts] of Object.entries(texts)) for (const part of parts) expect(tables[name]).toContain(part);
});
