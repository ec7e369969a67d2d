import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { ACCESS_LOG, GUARDS } from '#data';
import { dateStr } from '#kit';
import { passBy } from '#record-types/guard/access-log.ts';
import { DB, xCreate, xSetStatus } from '#records';
import { restart } from '../records/restart.ts';

const MORNING = '2027-03-01T14:20';
const NEXT = '2027-03-02T14:20';

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(MORNING) });
  DB.newDay();
  DB.reset();
});

afterEach(() => {
  vi.useRealTimers();
  DB.reset();
  DB.newDay();
});

/** The page is opened again on another day. */
async function openOn(moment: string): Promise<void> {
  await DB.flush();
  vi.setSystemTime(new Date(moment));
  DB.newDay();
  await restart();
}

test('the access log keeps whom people have let in for the day, and nobody who just passed', async () => {
  const names = () => ACCESS_LOG.map(([, who]) => who);
  const demo = names();
  const { id } = xCreate('visitor', {
    n: 'Пётр Гостев',
    host: GUARDS[0],
    obj: 'Склад',
    date: dateStr(0),
    from: '14:00',
    to: '15:00',
  });
  xSetStatus('visitor', id, 'in', { byHand: true });
  passBy('Фура', 'Ворота', 'Вход');
  expect(names()).toEqual(['Пётр Гостев', 'Фура', ...demo]);
  await restart();
  expect(names()).toContain('Пётр Гостев');
  await openOn(NEXT);
  expect(names()).toEqual(demo);
});
