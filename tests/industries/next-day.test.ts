/*
 * Checks what becomes of demo records and of people's own entries when the page is opened again a
 * day later. The tests change the shared records under a fixed clock, and openOn then moves the
 * clock and restarts. Days are counted from the current date, so a row made for day 1 is found on
 * day 0 afterwards, and one of today on day -1.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { ACCESS_LOG, GUARDS, PEOPLE } from '#data';
import { dateStr, dDiff } from '#kit';
import { passBy } from '#record-types/guard/access-log.ts';
import { cmPush, DB, ENT, idOf, type Row, xCreate, xGet, xSetStatus, xUpdate } from '#records';
import { restart } from '../records/restart.ts';

const MORNING = '2027-03-01T14:20';
const NEXT = '2027-03-02T14:20';

beforeEach(() => {
  // Only Date is faked. Real timers go on running, so the awaited flush and restart can finish.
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
  // Pending writes have to be finished while the old day still holds, because the restart reads
  // back what was kept.
  await DB.flush();
  vi.setSystemTime(new Date(moment));
  DB.newDay();
  await restart();
}

/**
 * Gives 0 for today, 1 for tomorrow and -1 for yesterday; rows without a date are placed by their
 * time stamp.
 */
const dayOf = (r: Row) => dDiff(r.date ?? r.at);
const rowsOn = (type: string, day: number) => ENT[type]!.rows().filter((r) => dayOf(r as Row) === day) as Row[];

test.each([
  ['gshift', ['done', 'miss']],
  ['patrol', ['done', 'partial', 'miss']],
  ['visitor', ['out', 'miss']],
  ['booking', ['ok']],
  ['visit', ['done', 'noshow']],
  ['appt', ['done', 'noshow']],
  ['lesson', ['done']],
])('when people have commented on all that is planned, %s has all of its own on the next day', async (type, over) => {
  const today = rowsOn(type, 0);
  const before = [0, 1, 2].map((day) => rowsOn(type, day).length);
  for (const r of ENT[type]!.rows() as Row[]) cmPush(type, idOf(type, r), 'Проверено');
  // The ids are taken before the clock moves, since day 0 means other rows afterwards.
  const ids = today.map((r) => idOf(type, r));
  await openOn(NEXT);
  const theirs = ids.map((id) => xGet(type, id) as Row);
  expect(theirs.map(dayOf)).toEqual(ids.map(() => -1));
  expect(theirs.map(({ st }) => st).filter((st) => !over.includes(String(st)))).toEqual([]);
  const now = [0, 1, 2].map((day) => rowsOn(type, day).length);
  // Each offset now stands for a date one day later, and none of the three may have fewer rows
  // than it had before.
  expect(now.filter((n, day) => n < before[day])).toEqual([]);
});

test('what the demo data plan gives way to what people have entered for the next day', async () => {
  const date = dateStr(1);
  // Guards without a shift tomorrow, so that the new shifts don't clash with one that is there
  // already.
  const free = GUARDS.filter((who) => !rowsOn('gshift', 1).some((r) => r.who === who));
  const made = [
    [
      'booking',
      xCreate('booking', { res: 'R1', t: 'Собеседование', who: GUARDS[0], date, from: '09:00', to: '09:45' }),
    ],
    ['visit', xCreate('visit', { pt: 'Новый', sp: 'Терапевт', doc: 'Др. Завьялова', date, tm: '09:30' })],
    ['appt', xCreate('appt', { cl: 'Новая', svc: 'Педикюр', master: 'Марфа Кизилова', date, tm: '13:00' })],
    ['lesson', xCreate('lesson', { n: 'Новая группа', t: 'Новый учитель', room: 'Ауд. 204', date, tm: '18:30' })],
    ...free.map(
      (who) => ['gshift', xCreate('gshift', { post: 'ПОСТ-01', who, date, from: '08:00', to: '20:00' })] as const,
    ),
  ] as const;
  await openOn(NEXT);
  expect(free.length).toBeGreaterThan(0);
  for (const [type, { id }] of made) {
    const { clash } = ENT[type]!;
    const r = rowsOn(type, 0).find((row) => row.id === id)!;
    const others = rowsOn(type, 0).filter((other) => other !== r);
    // Without other rows on that day, the check for clashes below would pass with nothing
    // compared.
    expect(others.length, type).toBeGreaterThan(1);
    expect(
      others.filter((other) => clash!(other as never, r as never)),
      type,
    ).toEqual([]);
  }
});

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
  // New entries stand in front of the demo ones, the latest of them first.
  expect(names()).toEqual(['Пётр Гостев', 'Фура', ...demo]);
  await restart();
  expect(names()).toContain('Пётр Гостев');
  await openOn(NEXT);
  expect(names()).toEqual(demo);
});

test('who has got another name has it on the next day, too', async () => {
  const { id, name } = PEOPLE.find((one) => one.name === GUARDS[1])!;
  const rounds = (who: string) => rowsOn('patrol', 0).filter((r) => r.who === who).length;
  const before = rounds(name);
  xUpdate('employee', id, { name: 'Олег Новый' });
  await openOn(NEXT);
  // The last value makes sure that there were rounds to rename; otherwise 0 would equal 0.
  expect([rounds(name), rounds('Олег Новый'), before > 0]).toEqual([0, before, true]);
});
