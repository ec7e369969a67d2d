/*
 * Checks that the value of a secret is never kept in readable places, that a secret falls due by
 * the age of its last rotation, and that showing one takes a short-lived code. Timers are faked in
 * each test, so minutes and months pass by moving the clock. The code travels through a notice:
 * revealSecret sends it, sentCode reads it from NOTIFS[0], and answer types it into the open
 * window. Windows are closed after each test because form and answer work on the topmost one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AUDIT, NOTIFS, SECRETS } from '#data';
import { $, $$, addDays, closeModal, dDiff, openModal, topModal } from '#kit';
import { revealSecret } from '#record-types/access/reveal-secret.ts';
import '#record-types/access/secret.ts';
import { DB, ENT, formOf, META, saveDraft, xCreate, xForm, xSet, xUpdate } from '#records';
import type { RecordForm } from '#records/form/record-form.ts';
import { LIVE_HOOKS } from '#shell';
import { restart } from '../records/restart.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  while (topModal()) closeModal(true);
  vi.useRealTimers();
});

const form = () => formOf(topModal()!) as RecordForm;

test('the value of a new secret stays nowhere', async () => {
  xForm('secret');
  const entered = { n: 'Пароль кассы', scope: 'касса, заказы', val: 'k4-Qw9-тайна' };
  for (const [k, value] of Object.entries(entered)) xSet(form(), k, value);
  saveDraft(form());
  // The name must be in the draft, which proves that a draft was written at all; otherwise the
  // check for the value would pass on empty storage.
  expect(JSON.stringify(localStorage)).toContain(entered.n);
  expect(JSON.stringify(localStorage)).not.toContain('тайна');
  $('[data-a=xSubmit][data-more]', topModal())!.click();
  await vi.runAllTimersAsync();

  expect(SECRETS[0]).toMatchObject({ id: 'sec7', n: entered.n, sev: 'ok' });
  // What is typed into an input isn't part of innerHTML, so the present values are collected
  // separately.
  const typed = $$<HTMLInputElement>('input').map(({ value }) => value);
  const kept = JSON.stringify([SECRETS, [...META], AUDIT, NOTIFS, localStorage, form().first, form().entered, typed]);
  expect(kept).toContain(entered.n);
  expect(kept + document.body.innerHTML).not.toContain('тайна');
});

test('a secret is due again when its term is over, which is told once', async () => {
  await DB.init();
  // Moves the clock and runs the live hooks itself, in place of waiting for the application to
  // call them.
  const liveTo = (moment: string) => {
    vi.setSystemTime(new Date(moment));
    for (const hook of LIVE_HOOKS) hook();
  };
  liveTo('2027-03-01T10:00');
  const r = xCreate('secret', { n: 'Ключ кассы', scope: 'касса', rotate: 'Каждые 30 дней' });
  const goTo = (day: string) => {
    liveTo(`${day}T09:${day.slice(-2)}`);
    const shown = ENT.secret!.F.rot!.fmt!(r.rot, { ...r });
    return [shown, r.sev, NOTIFS.filter(({ t }) => t === 'Пора сменить: Ключ кассы').length];
  };
  expect(goTo('2027-03-02')).toEqual(['вчера, 10:00', 'ok', 0]);
  expect(goTo('2027-03-30')).toEqual(['29 дней назад', 'ok', 0]);
  // Days are counted by the calendar: at 09:31 on the 31st the full 30 × 24 hours since 10:00 on
  // the 1st are not over, yet the secret is due.
  expect(goTo('2027-03-31')).toEqual(['30 дней назад', 'warn', 1]);
  // The count stays at 1 after 50 days, so a secret that is already due isn't announced again. A
  // term of 90 days then makes it ok at once.
  expect(goTo('2027-04-20')).toEqual(['50 дней назад', 'warn', 1]);
  xUpdate('secret', r.id, { rotate: 'Каждые 90 дней' });
  expect(r.sev).toBe('ok');
});

test('a secret that an earlier version has kept is due when it says so', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  for (const [i, rot] of ['182 дня назад', '61 день назад'].entries()) {
    SECRETS[i].rot = rot;
    DB.save('secret', SECRETS[i].id);
  }
  // dDiff is negative for a day in the past, so the sign is turned to get an age in days.
  const states = () => SECRETS.slice(0, 2).map(({ rot, sev }) => [-dDiff(rot)!, sev]);
  await restart();
  expect(states()).toEqual([
    [182, 'warn'],
    [61, 'ok'],
  ]);
  // The kept texts must age with the clock: 182 becomes 212 and 61 becomes 91, which takes the
  // second secret past its term as well.
  vi.setSystemTime(addDays(new Date(), 30));
  await restart();
  expect(states()).toEqual([
    [212, 'warn'],
    [91, 'warn'],
  ]);
  DB.reset();
});

const sentCode = () => /\d{6}/.exec(NOTIFS[0].t)![0];
/**
 * Returns the message under the field, or undefined once the code was accepted.
 */
const answer = (code: string) => {
  xSet(form(), 'code', code);
  $('[data-a=xAskOk]', topModal())!.click();
  return $('.fh', topModal())?.textContent;
};

test('a secret opens only with the code that was sent last, once and not for long', () => {
  const [secret] = SECRETS;
  revealSecret(secret);
  const first = sentCode();
  expect(answer('12 34')).toBe('6 цифр');
  // Picks a wrong code that can't happen to be the one sent.
  expect(answer(first === '123456' ? '654321' : '123456')).toBe('Неверный код');
  const before = AUDIT.length;
  expect(answer(first)).toBeUndefined();
  // New entries come first, so this index is the earliest of those added since before: with one
  // new entry it is 0.
  expect(AUDIT[AUDIT.length - before - 1]).toMatchObject({ what: 'Просмотрел секрет', obj: secret.n, sev: 'warn' });
  const value = $('code', topModal())!.textContent;
  closeModal();

  revealSecret(secret);
  // A code that has opened the secret once is of no use for the next request, which has sent its
  // own.
  expect(answer(first)).toBe('Неверный код');
  const second = sentCode();
  vi.advanceTimersByTime(60_000);
  expect(answer(second)).toBe('Код больше не действует, запросите новый');
  $('[data-a=newCode]', topModal())!.click();
  answer(sentCode());
  expect($('code', topModal())!.textContent).toBe(value);
});

test('a shown secret goes after half a minute, whatever else is open by then', () => {
  revealSecret(SECRETS[0]);
  answer(sentCode());
  const shown = topModal()!;
  // The second window lies on top when the 30 seconds end. The secret's own window has to go, not
  // whichever is topmost.
  const other = openModal({ title: 'Другое', body: 'Другое' });
  vi.advanceTimersByTime(29_000);
  expect(shown.isConnected).toBe(true);
  vi.advanceTimersByTime(1000);
  expect([shown.isConnected, topModal()]).toEqual([false, other]);
});
