/*
 * Checks that the demo tables of the holding agree with each other and come out the same at every
 * start. Some tests look up names, versions and figures that one table quotes from another; others
 * pin the results of generated prices, log rows and events. The tables are shared live objects, so
 * a test that changes the current user, a switch or the rows puts them back before it ends.
 */
import { expect, test } from 'vitest';
import * as data from '#data';
import {
  AGENTS,
  APPS,
  AUDIT,
  BIZ,
  BIZ_BY,
  BOTS,
  COMPANIES,
  DEALS,
  EVENT_TPL,
  INTEG,
  INTEG_CATS,
  ME,
  ME_IP,
  MKT,
  NOTIFS,
  PEOPLE,
  POSTS,
  person,
  SERVERS,
  SESSIONS,
  SITES,
  SKUS,
  setMe,
  TICKETS,
} from '#data';
import { dateStr, earlier } from '#kit';
import { ICONS } from '#kit/markup/icon-table.ts';

test('a business is one object in the list and in the index, and the current user is a row of the people', () => {
  for (const biz of BIZ) expect(BIZ_BY[biz.id]).toBe(biz);
  expect(ME).toBe(PEOPLE[0]);
  setMe(person('u2'));
  expect(data.ME).toBe(PEOPLE[1]);
  // Later code reads the same current user, so the first person is set again.
  setMe(PEOPLE[0]);
});

test('full names and addresses tell people apart', () => {
  for (const field of ['name', 'email'] as const) {
    // A set drops duplicates, so equal sizes mean that no two people share the value.
    expect(new Set(PEOPLE.map((p) => p[field])).size, field).toBe(PEOPLE.length);
  }
});

test('icons and sites that rows name exist', () => {
  const icons = [...AGENTS, ...APPS, ...SESSIONS].map(({ icon }) => icon);
  for (const name of [...icons, ...[...NOTIFS, ...EVENT_TPL].map(({ ic }) => ic)]) expect(ICONS, name).toHaveProperty(name);
  for (const { site } of POSTS) expect(SITES.map(({ d }) => d)).toContain(site);
});

test('the catalogue of services is whole', () => {
  // The first category is skipped. The other twelve sizes add up to 68, the length of the whole
  // table, so no service is left without one of these categories.
  const sizes = INTEG_CATS.slice(1).map(([id]) => INTEG.filter(({ c }) => c === id).length);
  expect(sizes).toEqual([6, 5, 6, 6, 7, 5, 6, 7, 7, 4, 4, 5]);
  const connected = INTEG.filter(({ on }) => on);
  expect([INTEG.length, connected.length]).toEqual([68, 48]);
  expect(connected.filter(({ st }) => st !== 'ok').map(({ id }) => id)).toEqual(['wb', 'hetzner', 'ollama']);
  // `rec` may be 0 and is refused only when undefined, while an empty `sync` is refused too.
  expect(connected.filter(({ sync, rec }) => !sync || rec === undefined)).toEqual([]);
});

test('texts agree with the tables that they speak of', () => {
  const version = (id: string) => APPS.find((app) => app.id === id)!.ver;
  // The build is the version without dots and with a 0 at the end: 1.2.3 would give 1230.
  for (const { ver, build } of APPS) expect(build).toBe(`${ver.replaceAll('.', '')}0`);
  expect(SESSIONS[0].dev).toContain(version('mirel-d'));
  expect(SESSIONS[1].dev).toContain(version('mirel-m'));
  expect(NOTIFS.find(({ id }) => id === 'n6')!.t).toContain(version('retail'));
  expect(TICKETS.find(({ id }) => id === 'T-9912')!.msgs[0][1]).toContain(version('retail'));
  expect(BIZ_BY.capital!.risk).toContain(`«${BOTS[0].n}» выбрал ${BOTS[0].dd}%`);
  expect(SERVERS.filter(({ st }) => st === 'err').map(({ cpu, ram, up }) => [cpu, ram, up])).toEqual([[0, 0, 0]]);
});

test('prices end where they stand now and come the same way at every start', () => {
  for (const { hist, px, open, vol } of Object.values(MKT)) {
    expect([hist.length, hist[47]]).toEqual([48, px]);
    // No step is larger than a step of the walk and its share of the way to the price.
    const steps = hist.slice(1).map((price, i) => Math.abs(price / hist[i] - 1));
    // With a `vol` of 0.01 and a price 5 % above the opening, the bound is 0.03 + 0.005 = 0.035.
    expect(Math.max(...steps)).toBeLessThan(vol * 3 + Math.abs(px / open - 1) / 10);
  }
  expect(MKT.BTC.hist[0]).toBeCloseTo(101_595.974232, 5);
});

test('the audit log begins the same at every start', () => {
  expect(AUDIT.map(({ t }) => t)).toEqual([
    ...['17:46', '16:37', '15:35'].map((time) => earlier(time, '18:00')),
    ...['вчера', 'вчера', 'вчера'],
    ...[-3, -8, -9, -10].map(dateStr),
  ]);
  // Gives the row numbers that carry the address; the empty array makes `flatMap` drop the others.
  const from = (address: string) => AUDIT.flatMap(({ ip }, i) => (ip === address ? i : []));
  expect([from(ME_IP), from(SESSIONS[3].ip)]).toEqual([
    [1, 2],
    [5, 6, 7],
  ]);
});

test('no event tells of bots and agents at work while all are off', () => {
  // Holds only the rows that are on now, so that switching back does not turn on one that was off
  // before.
  const off = [...BOTS, ...AGENTS].filter(({ on }) => on);
  for (const one of off) one.on = false;
  // An event without `when` counts as possible. The texts are made here, while everything is still
  // off.
  const texts = EVENT_TPL.filter(({ when }) => when?.() ?? true).flatMap(({ make }) => make(() => 0.5));
  for (const one of off) one.on = true;
  expect(texts.join()).not.toMatch(/бот|сетка|агент/i);
});

test('events draw as often as stated, and find words when the user has emptied a table', () => {
  // Replaces the random source with a fixed value and counts how often each event asks for it. The
  // values 0 and 0.999999 try both ends of the range, where a wrong index would leave `undefined`
  // in a text.
  const draws = (value: number) =>
    EVENT_TPL.map(({ make }) => {
      let n = 0;
      const texts = make(() => {
        n++;
        return value;
      });
      expect(texts.join()).not.toMatch(/undefined|NaN/);
      return n;
    });
  const stated = [2, 3, 2, 1, 2, 1, 1, 1, 1, 0, 3, 1];
  expect(draws(0)).toEqual(stated);
  expect(draws(0.999999)).toEqual(stated);

  // `splice(0)` empties the shared arrays in place and returns their rows, which go back in the
  // same order at the end.
  const emptied = [DEALS, SKUS, BOTS, AGENTS].map((rows: unknown[]) => ({ rows, kept: rows.splice(0) }));
  expect(COMPANIES()).toEqual([]);
  expect(draws(0.5)).toEqual(stated);
  for (const { rows, kept } of emptied) rows.push(...kept);
});
