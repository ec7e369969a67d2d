/*
 * Takes the processes hire, staff, ret, alarm and close through their steps and checks both what
 * the steps tell and which records they leave. A run comes from beginRun or, if already under way,
 * from runById; flowExec then does its next step until stepOf finds none. The tests share live
 * tables, so they compare with counts taken beforehand or read row 0, where a new record is
 * expected. Several go through a process twice, because a second run must neither reuse the
 * records of the first nor book the same thing again.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { ADVREPS, BANK_STMT, CANDS, CLOSE_STEPS, JOURNAL, OC_BASES, OC_LOG, OS_WORKERS, type ProcessRun } from '#data';
import { $$, addDays, closeToast, dDiff, dStore, monthDay, S, sum, today0 } from '#kit';
import type { Step } from '#messenger/processes/process.ts';
import { FLOW_BY } from '#messenger/processes/processes.ts';
import { beginRun, flowExec, runById, stepOf } from '#messenger/processes/runs.ts';
import { shiftsOf } from '#record-types/outstaffing/hours.ts';
import { assign } from '#record-types/outstaffing/planning.ts';
import { DB, ENT, xCreate, xDelete, xGet, xUpdate } from '#records';
import { personaApply } from '#roles/switching/apply.ts';
import { LIVE_HOOKS } from '#shell';
import { pause } from '../page/pause.ts';
import { said } from '../record-types/by-hand.ts';
import { restart } from '../records/restart.ts';
import { expectSaveable } from './saveable.ts';

S.logged = true;

/** Goes through the rest of a run. Returns what the steps have told. */
function finish(run: ProcessRun, beforeStep?: (step: Step) => void): string[] {
  // A refused step returns undefined and leaves the run where it was. The replace below then
  // throws, so a refusal fails the test instead of keeping this loop going forever.
  const told: string[] = [];
  for (let step = stepOf(run); step; step = stepOf(run)) {
    beforeStep?.(step);
    // Sums may be written with non-breaking spaces. \s matches those too, so the expected texts
    // can use plain ones, as in '388 800 ₽'.
    told.push(flowExec(run)!.replace(/\s/g, ' '));
  }
  return told;
}

/**
 * The run is returned after its last step, so its ctx already holds the ids of what the steps have
 * made.
 */
const walk = (flow: string): [ProcessRun, string[]] => {
  const run = beginRun(FLOW_BY[flow]!, 'Новый экземпляр');
  return [run, finish(run)];
};

// Two tests below fake the date. Without this, a failing one would pass its clock on to the next
// test.
afterEach(() => void vi.useRealTimers());

beforeEach(() => {
  for (const message of $$('.toast')) closeToast(message);
});

/**
 * Reads the quantity anew at each call, so a test can subtract an earlier value from it.
 */
const stock = (): number => xGet('sku', 'EL-1042')!.qty;

test('hire: each run finds another person for a vacancy of its own, with account and pass', async () => {
  const names = [1, 2].map(() => {
    const [{ ctx }, told] = walk('hire');
    const employee = xGet('employee', ctx.emp)!;
    const { name } = employee;
    expect(told).toEqual([
      `Вакансия ${ctx.vac} открыта`,
      `Оффер принят: ${name}`,
      'Сотрудник оформлен, ЕФС-1 отправлена в СФР',
      'Доступы выданы по роли',
      'Пропуск оформлен',
      'Первый день запланирован',
    ]);
    // A candidate points to the vacancy by its title t and not by its id. Two runs with the same
    // title would therefore find each other's candidates.
    const vacancy = xGet('vacancy', ctx.vac)!;
    expect(vacancy.st).toBe('closed');
    expect(CANDS.find(({ v }) => v === vacancy.t)).toMatchObject({ n: name, st: 'hired' });
    expect(employee).toMatchObject({ persona: 'manager', arole: 'Менеджер' });
    expect(ENT.visitor!.rows()[0]).toMatchObject({ n: name, st: 'plan' });
    return [name, employee.email, vacancy.t];
  });
  // Name, email and vacancy title, in the order returned above, must each differ between the two
  // runs.
  for (const i of [0, 1, 2]) expect(names[0][i]).not.toBe(names[1][i]);
  await pause();
  expect(said()).toEqual([]);
  expectSaveable();
});

test('staff: six workers come, are confirmed, billed and paid, and nobody works two shifts at once', async () => {
  const workers = OS_WORKERS.length;
  for (const _ of [1, 2]) {
    const [{ ctx }, told] = walk('staff');
    expect(told).toEqual([
      `Заявка ${ctx.os} в подборе`,
      'Подобрано 6 из 6',
      '6 исполнителей на объекте',
      'Табель подтверждён: 216 часов',
      'Выплачено 388 800 ₽, выставлен счёт на 540 000 ₽',
    ]);
    const order = xGet('osorder', ctx.os)!;
    const shifts = shiftsOf(order);
    // Six workers with three shifts each give 18 shifts, and 18 shifts of 12 hours give 216. The
    // told sums rest on these hours: 388 800 is 216 × 1800 and 540 000 is 216 × 2500.
    expect([order.filled, order.st, shifts.length, sum(shifts.map(({ hrs }) => hrs))]).toEqual([6, 'closed', 18, 216]);
    expect(shifts.every(({ date, ok }) => ok && dDiff(date)! <= 0)).toBe(true);
    expect(xGet('invoice', ENT.invoice!.rows()[0].id)).toMatchObject({ cl: order.cl, sum: 540_000, st: 'wait' });
  }
  // Six new workers per run: the second run does not take those of the first, though they are free
  // again.
  expect(OS_WORKERS.length - workers).toBe(12);
  // Payment moves what was earned to paid, so earn is back at 0. Each worker has a sixth of 388
  // 800, which is 64 800.
  expect(OS_WORKERS.filter(({ paid }) => paid).map(({ earn, paid, st }) => [earn, paid, st])).toEqual(
    Array(12).fill([0, 64_800, 'free']),
  );
  expect(said()).toEqual([]);
  expectSaveable();
});

test('staff: whoever was picked by hand comes on all days, and is free afterwards', () => {
  const run = beginRun(FLOW_BY.staff!, '');
  flowExec(run);
  // Chosen before assign changes their state. The array holds the rows themselves, so the last
  // check sees what the run has made of them.
  const picked = OS_WORKERS.filter(({ pos, st }) => pos === 'Грузчик' && st === 'free');
  assign(xGet('osorder', run.ctx.os)!, picked);
  // One step is done already, so index 2 here is the fourth step of the process, the timesheet. It
  // still comes to 216 hours with workers picked by hand.
  expect(finish(run)[2]).toBe('Табель подтверждён: 216 часов');
  expect(picked.map(({ st, cl }) => [st, cl])).toEqual(picked.map(() => ['free', '']));
});

test('ret: the goods come in and go out to their supplier once, and the client has the money', () => {
  for (const _ of [1, 2]) {
    const had = stock();
    const run = beginRun(FLOW_BY.ret!, '');
    const { ctx } = run;
    // Stops after three of the five steps, because the two returned pieces are in stock only until
    // the supplier's return takes them out again.
    const told = [1, 2, 3].map(() => flowExec(run));
    expect(told).toEqual([`Обращение ${ctx.tk} создано`, `Возврат ${ctx.ret} на проверке`, 'Брак подтверждён']);
    expect([xGet('retc', ctx.ret)!.st, stock() - had]).toEqual(['accepted', 2]);
    const [money, sent] = finish(run);
    const back = ENT.retsp!.rows()[0];
    // Compares digits alone, so the currency sign and the grouping of thousands do not matter.
    expect(money.replace(/\D/g, '')).toBe(String(xGet('retc', ctx.ret)!.sum).replace(/\D/g, ''));
    expect(sent).toBe(`Возврат поставщику ${back.id} отправлен`);
    expect([xGet('retc', ctx.ret)!.st, back.st, stock() - had]).toEqual(['refunded', 'sent', 0]);
    expect(xGet('ticket', ctx.tk)!.st).toBe('closed');
  }
  expect(said()).toEqual([]);
  expectSaveable();
});

test('alarm: the incident is closed, and money that is in the books settles the claim', () => {
  for (const _ of [1, 2]) {
    const [{ ctx }, told] = walk('alarm');
    expect(told).toEqual([
      `Происшествие ${ctx.inc} зарегистрировано`,
      'Акт закрыт, видео в деле',
      `Претензия ${ctx.claim} направлена`,
      'Возмещено 420 000 ₽',
    ]);
    expect([xGet('sinc', ctx.inc)!.st, xGet('lcase', ctx.claim)!.st]).toEqual(['closed', 'settled']);
    expect(JOURNAL[0]).toMatchObject({ dt: '51', sum: 420_000, st: 'posted' });
  }
  expect(said()).toEqual([]);
  expectSaveable();
});

test('close: all lines and reports are booked, once, and the month before is closed', () => {
  const until = dStore(monthDay(today0(), 0, 0));
  const [entries, exchanges] = [JOURNAL.length, OC_LOG.length];
  // Each bank line not yet matched and each report still at 'check' is to give one journal entry.
  // They are counted now because the first run changes these states.
  const open = BANK_STMT.filter(({ st }) => st !== 'match').length + ADVREPS.filter(({ st }) => st === 'check').length;
  for (const _ of [1, 2]) {
    const [, told] = walk('close');
    expect(told).toEqual([
      'Выписки разнесены',
      'Отчёты проверены',
      `Дата запрета: ${until}`,
      'P&L утверждён',
      'Отчёт за месяц готов',
    ]);
    // Holds after both rounds: the second run finds nothing open and adds no entry. The exchange
    // log, checked below, does grow with each run.
    expect(JOURNAL.length - entries).toBe(open);
  }
  expect([OC_BASES[0].lock, OC_LOG.length - exchanges]).toEqual([until, 2]);
  expect(said()).toEqual([]);
  expectSaveable();
});

test('runs that were under way go on with what they are about, also after a restart', async () => {
  const hire = runById('ПР-0409')!;
  flowExec(hire);
  expect(xGet('vacancy', 'vc105')!.st).toBe('closed');
  await restart();
  // Looks the run up again by its id, so that what goes on is the run as restored and not the
  // object held from before the restart.
  const run = runById('ПР-0409')!;
  finish(run);
  expect(ENT.visitor!.rows()[0].n).toBe(xGet('employee', run.ctx.emp)!.name);
  expect(finish(runById('ПР-0410')!)).toHaveLength(3);
});

test.each(['hire', 'staff', 'ret', 'alarm', 'close'])('%s: whoever does a step may do all of it', (flow) => {
  const [, told] = walk(flow);
  // Puts the data back, so that the second run meets the same records and gives the same ids.
  // Otherwise the told texts could not be equal.
  DB.reset();
  const run = beginRun(FLOW_BY[flow]!, '');
  // Takes on the role of each step just before it is done. A step that needs more rights than its
  // role has would tell something else or fail.
  expect(finish(run, ({ role }) => personaApply(role))).toEqual(told);
  personaApply();
});

test('four days between two steps lead to the same', () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval'] });
  const later = () => {
    // The clock must move first, since the new day and the hooks work from the date. finish calls
    // this before the first step as well, so five steps span twenty days.
    vi.setSystemTime(addDays(new Date(), 4));
    DB.newDay();
    for (const hook of LIVE_HOOKS) hook();
  };
  const run = beginRun(FLOW_BY.staff!, '');
  // The first text is left out because it contains the id of the order.
  expect(finish(run, later).slice(1)).toEqual([
    'Подобрано 6 из 6',
    '6 исполнителей на объекте',
    'Табель подтверждён: 216 часов',
    'Выплачено 388 800 ₽, выставлен счёт на 540 000 ₽',
  ]);
  expect(xGet('osorder', run.ctx.os)).toMatchObject({ st: 'closed', filled: 6 });
});

test.each([
  ['on the fourth of a month, all steps of the last one are done', 4, true],
  ['on the twentieth, the accounting is at the present month', 20, false],
])('%s', (_, day, isClosed) => {
  vi.useFakeTimers({ toFake: ['Date'] });
  // setDate returns the timestamp of that day in the current month, which is what setSystemTime
  // takes.
  vi.setSystemTime(new Date().setDate(day));
  DB.newDay();
  finish(runById('ПР-0410')!);
  expect(CLOSE_STEPS.every(({ d }) => d)).toBe(isClosed);
});

test('what people have done or refused between two steps holds', () => {
  const [hire, ret, alarm] = ['hire', 'ret', 'alarm'].map((flow) => {
    const run = beginRun(FLOW_BY[flow]!, '');
    flowExec(run);
    return run;
  });
  // The second step has an offer accepted. That candidate is then rejected and another hired by
  // hand, and the third step must make the employee from the latter.
  flowExec(hire);
  const v = xGet('vacancy', hire.ctx.vac)!.t;
  xUpdate('candidate', CANDS.find((r) => r.v === v)!.id, { st: 'rej' });
  const { n } = xCreate('candidate', { n: 'Яна Ольховская', v, st: 'hired' });
  flowExec(hire);
  expect(xGet('employee', hire.ctx.emp)!.name).toBe(n);
  xDelete('employee', hire.ctx.emp);
  flowExec(ret);
  xUpdate('retc', ret.ctx.ret, { st: 'rej' });
  // Neither run can go on: the employee is deleted and the return is refused. flowExec gives
  // undefined and i stays at the number of steps done, 3 and 2.
  expect([hire, ret].map((run) => [flowExec(run), run.i])).toEqual([
    [undefined, 3],
    [undefined, 2],
  ]);
  // The step that closes the incident must keep a text that someone has entered already.
  xUpdate('sinc', alarm.ctx.inc, { act: 'Витрину закрыли щитом' });
  flowExec(alarm);
  expect(xGet('sinc', alarm.ctx.inc)).toMatchObject({ st: 'closed', act: 'Витрину закрыли щитом' });
});
