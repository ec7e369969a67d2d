import { expect, test, vi } from 'vitest';
import * as data from '#data';
import { dDiff, newDailyRows, nowT } from '#kit';

type Row = Record<string, unknown>;

/** Every table of the floor, by name. */
const TABLES = Object.entries<unknown>(data).filter(
  (entry): entry is [string, Row[]] => Array.isArray(entry[1]) && entry[1][0]?.constructor === Object,
);
const keysOf = (rows: Row[]) => rows.map((row) => row.id ?? row.sku).filter((key) => typeof key === 'string');
const IDS = new Set(TABLES.flatMap(([, rows]) => keysOf(rows)));

const { BIZ, GUARDS, MKT, OS_WORKERS, PEOPLE, PROJECTS, SUPPLIERS, ZONES } = data;
const people = [...PEOPLE.map((p) => p.name), ...GUARDS, ...OS_WORKERS.map((w) => w.n), ''];

/** What a field of that name may hold, whichever table it stands in. */
const HOLDS: Record<string, unknown[]> = {
  ...Object.fromEntries(['who', 'as', 'host', 'owner', 'lead', 'mgr', 'resp', 'au'].map((field) => [field, people])),
  biz: ['all', ...BIZ.map((biz) => biz.id)],
  zone: ZONES.map((zone) => zone.id),
  pr: PROJECTS.map((project) => project.id),
  sup: SUPPLIERS.map((supplier) => supplier.n),
  k: Object.keys(MKT),
};
/**
 * Some name agents too, production its sites, stock counts shelves, the tax calendar the payer in words, and `lead` is also a time.
 * Industries have people of their own, and runs of processes say what they are about. Alcohol and imports have other suppliers.
 */
const FREE = ['AUDIT', 'COBJS', 'DEPLOYS', 'EG_TTN', 'FLOW_RUNS', 'INCIDENTS', 'INVS', 'KSHIFTS', 'MACH', 'RUIMP', 'SUPPLIERS', 'TAXCAL', 'TICKETS', 'WORK'];

test('every row has a key of its own', () => {
  for (const [name, rows] of TABLES) expect(new Set(keysOf(rows)).size, name).toBe(keysOf(rows).length);
});

test('every person, business and place that a row refers to exists', () => {
  const lost = TABLES.filter(([name]) => !FREE.includes(name)).flatMap(([name, rows]) =>
    rows.flatMap((row) =>
      Object.entries(row)
        .filter(([field, value]) => typeof value === 'string' && HOLDS[field]?.includes(value) === false)
        .map(([field, value]) => `${name}.${field}: ${value}`),
    ),
  );
  expect(lost).toEqual([]);
});

/** These also tell of orders and trips of long ago. */
const PAST = ['MOVES', 'RCPTS', 'SALES', 'VD_PAYS', 'VD_CLAIMS'];

test('every record whose number stands in a field or a text exists', () => {
  const tables = TABLES.filter(([name]) => !PAST.includes(name));
  const series = new Set([...IDS].map((id) => id.replace(/\d+$/, '')).filter((prefix) => prefix.endsWith('-')));
  // Packages of the accounting exchange have numbers like the series of medicines.
  series.delete('П-');
  // The service "ТО-60 000" of a car is no record.
  const numbers = JSON.stringify(tables).match(/[\p{L}\d][\p{L}\d-]*-\d+(?![\p{L}\d]| \d{3})/gu) ?? [];
  expect(numbers.filter((id) => series.has(id.replace(/\d+$/, '')) && !IDS.has(id))).toEqual([]);
});

test.each(['08:00', '17:00', '20:00'])('at %s, what is told newest first is in order and has happened', (clock) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`2026-06-10T${clock}`) });
  const made = new Map<unknown, Row[]>();
  newDailyRows((table, rows) => made.set(table, rows as Row[]));
  const now = nowT();
  const { AUDIT, DEPLOYS, INCIDENTS, ORDERS, SINCS } = data;
  for (const table of [AUDIT, DEPLOYS, INCIDENTS, ORDERS, SINCS]) {
    const told = made.get(table)!.map((row) => String(row.when ?? row.at ?? row.t));
    // A day without a time may stand anywhere among the moments of that day.
    const isLater = (text: string, before: string) => {
      const [[day, time], [dayBefore, timeBefore]] = [text, before].map((moment) => moment.split(', '));
      return day === dayBefore ? time > timeBefore : dDiff(day)! > dDiff(dayBefore)!;
    };
    expect(told.filter((text, i) => isLater(text, told[i - 1] ?? now))).toEqual([]);
  }
  vi.useRealTimers();
});
