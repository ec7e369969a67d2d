/*
 * Walks through signing in: mail address or single sign-on, then six boxes for the code. Before
 * each test the user is signed out while on a tab of a module, so that the return to that place
 * can be checked. A full code signs in by itself after a short delay, which is why timers are
 * faked or waited for.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { $, $$, A, S } from '#kit';
import { go } from '#shell';
import { start, text } from './frame.ts';

beforeEach(() => {
  start();
  go('crm', 'board');
  A.logout!(document.body);
});
afterEach(() => vi.useRealTimers());

const code = () => $$<HTMLInputElement>('.code input').map(({ value }) => value);

test('the mail address is asked for, then the code, and the user is back where they were', async () => {
  const mail = $<HTMLInputElement>('#lgEmail')!;
  // A blank counts as nothing entered.
  mail.value = ' ';
  await userEvent.click($('[data-a=lgNext]')!);
  expect(text('.field.err .fh')).toBe('Введите почту');
  expect(document.activeElement).toBe(mail);
  mail.value = 'a@b';
  await userEvent.keyboard('{Enter}');
  expect(text('h1')).toBe('Подтверждение входа');

  const signIn = vi.spyOn(A, 'lgOtp' as never);
  // The letter is ignored, Backspace takes the 2 away, and the remaining digits fill the boxes: 1,
  // 3, 4, 5, 6, 7.
  await userEvent.keyboard('1a2{Backspace}34567');
  expect(code()).toEqual(['1', '3', '4', '5', '6', '7']);
  await userEvent.keyboard('{Enter}');
  expect(S.logged).toBe(true);
  expect(text('#tab')).toBe('board');
  // Waits in real time beyond the delay of the automatic sign-in, which Enter has overtaken.
  await new Promise((done) => setTimeout(done, 300));
  expect(signIn, 'the sixth digit must not sign in a second time').toHaveBeenCalledOnce();
});

test('a pasted code fills the boxes in order and signs in', () => {
  vi.useFakeTimers();
  $('[data-a=lgSso]')!.click();
  const clipboardData = new DataTransfer();
  clipboardData.setData('text', 'Код: 60-52-71');
  // Pasted into the fourth box, the code still starts at the first, and the text and hyphens
  // around the digits are dropped.
  $$('.code input')[3].dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  expect(code().join('')).toBe('605271');
  expect(S.logged).toBe(false);
  vi.advanceTimersByTime(200);
  expect(S.logged).toBe(true);
});

test('an unfinished code is refused', () => {
  $('[data-a=lgSso]')!.click();
  $('[data-a=lgOtp]')!.click();
  expect(S.logged).toBe(false);
  expect(text('.toast:last-child')).toBe('Введите все 6 цифр кода');
});
