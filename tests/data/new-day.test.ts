import { expect, test } from 'vitest';
import type { newDailyRows, refill } from '#kit';
import type { persisted } from '#records';

type Tables = Record<string, unknown>;
interface Frame extends Window {
  Date: DateConstructor;
  eval(code: string): Promise<Tables>;
}

const HERE = import.meta.url;
const source = (path: string) => new URL(`../../app/app/tarvik-mirel/${path}`, HERE).href;

/** A page that has just been opened on that day, with the demo data. */
async function openOn(day: string) {
  const frame = document.createElement('iframe');
  document.body.append(frame);
  const page = frame.contentWindow as Frame;
  const goTo = (day: string) => {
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
  await load('record-types/index.ts');
  const [data, kit, records] = await Promise.all(['data', 'shell/kit', 'records'].map((floor) => load(`${floor}/index.ts`)));
  const types = (records.persisted as typeof persisted)().map(({ type, rows }) => [type, rows()]);
  const tables = () =>
    Object.fromEntries([...Object.entries(data), ...types].map(([name, value]) => [name, JSON.stringify(value)]));
  const renew = () => (kit.newDailyRows as typeof newDailyRows)(kit.refill as typeof refill);
  return { goTo, tables, renew };
}

test('the rows of a new day are those that a page shows which is opened on it', { timeout: 60_000 }, async () => {
  const page = await openOn('2026-12-28');
  const before = page.tables();
  page.goTo('2027-03-09');
  page.renew();
  const fresh = (await openOn('2027-03-09')).tables();
  expect(page.tables()).toEqual(fresh);
  expect(fresh).not.toEqual(before);
});
