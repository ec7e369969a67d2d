/*
 * Opens the accounting rates screen of the phone layout on a chosen day and checks what its panels
 * say. The helper on() sets the clock, navigates and turns the panels into a record keyed by
 * heading, so a test can pick a panel by its title. The pay example is driven by the calculator's
 * fields in the shared state S, which has to be set before on() draws the screen.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { $$, nextUser, S } from '#kit';
import { mgo } from '#phone/shell/navigation.ts';
import { go } from '#shell';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeEach(() => start('dashboard', { device: 'mobile' }));
afterEach(() => {
  vi.useRealTimers();
  nextUser('');
});

/** What the screen says on a day, part by part. */
function on(day: string): Record<string, string> {
  // Only Date is replaced, so real timers keep running while the screen is drawn. Noon without a
  // zone is local time, which keeps the calendar day the same wherever the test runs.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(`${day}T12:00`) });
  mgo('home');
  go('accounting', 'rates');
  return Object.fromEntries($$('.m-body .panel').map((el) => [words(el.querySelector('h3')), words(el)]));
}

test('the rates are those of the year, and drafts are named as such', () => {
  const before = on('2026-11-10');
  expect(before['Россия, 2026']).toContain('сверх 1,5 МРОТ (40 639,50 ₽)');
  expect(before['Россия, 2026']).toContain('39 730 ₽ с 1 января 2026 — Московское соглашение');
  expect(before['С 1 января']).toContain('Лимит УСНРоссия: 490,5 млн ₽ → 518,85 млн ₽');
  expect(before['С 1 января']).toMatch(/МРОТРоссия: 27 093 ₽ → [\d ]+ ₽ \(проект\)/);
  const after = on('2027-02-10');
  expect(after['Россия, 2027']).toContain('на 2027 год ещё не утверждена (в 2026 — 39 730 ₽)');
  expect(after['Россия, 2027']).toMatch(/федеральный[\d ]+ ₽ \(проект\)/);
  // As far as anybody knows, all stays as it is.
  expect(on('2040-02-10')['С 1 января']).toContain('Изменений не объявлено');
});

test('the example is the pay that the calculator was last asked about', () => {
  expect(on('2026-01-20')['Зарплата 500 000 ₽']).toMatch(/435 000 ₽.*взносы 150 000 ₽, травматизм 1 000 ₽651 000 ₽/);
  Object.assign(S, { txSal: 100_000, txMsp: true });
  // The reduced tariff takes 30% up to 1.5 minimum wages and 15% above: 40 639.50 × 0.3 + 59
  // 360.50 × 0.15 = 21 095.93, shown as 21 096.
  expect(on('2026-03-20')['Зарплата 100 000 ₽']).toContain('взносы по тарифу МСП 21 096 ₽');
  expect(text('.m-body .note')).toBeUndefined();
  S.txSal = 30_000;
  // Called again so that the screen is drawn with the new salary; 30 000 is below the floor of 39
  // 730, which brings up the note.
  on('2026-03-20');
  expect(text('.m-body .note')).toContain('не может быть ниже 39 730 ₽');
});
