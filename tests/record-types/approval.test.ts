/*
 * Follows approval requests from being made to being decided, delegated or deleted. A request
 * waits in APPROVALS until `apprDone` or `delegate` moves it to APPR_LOG, and `isApproved` answers
 * for a record and a sum from what was asked and decided. New entries come first in both lists, so
 * index 0 is the latest one. The lists aren't emptied between tests, which is why lengths are
 * compared with those taken before.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { APPR_LOG, APPROVALS, type Approval, AUDIT, NOTIFS } from '#data';
import { $, $$ } from '#kit';
import '#modules/finance/finance.ts';
import '#record-types/approvals/approval.ts';
import { askFor, isApproved } from '#record-types/approvals/ask.ts';
import { delegate } from '#record-types/approvals/ask-decision.ts';
import { apprDone, ON_DECISION } from '#record-types/approvals/decide.ts';
import { XS, xCreate, xDelete } from '#records';
import { restart } from '../records/restart.ts';

const request = (values: Partial<Approval> = {}): Approval =>
  xCreate('approval', {
    t: 'Новый сервер',
    type: 'Расход',
    sum: 2_000_000,
    biz: 'tech',
    who: 'Павел Юрковский',
    why: 'Очередь растёт',
    ...values,
  });

/**
 * Any white space, no-break spaces included, becomes a plain space, so that the expected texts can
 * be typed normally.
 */
const toasts = () => $$('.toast p').map((el) => el.textContent!.replace(/\s/g, ' '));

beforeEach(() => {
  vi.useFakeTimers();
  // The tests compare the whole list of messages, so one left over from the test before would
  // break them.
  for (const el of $$('.toast')) el.remove();
});
afterEach(() => void vi.useRealTimers());

test('a decision moves the request to the log, once', () => {
  const { id } = request();
  expect(NOTIFS[0].t).toBe('Новый запрос: Новый сервер');
  const decisions = APPR_LOG.length;
  apprDone(id, false, 'Нет бюджета');
  // The second decision finds no request any more. It adds nothing to the log, doesn't turn the
  // refusal into an approval, and only leaves a message.
  apprDone(id, true);
  expect(APPROVALS.some((r) => r.id === id)).toBe(false);
  expect(APPR_LOG.length).toBe(decisions + 1);
  expect(APPR_LOG[0]).toMatchObject({ t: 'Новый сервер', dec: 'no', reason: 'Нет бюджета', why: 'Очередь растёт' });
  expect(AUDIT[0]).toMatchObject({ what: 'Отклонил запрос', sev: 'warn' });
  expect(toasts()).toEqual(['Отклонено: Новый сервер. Причина отправлена автору', 'Этот запрос уже не ждёт решения']);
});

test('a record is approved by the last decision about it, for the sum that was asked, and stays so after a restart', async () => {
  // A faked clock doesn't move by itself, so a restart that waits for a timer would never end.
  vi.useRealTimers();
  const { id, ...asked } = request();
  // The request was made just for its values. Left in the queue, it would be one more that waits.
  xDelete('approval', id, { quiet: true });
  const ask = (sum: number) => askFor('ЗП-1', { ...asked, sum });
  const decide = (approved: boolean) => apprDone(APPROVALS[0].id, approved);
  // Asks for the approved sum and for one more than that, so [true, false] means approved up to
  // 6,000,000 and no further.
  const states = () => [6_000_000, 6_000_001].map((sum) => isApproved('ЗП-1', sum));

  ask(6_000_000);
  expect(states(), 'it waits').toEqual([false, false]);
  decide(true);
  expect(states()).toEqual([true, false]);
  await restart();
  expect(states()).toEqual([true, false]);
  // While a new request waits, the earlier approval doesn't count, even for the smaller sum.
  // Deleting the request undecided brings that approval back, whereas a refusal replaces it.
  ask(50_000_000);
  expect(states(), 'it waits again').toEqual([false, false]);
  xDelete('approval', APPROVALS[0].id, { quiet: true });
  expect(states(), 'nobody has approved more').toEqual([true, false]);
  ask(6_000_000);
  decide(false);
  expect(states()).toEqual([false, false]);
});

test('a delegated request is off the queue, and the log says who has it', () => {
  const { id } = request();
  delegate(APPROVALS[0]);
  // Confirms the dialog with the person it already suggests.
  $('[data-a=xAskOk]')!.click();
  expect(APPROVALS.some((r) => r.id === id)).toBe(false);
  expect(APPR_LOG[0]).toMatchObject({ dec: 'del', reason: 'Передано: Марина Горлицкая' });
  expect(toasts()).toEqual(['Марина Горлицкая получит запрос на решение']);
});

test('a decision that fails is not reported as made', () => {
  const { id } = request();
  const decisions = APPR_LOG.length;
  ON_DECISION.push(() => {
    throw Error('the bank does not answer');
  });
  expect(() => apprDone(id, true)).toThrow();
  // The list is shared, so the failing handler has to go before anything else is decided.
  ON_DECISION.pop();
  expect(APPROVALS[0].id).toBe(id);
  expect(APPR_LOG.length).toBe(decisions);
  expect(toasts()).toEqual([]);
});

test('who may only look at the finances decides nothing', () => {
  const { id } = request();
  XS.asRole = 4;
  apprDone(id, true);
  // The role is shared state too, and null ends the pretence.
  XS.asRole = null;
  expect(APPROVALS[0].id).toBe(id);
});
