/*
 * Checks how a campaign changes by itself and by hand: `launch` sends it from draft to `mod` and,
 * after a delay, to `run`; its end date closes it; a raise of its budget may wait for an approval.
 * The faked clock lets the tests step over the delay and set the day. Campaigns and notices pile
 * up in shared lists, so the tests compare with the lengths from before.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { APPROVALS, CAMPAIGNS, type Campaign, NOTIFS } from '#data';
import '#record-types/approvals/approval.ts';
import { apprDone } from '#record-types/approvals/decide.ts';
import { raiseBudget } from '#record-types/marketing/budget.ts';
import '#record-types/marketing/campaign.ts';
import { launch } from '#record-types/marketing/launch.ts';
import { DB, ENT, undo, xCreate, xDelete, xEnter, xGet, xSetStatus, xUpdate } from '#records';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const campaign = (values: Partial<Campaign>): Campaign =>
  xCreate('campaign', { n: 'Пробная', ch: 'VK Реклама', biz: 'retail', budget: 100, st: 'draft', ...values });

test('a new campaign runs once the channel has looked it over', () => {
  const r = campaign({});
  const before = NOTIFS.length;
  launch(r);
  expect(r.st).toBe('mod');
  vi.advanceTimersByTime(4000);
  expect(r.st).toBe('run');
  expect(NOTIFS.length).toBe(before + 1);
});

// The change comes while the launch is still waiting. When the time is up, the launch has to look
// at the campaign again and neither start it nor send a notice. The deleted one keeps `mod`
// because nothing touches the object any more.
test.each<[string, (r: Campaign) => void, string]>([
  ['is taken back', () => undo(), 'draft'],
  ['is paused', (r) => xSetStatus('campaign', r.id, 'pause'), 'pause'],
  ['is deleted', (r) => xDelete('campaign', r.id), 'mod'],
])('a campaign that %s meanwhile stays so', (_, change, st) => {
  const r = campaign({});
  const before = NOTIFS.length;
  launch(r);
  change(r);
  // Well past the 4000 ms after which an untouched campaign runs.
  vi.advanceTimersByTime(5000);
  expect(r.st).toBe(st);
  expect(NOTIFS.length).toBe(before);
});

// A raise is a fifth of the budget: 18,000,000 grows by 3,600,000 at once, but the 4,000,000 on
// top of 20,000,000 needs a decision.
test('a small raise comes at once, a large one when it is approved', () => {
  const small = campaign({ budget: 18_000_000 });
  raiseBudget(small);
  expect(small.budget).toBe(21_600_000);

  const large = campaign({ budget: 20_000_000 });
  // Refused in the first round, approved in the second. The budget is still 20,000,000 when the
  // second begins, so the refusal has changed nothing and hasn't barred a new request.
  for (const approved of [false, true]) {
    const { length } = APPROVALS;
    raiseBudget(large);
    // Asking again while a request waits adds no second one.
    raiseBudget(large);
    expect([large.budget, APPROVALS.length]).toEqual([20_000_000, length + 1]);
    expect(APPROVALS[0]).toMatchObject({ sum: 4_000_000, type: 'Бюджет', biz: 'retail' });
    apprDone(APPROVALS[0].id, approved);
  }
  expect(large.budget).toBe(24_000_000);
});

test('a campaign ends no earlier than it starts', () => {
  const check = (start: string, end: string) => ENT.campaign!.check!({ start, end }, { t: 'campaign', mode: 'create' });
  expect(check('10 мая 2026', '9 мая 2026')).toEqual({ end: 'Окончание раньше старта' });
  expect(check('10 мая 2026', '10 мая 2026')).toEqual({});
});

test('a campaign is over after its last day, and runs on when that is put off', () => {
  // A time without a zone is read as local time, so the day is the one written here wherever the
  // test runs.
  vi.setSystemTime(new Date('2027-03-01T12:00'));
  const { id } = campaign({ st: 'run', end: '2 мар 2027' });
  const hurry = campaign({ end: '2 мар 2027' });
  const early = campaign({ st: 'run', end: '2 мар 2027' }).id;
  // Ended by hand before its last day, unlike the first one, which the calendar will end.
  xSetStatus('campaign', early, 'done');
  const goTo = (day: string) => {
    vi.setSystemTime(new Date(`${day}T12:00`));
    // Moving the clock isn't enough here: the change of day has to be announced for end dates to
    // be looked at.
    DB.newDay();
    return xGet('campaign', id)!.st;
  };
  expect(goTo('2027-03-02')).toBe('run');
  expect(goTo('2027-03-03')).toBe('done');
  // The end date of this draft has passed by now, so neither `launch` nor a change of status by
  // hand may start it.
  launch(hurry);
  xSetStatus('campaign', hurry.id, 'run', { byHand: true });
  expect(hurry.st).toBe('draft');
  // A later end revives what the calendar has ended, and undoing the edit ends it again, both in
  // one step.
  xEnter('campaign', id, { end: '9 мар 2027' }, () => 'Сохранено');
  expect(xGet('campaign', id)!.st).toBe('run');
  undo();
  expect(xGet('campaign', id)!.st).toBe('done');
  // The same edit doesn't revive a campaign that a person has ended.
  xUpdate('campaign', early, { end: '9 мар 2027' });
  expect(xGet('campaign', early)!.st, 'ended by hand').toBe('done');
});

test('campaigns made in the same moment are different ones', () => {
  // The faked clock stands still between the two, so an id made from the time alone would be the
  // same for both.
  const [first, second] = [campaign({}), campaign({})];
  expect(first.id).not.toBe(second.id);
  expect(CAMPAIGNS.slice(0, 2)).toEqual([second, first]);
});
