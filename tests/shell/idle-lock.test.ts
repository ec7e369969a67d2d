/*
 * Checks the warning shown to an idle person, the lock that follows it, and the way back. Most
 * tests move a faked clock past the idle limit and look for the dialog, its countdown and the
 * lock; the last one locks at once and types on a real clock. Locking affects the whole page, so
 * each test that ends up locked also unlocks.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, A, MODALS, openModal, S, topModal } from '#kit';
import { engine, UX, watchIdle } from '#shell';
import { CMD } from '#shell/palette/palette.ts';
import { press, start, text } from './frame.ts';

const MINUTE = 60_000;

// The clock is faked before `watchIdle` starts, so that its timers obey the test; the limit is set
// before that too.
beforeEach(() => {
  vi.useFakeTimers();
  start();
  UX.idle = 15;
  watchIdle();
});
afterEach(() => vi.useRealTimers());

test('the warning comes a minute before the limit, the lock at the limit', () => {
  const audit = vi.fn();
  // Stands in for the engine so that the audit entry can be counted; it is taken away again at the
  // end of the test.
  engine.now = { audit, bars: () => '', denied: () => false } as unknown as typeof engine.now;
  vi.advanceTimersByTime(14 * MINUTE);
  expect(topModal()).toBeUndefined();
  vi.advanceTimersByTime(15_000);
  // The countdown starts from a full sixty seconds when the warning opens, so 59 seconds later it
  // reads 0:01 and one more second locks.
  expect(text('[role=timer]')).toBe('0:60');
  vi.advanceTimersByTime(59_000);
  expect(text('[role=timer]')).toBe('0:01');
  expect($('#lock')).toBeNull();
  vi.advanceTimersByTime(1000);
  expect(topModal()).toBeUndefined();
  expect($('#lock')).toBeTruthy();
  expect(audit).toHaveBeenCalledExactlyOnceWith('Автоматический выход', 'Бездействие 15 мин', 'warn');
  engine.now = undefined;
  A.uxUnlockFace!(document.body);
});

test('whoever closes the warning stays for another idle period', () => {
  vi.advanceTimersByTime(14 * MINUTE + 15_000);
  // `click()` sends no pointer events, so the press that a real pointer would cause is sent first.
  $('.modal [data-a=closeModal]')!.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true }));
  $('.modal [data-a=closeModal]')!.click();
  // Thirteen minutes on there is still no warning; it comes within the next two, so the idle
  // period began again with the closing.
  vi.advanceTimersByTime(13 * MINUTE);
  expect($('#lock')).toBeNull();
  expect(topModal()).toBeUndefined();
  vi.advanceTimersByTime(2 * MINUTE);
  expect(text('.modal h2')).toBe('Сеанс скоро завершится');
  A.uxStay!(document.body);
});

test('the lock takes the warning away from under a newer dialog, which stays', () => {
  // Opens the warning with a shorter countdown, which is over within the 15 seconds below.
  A.uxIdleDemo!(document.body);
  const newer = openModal({ title: 'Черновик' });
  vi.advanceTimersByTime(15_000);
  expect($('#lock')).toBeTruthy();
  A.uxUnlockFace!(document.body);
  expect(MODALS).toEqual([newer]);
});

test('behind the lock nothing acts, and four digits bring everything back as it was', async () => {
  // Typed keys and the wait further down need real time.
  vi.useRealTimers();
  const form = openModal({ title: 'Черновик', body: 'Письмо' });
  A.uxLockNow!(document.body);
  expect(document.activeElement?.id).toBe('lockpin');
  press('KeyK', 'k', { ctrlKey: true });
  press('KeyJ', 'j', { ctrlKey: true });
  press('Escape', 'Escape');
  // The shortcuts open nothing behind the lock, and Escape leaves the dialog there alone.
  expect([CMD, S.cop, topModal()]).toEqual([null, false, form]);

  await userEvent.keyboard('12{Enter}');
  expect($('#lock')).toBeTruthy();
  const unlock = vi.spyOn(A, 'uxUnlock' as never);
  // The 1 and 2 are still in the field, the letter is ignored, and 3 and 4 complete the four
  // digits. Enter then comes on top of an unlocking already begun.
  await userEvent.keyboard('ж34{Enter}');
  expect($('#lock')).toBeNull();
  // Leaves time for a delayed second call before the calls are counted.
  await new Promise((done) => setTimeout(done, 250));
  expect(unlock, 'the fourth digit must not unlock a second time').toHaveBeenCalledOnce();
  expect(topModal()).toBe(form);
  expect(document.activeElement).toBe(form);
  expect($('#app')!.inert).toBe(false);
});
