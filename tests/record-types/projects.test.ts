/*
 * Checks what changes along with a task or project: finishing a task ticks its checklist, a passed
 * deadline overrides a project's health, and deleting a project leaves its tasks without one. The
 * checklist cases start from a task with one of three steps ticked and count the ticks afterwards.
 * The tests share the global TASKS and PROJECTS lists, so the one that empties TASKS and the one
 * that deletes a project put the rows back at their end.
 */
import { afterEach, expect, test } from 'vitest';
import { PROJECTS, TASKS, type Task } from '#data';
import { $, A, closeModal, dateStr, refill, S, topModal } from '#kit';
import '#record-types/projects/project.ts';
import '#record-types/projects/task.ts';
import { ENT, type Row, undo, xCreate, xDelete, xDup, xEnter, xSetStatus, xUpdate } from '#records';
import { act } from './by-hand.ts';

const steps = [true, false, false].map((d, i) => ({ t: `Шаг ${i + 1}`, d }));
const task = (values: Partial<Task> = {}): Task => xCreate('task', { t: 'Пробная', st: 'doing', cl: steps, ...values });
const done = ({ cl }: Task) => cl.filter(({ d }) => d).length;

afterEach(() => closeModal(true));

// Each way to finish is a function, so the task is created inside the running test and not while
// the table is built.
test.each<[string, () => Task]>([
  [
    'by its status',
    () => {
      const r = task();
      xSetStatus('task', r.id, 'done');
      return r;
    },
  ],
  [
    'in its form',
    () => {
      const r = task();
      xEnter('task', r.id, { st: 'done', est: 5 }, () => 'Сохранено');
      return r;
    },
  ],
  ['before it was written down', () => task({ st: 'done' })],
])('a task that is finished %s has nothing left to do', (_, finish) => {
  expect(done(finish())).toBe(3);
});

test('taking a finished task back brings back what was left to do', () => {
  const r = task();
  xSetStatus('task', r.id, 'done');
  undo();
  expect([r.st, done(r)]).toEqual(['doing', 1]);
});

test('what is added to a finished task stays to be done', () => {
  const r = task({ st: 'done' });
  xUpdate('task', r.id, { cl: [...r.cl, { t: 'Ещё одно', d: false }] });
  // This second update touches no step. It would tick the open one if the rule applied to being
  // finished rather than to becoming finished.
  xUpdate('task', r.id, { est: 8 });
  expect(done(r)).toBe(3);
});

test('the copy of a finished task has everything before it', () => {
  const copy = xDup('task', task({ st: 'done' }).id) as unknown as Task;
  expect([copy.st, copy.cl.length, done(copy)]).toEqual(['todo', 3, 0]);
});

test('a task gets the number after the highest one, whatever the ids look like', () => {
  TASKS.push({ ...TASKS[0], id: 'P8-17' });
  expect(task().id).toBe('LM-818');
  // Emptying the array in place keeps it the same list for other modules. With no ids to go by,
  // numbering starts at 1; refill then puts the old rows back.
  const kept = TASKS.splice(0);
  expect(task().id).toBe('LM-1');
  refill(TASKS, kept);
});

test.each([
  [dateStr(2), dateStr(9)],
  ['', dateStr(7)],
])('a task due "%s" is put off by a week', (due, later) => {
  const r = task({ due });
  act('task', r, 'Отложить на неделю');
  expect(r.due).toBe(later);
});

test('a project past its deadline is late, whatever somebody thinks of it, until it is done or has more time', () => {
  const r = xCreate('project', { n: 'Пробный', biz: 'tech', due: dateStr(-1), health: 'warn' });
  expect(r.health).toBe('err');
  xSetStatus('project', r.id, 'ok', { byHand: true });
  expect(r.health).toBe('err');
  // With more time the health is the warn given at creation, so the ok set by hand while late was
  // not kept. Progress of 100 lifts the lateness too, though the deadline is five days past.
  xUpdate('project', r.id, { due: dateStr(5) });
  expect(r.health).toBe('warn');
  xUpdate('project', r.id, { due: dateStr(-5) });
  xUpdate('project', r.id, { prog: 100 });
  expect(r.health).toBe('warn');
});

test('a project begins on the day when it is created, and its spending is held against its budget', () => {
  const r = xCreate('project', { n: 'Пробный', biz: 'tech', due: dateStr(10) });
  expect(r).toMatchObject({ start: dateStr(0), spent: 0, budget: 0 });
  // check returns faults keyed by field, or nothing. Spending 101 of 100 is wrong, 100 of 100 is
  // not, and a budget of 0 sets no limit.
  const wrong = (budget: number, spent: number) =>
    Object.keys(ENT.project!.check!({ budget, spent }, { t: 'project', mode: 'edit' }) ?? {});
  expect([wrong(100, 101), wrong(100, 100), wrong(0, 101)]).toEqual([['spent'], [], []]);
});

test('the tasks of a deleted project stay, and new ones no longer go there', () => {
  const r = task({ pr: S.proj });
  const place = () => ENT.task!.sub!(r as unknown as Row);
  expect(place()).toBe(`${r.id} · Tarvik Mirel 3.0: единая панель`);
  xDelete('project', S.proj);
  expect(place()).toBe(`${r.id} · Без проекта`);
  A.newTask!(document.body);
  // PROJECTS[0] is read after the deletion, so it is a project that still exists, and the new
  // task's form has to suggest it.
  expect($('[data-fk=pr] .pick', topModal())!.textContent).toContain(PROJECTS[0].n);
  undo();
});
