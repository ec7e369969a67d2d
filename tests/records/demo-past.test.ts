/*
 * Checks the past that demo records are given: history `h`, comments `c` and files `f`, as `xMeta`
 * returns them. Three small record types are registered for it: jobs with a status that advances,
 * deals that say when they began, and keys that tell a date of themselves. `META.clear()` forgets
 * the pasts that were made, so the next `xMeta` has to make them anew.
 */
import { expect, test } from 'vitest';
import { dateStr, hhmm, parseRu, sameDay } from '#kit';
import { DB, ent, META, xCreate, xMeta, xUpdate } from '#records';

const STATUSES = ['Новая', 'В работе', 'На проверке', 'Готова'];
/**
 * The index modulo 4 is the place of the status in the process: Р-1 is at 0, Новая, and Р-4 at 3,
 * Готова. The test of the history relies on this.
 */
const JOBS = Array.from({ length: 40 }, (_, i) => ({ id: `Р-${i + 1}`, st: STATUSES[i % 4] }));

ent<(typeof JOBS)[number]>({
  type: 'job',
  one: 'Работа',
  many: 'Работы',
  icon: 'box',
  rows: () => JOBS,
  title: (r) => r.id,
  owner: () => 'Анна Берестова',
  status: { k: 'st' },
  files: [(r) => `Акт ${r.id}.pdf`],
  fields: [{ k: 'st', l: 'Состояние', t: 'select', opts: STATUSES }],
  cols: ['id', 'st'],
});

const HOUR = 3_600_000;
/**
 * The moments come with a time, as a bare day, as a date, and as a word that is no date at all.
 */
const DEALS = ['сегодня, 00:00', 'вчера, 17:52', 'вчера', dateStr(-90), dateStr(0), 'скоро'].map((t, i) => ({
  id: `С-${i}`,
  t,
}));

ent<(typeof DEALS)[number]>({
  type: 'bargain',
  one: 'Покупка',
  many: 'Покупки',
  icon: 'box',
  rows: () => DEALS,
  fields: [{ k: 't', l: 'Когда' }],
  cols: ['id'],
  began: 't',
  files: ['Чек.pdf'],
});

test('the past of a demo record begins when the record says, and nothing in it was before or is to come', () => {
  DB.init();
  for (const { id, t } of DEALS) {
    const { h, c, f } = xMeta('bargain', id);
    // The history has its newest entry first, so the last one is the creation.
    const made = h.at(-1)!.at;
    // 'скоро' can't be read as a date and skips this check, but the order of its entries is still
    // checked below.
    if (parseRu(t)) expect(sameDay(new Date(made), t), t).toBe(true);
    if (t.includes(':')) expect(hhmm(new Date(made))).toBe(t.slice(-5));
    // HOUR / 1e4 is 360 ms, a little slack for entries made at this very moment.
    for (const { at } of [...h, ...c, ...f]) expect(at >= made && at <= Date.now() + HOUR / 1e4, t).toBe(true);
  }
});

const KEYS = ['182 дня назад', 'вчера', dateStr(-90), dateStr(90)].map((changed, i) => ({ id: `К-${i}`, changed }));

ent<(typeof KEYS)[number]>({
  type: 'key',
  one: 'Ключ',
  many: 'Ключи',
  icon: 'box',
  rows: () => KEYS,
  fields: [{ k: 'changed', l: 'Сменён', t: 'date' }],
  cols: ['id'],
});

test('a demo record was there before anything that it tells of itself', () => {
  DB.init();
  const days = KEYS.map(({ id }) => (Date.now() - xMeta('key', id).h.at(-1)!.at) / 86_400_000);
  // Each record must be older than the date it tells: more than 182 days, 1 day and 90 days. A
  // date 90 days ahead asks for nothing but an age above 0.
  expect(days.map((age, i) => age > [182, 1, 90, 0][i])).toEqual([true, true, true, true]);
});

test('demo records have a past that leads to what they are, the same at every start', () => {
  DB.init();
  // The copies keep the first pasts as they were, whatever happens to the stored ones later.
  const pasts = () => JOBS.map(({ id }) => structuredClone(xMeta('job', id)));
  const first = pasts();
  for (const [i, { h, c, f }] of first.entries()) {
    const [made, ...steps] = h.toReversed();
    const days = (Date.now() - made.at) / 86_400_000;
    expect(made.k).toBe('create');
    expect(days > 3 && days < 43).toBe(true);
    // There are at most two steps, and no more than the status allows: none for Новая, one for В
    // работе, and two for Готова, though it is third from the start.
    expect(steps.length).toBeLessThanOrEqual(Math.min(i % 4, 2));
    if (i % 4) expect(steps.at(-1)!.to).toBe(JOBS[i].st);
    steps.forEach((step, at) => {
      expect(step.to).toBe(STATUSES[STATUSES.indexOf(step.from!) + 1]);
      // `at` counts steps from the oldest, so `h.at(-1 - at)` is the entry just before this step;
      // for the first step that is the creation.
      expect(step.at).toBeGreaterThan(h.at(-1 - at)!.at);
    });
    expect(c.every(({ at }) => at < Date.now())).toBe(true);
    expect(f.every(({ name }) => name === `Акт ${JOBS[i].id}.pdf`)).toBe(true);
  }
  // Without this the two checks with `every` would also pass on empty lists.
  expect(first.some(({ c }) => c.length) && first.some(({ f }) => f.length)).toBe(true);

  META.clear();
  const told = (metas: typeof first) =>
    metas.map(({ h, c, f }) => [h.map((e) => [e.who, e.to]), c.map((e) => e.text), f]);
  // The moments are left out of the comparison, as they are reckoned from now and differ between
  // two runs.
  const timeless = (value: unknown) => JSON.stringify(value, (key, part) => (key === 'at' ? undefined : part));
  expect(timeless(told(pasts()))).toBe(timeless(told(first)));

  // Nobody has said anything about what a person has just created.
  const { h, c, f } = xMeta('job', xCreate('job', { st: 'Готова' }).id);
  expect([h.length, c, f]).toEqual([1, [], []]);
});

test('the first change of a demo record adds itself to its past, and nothing else', () => {
  DB.init();
  META.clear();
  // Nothing has asked for the past of Р-1 yet, so it is made in the course of this change. It must
  // fit the status before it, Новая, which has a creation and no steps.
  xUpdate('job', 'Р-1', { st: 'На проверке' });
  expect(xMeta('job', 'Р-1').h.map(({ from, to }) => [from, to])).toEqual([
    ['Новая', 'На проверке'],
    [undefined, undefined],
  ]);
});
