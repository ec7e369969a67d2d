/*
 * Checks how an audit gets its points, its score and the tasks that follow from it. A point in
 * `cl` is true when met, false when violated and null while open, and the score is worked out from
 * these whenever the list is updated. The tests set the points through `judge` or by clicks in the
 * record panel, then read the record, its history and the messages.
 */
import { afterEach, expect, test } from 'vitest';
import { AUDITS, type Audit, PEOPLE, TASKS } from '#data';
import { $, $$, closeDrawer, DRAWER, dateStr } from '#kit';
import '#record-types/office/audit.ts';
import '#record-types/projects/project.ts';
import '#record-types/projects/task.ts';
import { xCreate, xDup, xMeta, xOpen, xSetStatus, xUpdate } from '#records';
import { act, said } from './by-hand.ts';

const audit = (values: Partial<Audit> = {}): Audit =>
  xCreate('audit', { obj: 'Склад Москва', kind: 'Санитария', date: dateStr(0), ...values });
/**
 * Replaces the whole list through xUpdate, because the score has to follow the change. The names
 * count from 0, so the third point is «Пункт 2».
 */
const judge = (r: Audit, ...results: (boolean | null)[]) => xUpdate('audit', r.id, { cl: results.map((d, i) => ({ t: `Пункт ${i}`, d })) });

afterEach(() => {
  closeDrawer();
  // `said` reads whatever messages are on the page, so old ones must not stay.
  $('.toasts')?.replaceChildren();
});

test.each([
  ['Санитария', 4],
  ['Стандарты сервиса', 5],
  ['Новый вид', 2],
])('a check of the kind "%s" begins with its %i points, and none is judged yet', (kind, points) => {
  const r = audit({ kind });
  // Null and not false: a point that nobody has looked at is no violation.
  expect(r.cl.map(({ d }) => d)).toEqual(Array(points).fill(null));
  expect([r.st, r.score]).toEqual(['plan', 0]);
});

// Open points are left out of the count: two met and three open give 100, not 40. Two met of three
// judged give 66.7, rounded to 67. With nothing judged the score is 0, not a division by zero.
test.each([
  [[true, true, true, false], 75],
  [[true, true, null, null, null], 100],
  [[false, true, true], 67],
  [[null], 0],
])('%j scores %i', (results, score) => {
  const r = audit();
  judge(r, ...results);
  expect(r.score).toBe(score);
});

test('in the record panel, points are met, violated or still open', async () => {
  const r = audit();
  xOpen('audit', r.id);
  const press = async (name: string, i: number) => {
    // The button is looked up for each press, as the panel may have been redrawn since the last
    // one.
    $(`[data-a=auJudge][data-v=${name}][data-i="${i}"]`, DRAWER)!.click();
    await Promise.resolve();
  };
  await press('Норма', 0);
  await press('Нарушение', 2);
  expect(r.cl.map(({ d }) => d)).toEqual([true, null, false, null]);
  expect(xMeta('audit', r.id).h[0]).toMatchObject({ f: 'cl', from: 'Хранение продуктов', to: 'нарушение' });
  expect($$('[data-a=auJudge].on', DRAWER).map((el) => el.dataset.v)).toEqual(['Норма', 'Нарушение']);

  xSetStatus('audit', r.id, 'done');
  // One met and one violated, with two still open, make 50%.
  expect(said()).toContain('Итоговая оценка 50%');
  const copy = xDup('audit', r.id) as unknown as Audit;
  // A copy keeps the wording of the points but none of the judgements, and is planned for
  // tomorrow.
  expect(copy).toMatchObject({ st: 'plan', score: 0, date: dateStr(1), cl: r.cl.map(({ t }) => ({ t, d: null })) });
});

test.each([
  ['Склад Москва', 'Начальник склада'],
  ['Tarvik Café, Мясницкая 24', 'Операционный директор Tarvik Café'],
])('each violation at "%s" becomes a task of the post "%s"', (obj, post) => {
  const r = audit({ obj });
  // Points 0 and 2 are violated, so two tasks are due. The met and the open point bring none, and
  // the task for point 2, made last, stands first.
  judge(r, false, true, false, null);
  const { length } = TASKS;
  act('audit', r, 'Задачи по нарушениям');
  expect(TASKS).toHaveLength(length + 2);
  const who = PEOPLE.find(({ role }) => role === post)!.name;
  expect(TASKS[0]).toMatchObject({ t: `Устранить: Пункт 2 (${obj})`, who, p: 1, due: dateStr(3), tags: ['качество'], cl: [] });
  expect(said()).toContain('Создано 2 задачи с контролем через 3 дня');
  expect(AUDITS).toContain(r);
});
