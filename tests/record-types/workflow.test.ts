/*
 * Runs workflow records by hand, creates new ones and looks at the actions offered for them. The
 * demo data are set up once for all the tests, while the timers are faked before each test and
 * given back after it, so time passes for a run only where a test advances it.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { WORKFLOWS } from '#data';
import { $$ } from '#kit';
import { runNow } from '#record-types/access/manual-run.ts';
import { showInBuilder } from '#record-types/access/workflow.ts';
import { DB, ENT, ownActs, type Row, xCreate, xGet, xOpts } from '#records';
import { restart } from '../records/restart.ts';

beforeAll(() => DB.init());
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test.each([
  ['w5', { runs: 1, ok: 100 }],
  ['w7', { runs: 59, ok: 96.6 }],
])('a run of %s by hand counts once, also when the window closes meanwhile', async (id, after) => {
  runNow(xGet('workflow', id)!);
  // The second call comes before any time has passed, and must not count as a run of its own.
  runNow(xGet('workflow', id)!);
  // Dropping the pending timers stands for the closed window: the 5 seconds below can't complete
  // the run through a timer that was set before the restart.
  await restart(() => vi.clearAllTimers());
  vi.advanceTimersByTime(5000);
  expect(xGet('workflow', id)).toMatchObject({ ...after, last: expect.stringMatching(/^сегодня, /) });
});

test('a new scenario has not run, and keeps what should happen', async () => {
  const r = xCreate('workflow', { n: 'Проба', trig: 'Свой', on: false, desc: 'Завтра придёт заказ' });
  expect(r).toMatchObject({ runs: 0, ok: 0, last: 'не запускался' });
  expect(xOpts(ENT.workflow!.F.trig!, r as unknown as Row).map(([id]) => id)).toHaveLength(11);
  await restart();
  expect(xGet('workflow', r.id)!.desc).toBe('Завтра придёт заказ');
});

test('the builder is offered as soon as there is one', () => {
  const offered = () => ownActs('workflow', WORKFLOWS[0] as unknown as Row).map(({ l }) => l);
  expect(offered()).not.toContain('Открыть конструктор');
  // The hook is shared by the whole module, and the offer depends on its presence, so it is unset
  // again at the end.
  showInBuilder.now = vi.fn();
  expect(offered()).toContain('Открыть конструктор');
  const r = xCreate('workflow', { n: 'Вторая', trig: 'Свой' });
  $$('.toast button').at(-1)!.click();
  expect(showInBuilder.now).toHaveBeenCalledWith(r);
  showInBuilder.now = undefined;
});
