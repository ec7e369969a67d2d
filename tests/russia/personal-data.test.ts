/*
 * Tests the personal data screen: reporting an incident, the two notices to the regulator,
 * repairing a system, and what a read-only role sees. Only the date is faked, so drawing goes on
 * as usual while a test moves the clock. Restarts in between show that the result was stored and
 * not just displayed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { AUDIT } from '#data';
import { $, $$ } from '#kit';
import { DB } from '#records';
import { personaApply } from '#roles/switching/apply.ts';
import { go, updateLive } from '#shell';
import { ask } from '../page/ask.ts';
import { drawn } from '../page/drawn.ts';
import { figures, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { answer, said } from '../record-types/by-hand.ts';
import { restart } from '../records/restart.ts';

const NOON = new Date('2026-11-10T12:00').getTime();
const HOUR = 3_600_000;

const incidents = () => $$('[data-live=pdIncidents] .item').map(words);
const press = async (action: string) => {
  $(`#view [data-a=${action}]`)!.click();
  await drawn();
};

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: NOON });
  DB.reset();
  start('ru', { tab: 'pd' });
});
afterEach(() => {
  // The role outlasts a test, so it is taken off for the next one.
  personaApply('');
  vi.useRealTimers();
});

test('the time to tell the regulator runs from the registration, also over a restart', async () => {
  expect(figures()).toEqual(['В реестре', '6', '98%', '1']);
  await press('pdIncNew');
  answer({ t: '' });
  expect(words($('.modal .err'))).toContain('Заполните');
  answer({ t: 'Потерян ноутбук', subj: 1200 });
  await drawn();
  expect(AUDIT[0]).toMatchObject({ what: 'Инцидент ПДн', obj: 'Потерян ноутбук', sev: 'warn' });
  expect(incidents()).toHaveLength(2);
  expect(incidents()[0]).toMatch(/^ИН-09 · Потерян ноутбук ?только что · затронуто 1 200 чел\./);

  await restart();
  go('ru', 'pd');
  // The notice has 24 hours and the results 72, and minutes are rounded down. One second in, 23 h
  // 59 min are left; 30 seconds before the end it is 0 h 0 min, not yet overdue; at exactly 24
  // hours the time is up.
  for (const [after, left] of [
    [1000, 'осталось 23 ч 59 мин · результаты: осталось 71 ч 59 мин'],
    [24 * HOUR - 30_000, 'осталось 0 ч 0 мин · результаты: осталось 48 ч 0 мин'],
    [24 * HOUR, 'срок прошёл · результаты: осталось 48 ч 0 мин'],
  ] as const) {
    vi.setSystemTime(NOON + after);
    // Brings the countdown up to date without opening the screen again.
    updateLive();
    expect(incidents()[0]).toContain(`Первичное уведомление: ${left}`);
  }

  // A late notice counts all the same.
  await press('pdN');
  expect(said().at(-1)).toBe('Первичное уведомление отправлено в Роскомнадзор');
  expect(words($('#view .kpis'))).toContain('1 открытый');
  await press('pdN');
  await restart();
  go('ru', 'pd');
  expect(incidents()[0]).toContain('Первичное уведомление отправлено · результаты расследования отправлены');
  expect([words($('#view .kpis')).includes('0 открытых'), $('#view [data-a=pdN]')]).toEqual([true, null]);
});

test('a system that is repaired stays so', async () => {
  expect(words($('#view .kpis'))).toContain('1 требует исправления');
  await press('pdFix');
  await restart();
  go('ru', 'pd');
  expect(words($('#view .kpis'))).toContain('все хранят данные в России');
  expect($('#view [data-a=pdFix]')).toBeFalsy();
  expect((await ask('Персональные данные')).text).not.toContain('Нужно исправить');
});

test('who may only read changes nothing', async () => {
  personaApply('hrd');
  go('ru', 'pd');
  await drawn();
  // The buttons are still drawn for this role, but disabled.
  const buttons = $$<HTMLButtonElement>('#view :is([data-a=pdFix], [data-a=pdIncNew])');
  expect(buttons.map(({ disabled }) => disabled)).toEqual([true, true]);
});
