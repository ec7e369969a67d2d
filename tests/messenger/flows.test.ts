/*
 * Drives runs of business processes through the buttons of the page and checks them three ways:
 * what is drawn, what the run record holds, and what a restart brings back. A run's i counts the
 * steps done, so it is also the index of the next step; the list shows it as done of all, the
 * diagram as the number of the next. FLOW_RUNS is the shared list that the buttons change, with
 * new runs put in front. Since drawing follows a click with a delay, tests await drawn before they
 * read the page.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import '../records/anew.ts';
import { FLOW_RUNS } from '#data';
import { $, $$ } from '#kit';
import { FLOW_BY, FLOWS } from '#messenger/processes/processes.ts';
import { beginRun, runById } from '#messenger/processes/runs.ts';
import { openFlow } from '#messenger/processes/shown.ts';
import { ENT, xRoleSet, xUpdate } from '#records';
import { personaApply } from '#roles/switching/apply.ts';
import { go } from '#shell';
import { drawn } from '../page/drawn.ts';
import { figures, text, words } from '../page/read.ts';
import { resize } from '../page/resize.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

// Puts back console.error and the process step that one test replaces, even when that test fails
// halfway.
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
  personaApply();
});

/**
 * Looks the buttons up anew at each call, because a redraw may replace them. The whole label must
 * match, not a part of it.
 */
const buttons = (label: string) => $$<HTMLButtonElement>('#view .btn').filter((el) => words(el) === label);
const lines = () => $$('#flow-runs tbody tr').map(words);

test('a run goes on from the list and from its diagram, whatever is pressed twice, and outlasts a restart', async () => {
  start('flows', { tab: 'runs' });
  // Two clicks on one button may move the run by one step only. It begins with three steps done,
  // and the list then shows 4/9, not 5/9.
  await userEvent.dblClick(buttons('Следующий шаг')[0]);
  await drawn();
  expect(lines()[0]).toMatch(/ПР-0412.* 4\/9.*Азиз/);
  expect(text('.toast')).toMatch(/^Отгружает: реализация и УПД: /);

  // The same button in a window that hasn't heard of it yet.
  const stale = buttons('Следующий шаг')[0].cloneNode(true) as HTMLElement;
  // The copy was taken before this click, so it still carries the data of the step that is now
  // done. A clone has no listeners of its own; its click is heard further up, which is why it is
  // put into the document. The real click takes i from 4 to 5 and the stale one must leave it
  // there.
  buttons('Следующий шаг')[0].click();
  document.body.append(stale);
  stale.click();
  stale.remove();
  expect(runById('ПР-0412')).toMatchObject({ i: 5, st: 'run' });

  go('flows', 'map');
  expect(text('.flow-step h3')).toBe('Шаг 6 из 9');
  // Four presses, for i from 5 to 8, do the sixth to the ninth step. The button is looked up each
  // time, after the page is drawn again.
  for (let i = 5; i < 9; i++) {
    buttons('Выполнить шаг')[0].click();
    await drawn();
  }
  // Another run that isn't finished doesn't take its place.
  expect([text('.panel h3'), text('.flow-step h3')]).toEqual([
    'Экземпляр ПР-0412 · Velmora Home, B2B-2043',
    'Шаг 9 из 9',
  ]);
  // Once i has reached 9 there is no next step, so nothing is marked as current and the button to
  // go on is gone.
  expect([$$('.flow .done').length, $$('.flow .now').length, buttons('Выполнить шаг').length]).toEqual([9 + 8, 0, 0]);

  // A deep copy, so that the comparison can't be of an object with itself, should the restart keep
  // or change the old one. The other run must still be at i 4, untouched by the steps done here.
  const before = structuredClone(runById('ПР-0412'));
  await restart();
  expect(runById('ПР-0412')).toEqual(before);
  expect(runById('ПР-0411')).toMatchObject({ i: 4 });
});

test('a new run stands before the others, also after a restart', async () => {
  start('flows', { tab: 'map' });
  // The second pass matters for the order: the newer run must stand before the one just started,
  // not merely before those from the beginning.
  for (const id of ['ПР-418', 'ПР-419']) {
    buttons('Запустить новый')[0].click();
    await drawn();
    expect(text('.panel h3')).toBe(`Экземпляр ${id} · Новый экземпляр`);
  }
  const ids = ['ПР-419', 'ПР-418', 'ПР-0412', 'ПР-0411', 'ПР-0409', 'ПР-0405', 'ПР-0410'];
  expect(FLOW_RUNS.map(({ id }) => id)).toEqual(ids);
  await restart();
  expect(FLOW_RUNS.map(({ id }) => id)).toEqual(ids);
  go('flows', 'list');
  // The 6 is made up of the four runs that were in progress and the two begun above.
  expect(figures()).toEqual(['7', '6', '8%', '31 ч']);
});

test.each([
  ['company', 'ПР-0412', 'Velmora Home', 'Velmora Living, B2B-2043'],
  ['supplier', 'ПР-0411', 'Arvelo Coffee', 'Velmora Living, ЗП-2206'],
])('a run follows its %s to another name', async (type, id, name, then) => {
  const { rows, key } = ENT[type]!;
  // The row is found by its present name and changed under the key field that its type declares,
  // so one body serves both types. In the expected text only the company changes; the number after
  // it stays.
  xUpdate(type, rows().find(({ n }) => n === name)![key], { n: 'Velmora Living' });
  expect(runById(id)!.who).toBe(then);
  await restart();
  expect(runById(id)!.who).toBe(then);
});

test('a step that fails is told of and can be done again, with what it has made so far', async () => {
  const said = vi.spyOn(console, 'error').mockImplementation(() => {});
  const step = vi.spyOn(FLOW_BY.close!.steps[2], 'run');
  // Fails once, and only after writing to the object it is given. That shows whether a
  // half-finished step keeps its result: afterwards i is still 2, while ctx holds what was made,
  // also after a restart.
  step.mockImplementationOnce((made) => {
    made.inc = 'made';
    throw new Error('no room');
  });
  start('flows');
  openFlow('close', 'ПР-0410');
  buttons('Выполнить шаг')[0].click();
  await drawn();
  // The message is cut to its first five characters, because the name of the step follows them.
  // The error must also have reached the console exactly once.
  expect([text('.flow-step h3'), text('.toast.err')?.slice(0, 5), said.mock.calls.length]).toEqual([
    'Шаг 3 из 5',
    'Шаг «',
    1,
  ]);
  await restart();
  expect(runById('ПР-0410')).toMatchObject({ i: 2, ctx: { inc: 'made' } });
});

// Columns are the persona, whether it may begin a new run, and the runs it may move on, in the
// order of the list.
test.each([
  ['owner', true, ['ПР-0412', 'ПР-0411', 'ПР-0409', 'ПР-0410']],
  // Those who may only look do what is for their own role.
  ['wh', false, ['ПР-0412', 'ПР-0411']],
  ['courier', false, []],
])('what there is to do for %s', async (persona, mayBegin, runs) => {
  personaApply(persona);
  start('flows', { tab: 'runs' });
  expect(buttons('Следующий шаг').map((el) => el.dataset.id)).toEqual(runs);
  // The buttons that aren't there do nothing either.
  const press = (a: string, data: object) => {
    // Builds the button that the page doesn't offer, with the same action and data. This proves
    // that the action itself checks the role, since hiding a button alone would let the click
    // through.
    const el = Object.assign(document.createElement('button'), { type: 'button' });
    Object.assign(el.dataset, { a, ...data });
    document.body.append(el);
    el.click();
    el.remove();
  };
  // Goes through a copy, so a press that alters the list can't make the loop skip a run or take
  // one twice.
  for (const { id, i } of [...FLOW_RUNS]) press('flowDo', { id, i });
  // A run that has moved is known by its last log entry, whose second item is a time less than a
  // minute old. The runs that were refused keep their older entries.
  expect(FLOW_RUNS.filter(({ log }) => Date.now() - log.at(-1)![1] < 60_000).map(({ id }) => id)).toEqual(runs);
  press('flowStart', { id: 'o2c' });
  // Five runs are there at first; a persona that may begin one makes it six, for the others it
  // stays at five.
  expect(FLOW_RUNS.length).toBe(mayBegin ? 6 : 5);
  go('flows', 'map');
  expect(buttons('Запустить новый').length).toBe(mayBegin ? 1 : 0);
});

test('the owner who tries out a role moves nothing on with it', () => {
  start('flows', { tab: 'runs' });
  // While a role is tried out, all five runs can still be read but none can be moved on. With null
  // the owner is back, and so are the four buttons.
  xRoleSet(5);
  expect([lines().length, buttons('Следующий шаг').length]).toEqual([5, 0]);
  xRoleSet(null);
  expect(buttons('Следующий шаг').length).toBe(4);
});

test('in a small window, each department has its column, each step its line, and no word is cut', async () => {
  // Positions can't be measured without the styles, so they are on for this test; its last line
  // turns them off again.
  for (const sheet of document.styleSheets) sheet.disabled = false;
  await resize(1024, 640);
  start('flows', { tab: 'map' });
  for (const { id, lanes, steps } of FLOWS) {
    openFlow(id);
    const heads = $$('.flow .lanes > b');
    const boxes = $$('.flow li > button');
    expect([heads.map(words), boxes.length]).toEqual([lanes, steps.length]);
    for (const [i, box] of boxes.entries()) {
      // The box of a step is compared with the heading of its own lane: it must lie strictly
      // between the left and right edges of that column.
      const [{ left, right, top }, column] = [box, heads[steps[i].lane]].map((el) => el.getBoundingClientRect());
      expect([left > column.left, right < column.right]).toEqual([true, true]);
      // Each box begins below the end of the one before, so no two steps share a line. The first
      // has none before it and is compared with 0.
      expect(top).toBeGreaterThan(boxes[i - 1]?.getBoundingClientRect().bottom ?? 0);
    }
    // The mark of its state stands out of the corner of a box.
    expect([...heads, ...boxes].filter((el) => el.scrollWidth > el.offsetWidth + 4).map(words)).toEqual([]);
  }
  // The diagram goes along with the run, and nothing covers the step that is next.
  openFlow('o2c', 'ПР-0412');
  buttons('Выполнить шаг')[0].click();
  await drawn();
  const [next, more] = ['.flow .now', '.flow-step'].map((one) => $(one)!.getBoundingClientRect());
  // The next step must lie more than 100 pixels below the top of the window and end above the
  // panel with its details.
  expect([next.top > 100, next.bottom < more.top]).toEqual([true, true]);
  for (const sheet of document.styleSheets) sheet.disabled = true;
});

test('thousands of runs are no longer on the page than a few', async () => {
  // The remainder spreads the runs evenly over seven processes. With 3000 of them, fewer than 200
  // rows may be drawn.
  for (let i = 0; i < 3000; i++) beginRun(FLOWS[i % 7], `Клиент ${i}`);
  start('flows', { tab: 'runs' });
  await drawn();
  expect($$('#flow-runs tbody tr').length).toBeLessThan(200);
});
