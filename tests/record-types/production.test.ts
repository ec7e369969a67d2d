/*
 * Creates jobs and trips through the record layer and checks the fields that follow from others: a
 * job's status and readiness, a trip's mark, readiness and arrival time. xCreate returns a live
 * object, so the effect of xUpdate, xSetStatus or undo is read straight off it. The last test
 * moves the clock on by a day and restarts, and therefore looks its records up again by id.
 */
import { expect, test, vi } from 'vitest';
import { GEO, type Job, SHIP, type Trip } from '#data';
import { $$, addDays, closeDrawer, closeModal, DRAWER, topModal } from '#kit';
import '#record-types/supply/production-job.ts';
import '#record-types/supply/trip.ts';
import { DB, ENT, formOf, undo, xCreate, xDup, xGet, xOpen, xRead, xSetStatus, xUpdate } from '#records';
import { restart } from '../records/restart.ts';

const job = (values: Partial<Job>): Job => xCreate('work', { n: 'Обжарка', q: '10 кг', st: 'Идёт', p: 40, ...values });

// A row holds what differs from the base job, the change, and the result. Rows three and four pull
// the two fields apart: setting only st to «Идёт» loses against finished work, while lowering only
// p to 80 reopens the job.
test.each<[string, Partial<Job>, Partial<Job>, Partial<Job>]>([
  ['is finished by its status', {}, { st: 'Готово' }, { st: 'Готово', p: 100 }],
  ['is finished by its readiness', { st: 'Пауза' }, { p: 100 }, { st: 'Готово', p: 100 }],
  ['stays finished while all is done', { st: 'Готово' }, { st: 'Идёт' }, { st: 'Готово', p: 100 }],
  ['goes on when less is done', { st: 'Готово' }, { p: 80 }, { st: 'Идёт', p: 80 }],
  ['goes on as the form says', { st: 'Готово' }, { st: 'Пауза', p: 80 }, { st: 'Пауза', p: 80 }],
])('a job %s', (_, before, change, after) => {
  const r = job(before);
  xUpdate('work', r.id, change);
  expect(r).toMatchObject(after);
});

test('the next step stands out, in front of the others', () => {
  for (const [st, steps] of [
    ['Запланировано', ['Начать', 'Завершить']],
    ['Идёт', ['Завершить', 'Пауза']],
  ] as const) {
    xOpen('work', job({ st }).id);
    const buttons = $$('footer [data-a=xActRun]', DRAWER!);
    expect(buttons.map(({ textContent }) => textContent)).toEqual(steps);
    expect(buttons.map((button) => button.matches('.pri, .okfill'))).toEqual([true, false]);
  }
  closeDrawer();
});

test('a job that was finished by mistake is as far as before', () => {
  const r = job({});
  xSetStatus('work', r.id, 'Готово');
  // Finishing raises p to 100, so undo has to bring back the 40 as well as the status.
  undo();
  expect(r).toMatchObject({ st: 'Идёт', p: 40 });
});

test('a trip is delivered with all its way behind it, and its mark on the map follows', () => {
  const r: Trip = xCreate('ship', { from: 'Казань', to: 'Тула', drv: 'Пётр З.', d: 'Ждёт погрузки', p: 0, eta: 'завтра, 10:00' });
  expect(r).toMatchObject({ r: 'Казань → Тула', st: 'warn' });
  xSetStatus('ship', r.id, 'Доставлен');
  expect(r).toMatchObject({ st: 'ok', p: 100, eta: 'доставлено' });
  // A delay reported after delivery changes the mark, but p and eta keep what the delivery wrote.
  xUpdate('ship', r.id, { d: 'Задержка' });
  expect(r).toMatchObject({ st: 'err', p: 100, eta: 'доставлено' });
});

test('a copy of what is done has all of it before it', () => {
  const trip = xCreate('ship', { from: 'Казань', to: 'Тула', drv: 'Пётр З.', d: 'Доставлен' });
  // A trip is copied at once and returned. The job below gives undefined, because its copy waits
  // in a form with an empty due.
  expect(xDup('ship', trip.id)).toMatchObject({ d: 'Ждёт погрузки', p: 0, eta: '' });
  // When it has to be ready, only a person can say.
  expect(xDup('work', job({ st: 'Готово', due: 'вчера, 18:00' }).id)).toBeUndefined();
  expect(xRead(formOf(topModal()!)!)).toMatchObject({ n: 'Обжарка (копия)', st: 'Запланировано', p: 0, due: '' });
  closeModal(true);
});

test('trips go between two cities of the map', () => {
  for (const { from, to } of SHIP) expect([GEO[from], GEO[to]]).not.toContain(undefined);
  const check = (to: string) => ENT.ship!.F.to!.check!(to, { from: 'Казань' }, { t: 'ship', mode: 'create' });
  expect([check('Казань'), check('Тула')]).toEqual(['Пункт назначения совпадает с отправлением', undefined]);
});

test('the moments of trips and jobs are still the same on the next day', async () => {
  // Only Date is faked, so real timers keep running for whatever the awaited storage work needs.
  vi.useFakeTimers({ toFake: ['Date'] });
  await DB.init();
  const trip = xCreate('ship', { from: 'Казань', to: 'Тула', drv: 'Пётр З.', d: 'В пути', eta: 'сегодня, 22:40' });
  const { id } = job({ due: 'завтра, 18:00' });
  await restart(() => vi.setSystemTime(addDays(new Date(), 1)));
  expect([xGet('ship', trip.id)?.eta, xGet('work', id)?.due]).toEqual(['вчера, 22:40', 'сегодня, 18:00']);
  // By the new date the eta of 22:40 lies a day back, which makes the trip delayed. An eta later
  // today takes that off again.
  expect(xGet('ship', trip.id)).toMatchObject({ d: 'Задержка', st: 'err' });
  xUpdate('ship', trip.id, { eta: 'сегодня, 23:00' });
  expect(xGet('ship', trip.id)).toMatchObject({ d: 'В пути', st: 'acc' });
  vi.useRealTimers();
});
