/*
 * Checks the plan of the repair posts: putting waiting cars on free time, moving on to the next
 * day, undoing, and restoring deleted orders. Most tests place the one waiting demo car, ЗН-9302,
 * and then compare its status, the order of the slots and the figures. The second figure counts
 * the cars that still wait. The chosen day, the clock, the toasts and the rights outlive a test,
 * so they are cleared around each one.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { AWO, BAYS } from '#data';
import { $, $$, addDays, closeModal, S, topModal } from '#kit';
import { DB, formOf, runAct, undo, xCreate, xDelete, xGet, xRestore, xSet, xUpdate } from '#records';
import { POV } from '#roles/rights/levels.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { drawn } from '../page/drawn.ts';
import { figures, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

const status = (id: string) => xGet('awo', id)!.st;
const said = () => words($$('.toast').at(-1));
/**
 * The slots come post by post, not by time: ЗН-9303 starts at 09:00 and still stands after
 * ЗН-9301, which starts at 10:00.
 */
const placed = () => $$('.slot').map(({ dataset }) => dataset.id);
const take = (bay: string, tm: string) => $(`[data-a=awoPlace][data-col="${bay}"][data-tm="${tm}"]`)!.click();

/** Puts the first waiting car on a post for so many minutes. Returns what is said of it. */
async function put(bay: string, tm: string, minutes: number): Promise<string> {
  // This needs a free slot at exactly this time and a waiting car. When the post is taken, the
  // dialog stays open with the reason and no new toast appears.
  take(bay, tm);
  xSet(formOf(topModal()!)!, 'd', minutes);
  $('[data-a=xAskOk]', topModal())!.click();
  await drawn();
  return said();
}

const arrive = (car: string) =>
  xCreate('awo', { car, plate: 'М001ММ 77', cl: 'Клиент', works: 'Осмотр', master: '', sum: 0, st: 'new' }).id;

beforeAll(() => DB.init());

beforeEach(() => {
  DB.reset();
  // The last toast is what gets read, so one left by an earlier test could pass for a new message.
  for (const el of $$('.toast')) el.remove();
  start('auto', { tab: 'bays' });
});

afterEach(() => {
  // The day is set back first, since a test may leave tomorrow's plan chosen.
  S.vxDay = 0;
  vi.useRealTimers();
  DB.newDay();
  for (const id in POV) delete POV[id];
  personaApply();
});

test('a waiting car is put on a post that is free for long enough, and goes to the client for approval', async () => {
  expect(figures()).toEqual(['1', '1', '5']);
  expect(words($$('.kpi')[1])).toMatch(/Hyundai Tucson$/);
  // ЗН-9301 starts at 10:00 on this post. From 09:00, 61 minutes would run one minute into it,
  // while 60 minutes end just as it begins and fit.
  await put(BAYS[0], '09:00', 61);
  expect(words(topModal())).toContain('Пост занят: ЗН-9301');
  expect([status('ЗН-9302'), placed()]).toEqual(['new', ['ЗН-9301', 'ЗН-9303']]);
  closeModal(true);
  expect(await put(BAYS[0], '09:00', 60)).toMatch(/^ЗН-9302 поставлен на Подъёмник 1 в 09:00/);
  expect([status('ЗН-9302'), placed(), figures()]).toEqual([
    'agree',
    ['ЗН-9302', 'ЗН-9301', 'ЗН-9303'],
    ['2', '0', '6'],
  ]);
  await restart();
  await drawn();
  expect([status('ЗН-9302'), placed().length]).toEqual(['agree', 3]);
});

test('the next day has its own plan, without the cars that were done, and who isn’t done waits again', async () => {
  await put(BAYS[1], '12:00', 60);
  xUpdate('awo', 'ЗН-9301', { st: 'done' });
  await restart();
  vi.useFakeTimers({ toFake: ['Date'], now: addDays(new Date(), 1) });
  DB.newDay();
  await drawn();
  // The plan of the day before is gone. The finished ЗН-9301 doesn't return, and ЗН-9302 waits
  // again but keeps the status it had reached.
  expect([placed(), status('ЗН-9302'), words($$('.kpi')[1])]).toEqual([
    ['ЗН-9303'],
    'agree',
    expect.stringMatching(/1.*Hyundai Tucson$/),
  ]);
  await put(BAYS[1], '12:00', 60);
  expect(placed()).toEqual(['ЗН-9302', 'ЗН-9303']);
});

test('a car that is planned for tomorrow comes tomorrow, and a demo car gives way to it', async () => {
  const choose = async (day: number) => {
    $(`[data-a=vxDay][data-v="${day}"]`)!.click();
    await drawn();
  };
  await choose(1);
  expect(await put(BAYS[0], '12:00', 60)).toMatch(/^ЗН-9302 поставлен на Подъёмник 1 завтра в 12:00/);
  expect([placed(), figures()]).toEqual([['ЗН-9302'], ['1', '0', '5']]);
  await choose(0);
  expect(placed()).toEqual(['ЗН-9301', 'ЗН-9303']);
  await restart();
  vi.useFakeTimers({ toFake: ['Date'], now: addDays(new Date(), 1) });
  DB.newDay();
  await drawn();
  // The demo order ЗН-9301 would stand on this post from 10:00 to 13:00, across the car booked for
  // 12:00. The booked car keeps the post, and ЗН-9301 is counted as waiting.
  expect([placed(), figures()]).toEqual([
    ['ЗН-9302', 'ЗН-9303'],
    ['1', '1', '3'],
  ]);
});

test('a placement can be taken back, but not what the order has become since then', async () => {
  await put(BAYS[1], '12:00', 60);
  undo();
  await drawn();
  expect([status('ЗН-9302'), figures()[1]]).toEqual(['new', '1']);
  await put(BAYS[1], '12:00', 60);
  // The order moves on after it was placed. Undo then takes the post away, so the car waits again,
  // but leaves the newer status "work" alone.
  xUpdate('awo', 'ЗН-9302', { st: 'work' });
  $('.toast button')!.click();
  await drawn();
  expect([status('ЗН-9302'), figures()[1]]).toEqual(['work', '1']);
});

test('without a waiting car, free time leads to a new order', async () => {
  await put(BAYS[1], '12:00', 60);
  take(BAYS[1], '14:00');
  expect(words($('h2', topModal()))).toBe('Новый заказ-наряд');
});

test('who may only look at the orders is offered no free time', () => {
  POV.cfo = { auto: 'read' };
  personaApply('cfo');
  start('auto', { tab: 'bays' });
  expect([placed().length, $$('[data-a=awoPlace]').length]).toEqual([2, 0]);
});

test('a mechanic who sees only his own orders still sees which posts are taken', () => {
  POV.cfo = { auto: 'own' };
  personaApply('cfo');
  start('auto', { tab: 'bays' });
  // Just the time is shown, without the number of the order or the car.
  expect($$('.slot').map(words)).toEqual(['10:00 · Занято', '09:00 · Занято']);
});

test('a car in work stays so on its post, and one that is done waits for none', async () => {
  xUpdate('awo', 'ЗН-9302', { st: 'work' });
  await put(BAYS[1], '12:00', 60);
  // Placing moves a new order on to approval, but it must not throw back one that is already in
  // work.
  expect(status('ЗН-9302')).toBe('work');
  xUpdate('awo', arrive('УАЗ Буханка'), { st: 'done' });
  await drawn();
  expect(figures()).toEqual(['2', '0', '6']);
});

// The freed time is 10:00 to 13:00, and touching ends don't clash. An hour from 09:00 ends at
// 10:00 and fits, 61 minutes overlap by one, 12:30 falls inside, and 13:00 starts just as the post
// is free.
test.each([
  ['09:00', 60, true],
  ['09:00', 61, false],
  ['12:30', 60, false],
  ['13:00', 60, true],
])(
  'a deleted order frees its post from 10:00 to 13:00. With another there at %s for %i minutes, it has it again: %s',
  async (tm, minutes, again) => {
    const [tid] = xDelete('awo', 'ЗН-9301');
    await drawn();
    expect(await put(BAYS[0], tm, minutes)).toMatch(/^ЗН-9302 поставлен/);
    xRestore(tid, true);
    await drawn();
    // When the place has been taken in the meantime, the order still comes back, but without a
    // post, and so it counts as waiting.
    expect([placed().includes('ЗН-9301'), figures()[1]]).toEqual([again, again ? '0' : '1']);
    if (!again) expect(said()).toBe('Пост занят: ЗН-9302. ЗН-9301 восстановлен без поста');
  },
);

test('an estimate goes to the client once the order is taken, and again while they think', () => {
  const r = AWO.find(({ id }) => id === 'ЗН-9302')!;
  for (let i = 0; i < 2; i++) {
    // The action gets a copy, but the status is read from the record in the list. It has to find
    // that record itself, since changing its argument wouldn't show here.
    runAct('awo', { ...r }, 0);
    expect([r.st, said()]).toEqual(['agree', 'Смета на 18 000 ₽ отправлена клиенту в WhatsApp']);
  }
});
