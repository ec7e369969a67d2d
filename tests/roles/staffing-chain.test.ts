/*
 * Follows an outstaffing shift from the order through check-in and confirmed hours to the payout,
 * and checks at each stage which role hears of it. Reminders, the clearing of old demo shifts and
 * a client's invoice are covered alongside. Each test starts at 07:30 on the faked day, as the
 * owner and with the demo data reset. Moving the clock and then calling `runDue` is what makes
 * later reminders fall due.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { CL, NOTIFS, OS_SHIFTS, OS_WORKERS, person } from '#data';
import { dateStr, inFull } from '#kit';
import { payable, payOut } from '#record-types/outstaffing/payout.ts';
import { planShifts } from '#record-types/outstaffing/planning.ts';
import { DB, xCreate, xGet, xSetStatus } from '#records';
import { runDue } from '#records/engine/later.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { act } from '../record-types/by-hand.ts';
import { hearing } from './hearing.ts';

// A shift from its planning to its pay: whoever works it hears how it goes on.

const at = (time: string) => vi.setSystemTime(new Date(`2026-10-14T${time}`));

// Timeouts and promises go on in real time, since only `Date` is faked, so code that waits isn't
// left hanging.
beforeAll(() => vi.useFakeTimers({ toFake: ['Date'] }));
beforeEach(() => {
  at('07:30');
  DB.newDay();
  DB.reset();
  personaSet('owner', { silent: true });
});
afterAll(() => void vi.useRealTimers());

test('the worker hears of the shift, of the hours that the client has confirmed and of the pay, and has the money then', () => {
  const who = person('u31').name;
  const worker = OS_WORKERS.find(({ n }) => n === who)!;
  const values = {
    cl: CL.co,
    obj: 'Склад',
    pos: worker.pos,
    qty: 1,
    from: dateStr(0),
    to: dateStr(0),
    shift: '08:00–20:00',
  };
  const order = xCreate('osorder', { ...values, rate: 2500, pay: 1750 });
  planShifts(order, [who], 1);
  expect(hearing('Назначена смена')).toContain('worker');

  const { id } = OS_SHIFTS.find(({ ord }) => ord === order.id)!;
  const before = payable(worker);
  xSetStatus('osshift', id, 'checkin', { extra: { chin: '08:00' } });
  at('20:05');
  xSetStatus('osshift', id, 'done');
  // The worker earns `pay`, not the client's `rate`: 12 h × 1750 = 21 000. The five minutes after
  // 20:00 add nothing. Finishing the shift fixes what is earned, but `payable` stays at `before`
  // until the client confirms the hours.
  expect([xGet('osshift', id)!.earned, payable(worker)]).toEqual([21_000, before]);
  act('osshift', xGet('osshift', id)!, 'Подтвердить часы');
  expect(hearing('Клиент подтвердил 12 ч')).toEqual(['worker']);
  expect(payable(worker)).toBe(before + 21_000);
  payOut(worker, 21_000, 'По СБП');
  expect(hearing(`Выплата ${inFull(21_000)}`)).toEqual(['worker']);
});

test('a worker is reminded of a shift a day and two hours before, once each', () => {
  personaSet('worker', { silent: true });
  const reminders = () => NOTIFS.filter(({ t }) => /^Смена .* в 08:00$/.test(t)).map(({ t }) => t);
  // At 07:30 today's shift is half an hour away and tomorrow's 24.5 hours, so one reminder is due.
  // At 08:01 tomorrow's has come within a day, and the second run of the loop must add nothing.
  runDue();
  expect(reminders()).toEqual(['Смена 14 окт в 08:00']);
  at('08:01');
  for (let i = 0; i < 2; i++) runDue();
  expect(reminders()).toEqual(['Смена 15 окт в 08:00', 'Смена 14 окт в 08:00']);
});

test('the demo shifts of a day are gone on the next, also when somebody was reminded of them', () => {
  const count = OS_SHIFTS.length;
  for (const day of [14, 15, 16, 17]) {
    vi.setSystemTime(new Date(`2026-10-${day}T08:01`));
    DB.newDay();
    runDue();
  }
  expect(OS_SHIFTS.length).toBe(count);
});

test('a client hears of a new invoice', () => {
  const lines = [{ n: 'Услуги', q: 1, p: 1000 }];
  const { id } = xCreate('invoice', { cl: CL.co, biz: 'staff', lines, st: 'draft', due: dateStr(5) });
  act('invoice', xGet('invoice', id)!, 'Отправить клиенту');
  expect(hearing(`Новый счёт ${id}`)).toEqual(['client']);
});
