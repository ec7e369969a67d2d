/*
 * Checks how contracts, powers of attorney and legal cases behave when people act on them and when
 * time passes. The tests create records, press their actions by name through the helpers of
 * by-hand.ts, and read back states, dates and messages. Signing finishes later on a timer, so
 * those tests fake the timeouts; the test of terms fakes the date instead and runs the live hooks
 * itself. The data is reset before each test, and several expected numbers and counts rely on
 * that.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { CONTRACTS, type Contract, ITASSETS, LCASES, PEOPLE, POAS } from '#data';
import { $$, addDays, dateStr, sameDay, today0 } from '#kit';
import '#record-types/it/equipment.ts';
import '#record-types/legal/case.ts';
import '#record-types/legal/contract.ts';
import '#record-types/legal/power-of-attorney.ts';
import { handWork } from '#record-types/staff/successor.ts';
import { DB, ENT, type Row, undo, xCreate, xDelete, xEnter, xGet, xMeta, xSetField, xSetStatus, xUpdate } from '#records';
import { LIVE_HOOKS } from '#shell';
import { restart } from '../records/restart.ts';
import { act, offered, said } from './by-hand.ts';

beforeAll(() => DB.init());
beforeEach(() => DB.reset());
// The tests fake either timeouts or the date, so real time is put back here. A toast left in the
// page would still be there for the next test.
afterEach(() => {
  vi.useRealTimers();
  for (const el of $$('.toast')) el.remove();
});

/**
 * By default a contract waits for its signature and ends in 90 days, far outside the 30 days that
 * count as soon. The given values come last and win.
 */
const contract = (values: Partial<Contract> = {}): Contract =>
  xCreate('contract', { t: 'Поставка чая', cp: 'Orbifit', kind: 'Поставка', end: dateStr(90), st: 'sign', ...values });

const SIGNED = 'Договор подписан УКЭП и отправлен контрагенту через ЭДО';

test('a contract is signed a moment after the click, once', () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const r = contract();
  act('contract', r, 'Подписать УКЭП');
  // Signing is no longer offered right after the click, though the state changes only 800 ms
  // later, so a second click cannot start it again.
  expect(offered('contract', r)).toEqual(['Mirel: проверить риски']);
  vi.advanceTimersByTime(799);
  expect(r.st).toBe('sign');
  vi.advanceTimersByTime(1);
  expect(r.st).toBe('active');
  expect(said()).toContain(SIGNED);
});

test.each<[string, (r: Contract) => unknown]>([
  ['deleted', ({ id }) => xDelete('contract', id)],
  ['sent back', ({ id }) => xSetStatus('contract', id, 'draft')],
  [
    'sent back and forth',
    ({ id }) => {
      // Here the state is "sign" again when the timer fires, so looking at the state alone would
      // not be enough to stop the signature.
      xSetStatus('contract', id, 'draft');
      xSetStatus('contract', id, 'sign');
    },
  ],
])('a contract that was %s meanwhile is not signed', (_, interfere) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const r = contract();
  act('contract', r, 'Подписать УКЭП');
  interfere(r);
  vi.advanceTimersByTime(5000);
  expect(r.st).not.toBe('active');
  expect(said()).not.toContain(SIGNED);
});

test('a signature that the window was closed on is finished in the next one', async () => {
  const { id } = contract();
  act('contract', xGet('contract', id)!, 'Подписать УКЭП');
  await restart();
  // Timeouts are real in this test, hence the polling. The contract is looked up by its id again
  // after the restart.
  await expect.poll(() => xGet('contract', id)!.st).toBe('active');
});

test('contracts are numbered on, and no number comes twice', () => {
  const [first, second] = [contract(), contract()];
  expect([first.id, second.id]).toEqual(['ДГ-2026-138', 'ДГ-2026-139']);
  xDelete('contract', first.id, { quiet: true });
  // 138 is free again after the deletion, yet the next number is 140.
  expect(contract().id).toBe('ДГ-2026-140');
});

// Soon means from today to 30 days ahead, both included, and not for a contract that has ended or
// has no end date. The rows test both edges: -1 and 31 are out, 0 and 30 are in.
test.each<[Partial<Contract>, boolean, string]>([
  [{ end: dateStr(5), st: 'ended' }, false, 'существенных рисков не найдено.'],
  [{ end: dateStr(-1) }, false, 'существенных рисков не найдено.'],
  [{ end: dateStr(0) }, true, `договор истекает ${dateStr(0)}.`],
  [{ end: dateStr(30), auto: true }, true, 'продлится автоматически, если не уведомить за 10 дней.'],
  [{ end: dateStr(31) }, false, 'существенных рисков не найдено.'],
  [{ end: '' }, false, 'существенных рисков не найдено.'],
  [{ kind: 'Аренда', st: 'review', end: dateStr(5) }, true, 'Предложите ограничить рост 10% в год.'],
])('a contract with %o ends soon: %s', (values, soon, said) => {
  // The parameter "said" hides the imported helper of that name within this test.
  const r = contract(values) as object as Row;
  expect(ENT.contract!.views.find(({ id }) => id === 'exp')!.f!(r)).toBe(soon);
  expect(ENT.contract!.mirel!(r)).toContain(said);
});

test('a contract ends no earlier than it begins', () => {
  const { id } = contract({ start: dateStr(10), end: dateStr(20) });
  // xSetField answers with the reason for a refusal, or with an empty string when the value is
  // taken. Beginning and ending on the same day is allowed.
  expect(xSetField('contract', id, 'end', dateStr(9))).toBe('Окончание раньше начала');
  expect(xSetField('contract', id, 'start', dateStr(21))).toBe('Окончание раньше начала');
  expect(xSetField('contract', id, 'end', dateStr(10))).toBe('');
});

// The year is added to the old end, not to today: -4 + 365 = 361. Without an end date it counts
// from today.
test.each([
  [dateStr(-4), 361],
  ['', 365],
])('what ended on "%s" goes on until %i days from now', (date, days) => {
  const power = xCreate('poa', { who: PEOPLE[3].name, purp: 'Подпись актов', until: date });
  const lease = contract({ end: date, st: 'active' });
  // The contract is created as active, but an end in the past makes it ended at once.
  expect([power.st, lease.st]).toEqual(date ? ['expired', 'ended'] : ['active', 'active']);
  for (const [type, r] of [
    ['poa', power],
    ['contract', lease],
  ] as const)
    act(type, r, 'Продлить на год');
  expect([power.st, lease.st]).toEqual(['active', 'active']);
  expect([power.until, lease.end].every((end) => sameDay(end, dateStr(days)))).toBe(true);

  act('poa', power, 'Отозвать');
  expect(power.st).toBe('revoked');
  expect(offered('poa', power)).toEqual([]);
});

test('contracts and powers of attorney follow their terms; who ends one early has the last word', () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const goTo = (days: number) => {
    // Days count from the faked today, so goTo(10) and then goTo(31) lead to day 41, one day after
    // the terms end.
    vi.setSystemTime(addDays(today0(), days).setHours(days % 24));
    for (const hook of LIVE_HOOKS) hook();
  };
  const power = xCreate('poa', { who: PEOPLE[3].name, purp: 'Подпись актов', until: dateStr(40) });
  const [lease, supply, early] = [{}, { auto: true }, {}].map((one) => contract({ st: 'active', end: dateStr(40), ...one }));
  const states = () => [power, lease, supply, early].map(({ st }) => st);
  expect(states()).toEqual(['active', 'active', 'active', 'active']);
  goTo(10);
  expect(states()).toEqual(['expiring', 'expiring', 'expiring', 'expiring']);
  xSetStatus('contract', early.id, 'ended', { byHand: true });
  // Setting a contract back to active by hand doesn't carry it past its end: on day 41 it has
  // ended all the same.
  xSetStatus('contract', lease.id, 'active', { byHand: true });
  goTo(31);
  expect(states()).toEqual(['expired', 'ended', 'active', 'ended']);
  const prolonged = xMeta('contract', supply.id).h.filter(({ text }) => text?.includes('автопролонгация'));
  // The old end was day 40, so a year more is day 405, which is 364 days after day 41. It is
  // prolonged only once.
  expect([prolonged.length, sameDay(supply.end, dateStr(364))]).toEqual([1, true]);

  xUpdate('poa', power.id, { until: dateStr(90) });
  for (const { id } of [early, lease]) xEnter('contract', id, { end: dateStr(90) }, () => 'Сохранено');
  // A later end date revives the lease, which ran out by itself, but not the contract that was
  // ended by hand.
  expect(states()).toEqual(['active', 'active', 'active', 'ended']);
  // Takes back the last entry only, the new end of the lease.
  undo();
  expect(lease.st).toBe('ended');
  xUpdate('contract', lease.id, { end: dateStr(90) });
  // Undoing must not count as ending the contract by hand, or the same date would no longer revive
  // it.
  expect(lease.st, 'once more').toBe('active');
});

test('the assistant drafts a claim as a comment', () => {
  const r = xCreate('lcase', { t: 'Недопоставка.', cp: 'CleanTech', kind: 'Претензия исходящая', sum: 690_000, st: 'open' });
  act('lcase', r, 'Mirel: составить претензию');
  const { who, text } = xMeta('lcase', r.id).c.at(-1)!;
  // The sum contains no-break spaces, which are made plain for comparison. The title already ends
  // with a full stop, and the claim must not double it.
  expect([who, ...text.replace(/\u00a0/g, ' ').split('\n')]).toEqual([
    'Mirel',
    'Претензия к CleanTech.',
    'Сумма требований: 690 000 ₽.',
    'Основание: Недопоставка.',
    'Просим в течение 10 рабочих дней удовлетворить требования, иначе будем вынуждены обратиться в суд.',
  ]);
  expect(r.st).toBe('open');
});

test('a successor takes over contracts and cases, but neither powers of attorney nor devices', () => {
  const lawyer = PEOPLE.find(({ role }) => role === 'Юрист')!.name;
  // Gives the lawyer a device, so that there is one to stay behind.
  xUpdate('itasset', ITASSETS[0].id, { who: lawyer });
  const named = () => [
    CONTRACTS.filter(({ resp }) => resp === lawyer).length,
    LCASES.filter(({ resp }) => resp === lawyer).length,
    POAS.filter(({ who }) => who === lawyer).length,
    ITASSETS.filter(({ who }) => who === lawyer).length,
  ];
  expect(named()).toEqual([2, 3, 1, 1]);
  handWork(lawyer, PEOPLE[0].name);
  expect(named()).toEqual([0, 0, 1, 1]);
});
