/*
 * Plays a worker's days on the phone, from coming and leaving to taking shifts, giving them up and
 * being paid, against a clock that the tests set themselves. `at` moves the time, `press` works
 * the buttons, and the results are read both from the shared shifts, orders and worker records and
 * from the page. The same data then feeds the manager's notices and the desktop's figures, so some
 * tests switch the role to look from there. After a change of time the screen has to be opened
 * again, as the tests do, before its text is read.
 */
import { expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { ME, NOTIFS, OS_SHIFTS, OS_WORKERS, PEOPLE, type StaffShift } from '#data';
import { $, $$, dateStr, dDiff, run } from '#kit';
import { mgo } from '#phone/shell/navigation.ts';
import { xGet, xSetStatus, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { FIELD_DAYS } from '#roles/workspace/field-day.ts';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { answer, said } from '../record-types/by-hand.ts';
import { at, beginAt } from './day.ts';

beginAt('07:55', 'worker');

const me = () => OS_WORKERS.find(({ n }) => n === ME.name)!;
/**
 * Days are counted from today: 0 is today, -1 yesterday, 1 tomorrow. The lookup fails to find a
 * shift once it has been given up, which some tests rely on.
 */
const shiftOn = (day: number) => OS_SHIFTS.find((r) => r.who === ME.name && dDiff(r.date) === day)!;
const press = (action: string, id?: string) => $(`[data-a=${action}]${id ? `[data-id="${id}"]` : ''}`)!.click();
const pressAll = (...actions: string[]) => {
  for (const action of actions) press(action);
};
/**
 * Gives `undefined` when the screen offers nothing to do at the moment.
 */
const step = () => text('.m-foot .btn');

/** Opens the sheet of a shift that is still to come, and says that the worker won't. */
function giveUp({ id }: StaffShift): string | undefined {
  mgo('s_shifts');
  press('sShift', id);
  press('sCancel');
  // The question has to be read before it is confirmed, because the dialog is gone afterwards.
  const question = text('.modal .body');
  press('confirmOk');
  return question;
}

/** Takes shifts of an order on the first of the offered days that are free. */
function take(order: string, days: number): void {
  mgo('s_find');
  press('sTake', order);
  // Days on which the worker already has a shift are disabled and so never ticked here. Boxes that
  // the sheet has ticked by itself stay ticked, even beyond `days`.
  for (const box of $$<HTMLInputElement>('.modal input:enabled').slice(0, days)) box.checked = true;
  press('sTakeOk');
}

// The shift runs from 08:00 to 17:00. Coming at 08:10 still counts as on time and pays 9 hours,
// 08:11 is late but pays the same, and 13:30 leaves 3.5 hours until 17:00.
test.each([
  ['07:55', 'На объекте', 9],
  ['08:10', 'На объекте', 9],
  ['08:11', 'Опоздал', 9],
  ['13:30', 'Опоздал', 3.5],
])('who comes at %s is noted as "%s" and paid for %d hours', async (time, status, hours) => {
  const shift = shiftOn(0);
  // Plain numbers are copied here, so the later differences show what this one shift has added to
  // the worker's totals.
  const { hrs, earn } = me();
  at(time);
  mgo('s_shifts');
  pressAll('sIn', 'sInOk');
  await drawn();
  expect(text('.m-body .panel .pill')).toBe(status);
  at('16:20');
  pressAll('sOut', 'sOutOk');
  expect(said().at(-1)).toMatch(`Смена завершена: ${hours.toFixed(1).replace('.', ',')} ч`);
  // Leaving at 16:20 doesn't shorten the pay: hours run to the planned end. At 1600 an hour, 9
  // hours add 14,400 and 3.5 hours add 5,600.
  expect([shift.st, shift.hrs, me().hrs - hrs, me().earn - earn]).toEqual(['done', hours, hours, hours * 1600]);

  await drawn();
  expect(step(), 'the shift of tomorrow can’t begin today').toBeUndefined();
  personaSet('staffd', { silent: true });
  // Notices are for shifts that still go on. This one is finished, so even the late arrivals must
  // not show up for the manager.
  expect(
    NOTIFS.some(({ t }) => t === `Опоздание: ${shift.who}`),
    'it is over by then',
  ).toBe(false);
});

test('the manager hears of who is late, and the worker doesn’t', () => {
  const isTold = () => NOTIFS.some(({ t }) => t.startsWith('Опоздание'));
  at('09:00');
  pressAll('sIn', 'sInOk');
  // The shift is an hour late by now, but the worker's own notices must not say so. The same check
  // turns true just by switching to the manager.
  expect(isTold()).toBe(false);
  personaSet('staffd', { silent: true });
  expect(isTold()).toBe(true);
});

test('a night lasts until the morning, and the next one follows', async () => {
  const night = { from: '22:00', to: '06:00' };
  // The night that began yesterday is still running at 02:30. From the arrival at 21:58 that makes
  // 4 hours 32 minutes, and the screen must prefer it to the shift of today.
  xUpdate('osshift', shiftOn(-1).id, { ...night, st: 'checkin', chin: '21:58' });
  xUpdate('osshift', shiftOn(0).id, night);
  at('02:30');
  mgo('s_shifts');
  await drawn();
  expect(text('.m-body .panel')).toMatch(/Вчера, 22:00–06:00На объекте.*4 ч 32 мин/);
  pressAll('sOut', 'sOutOk');
  // The hours are those of the plan across midnight, 22:00 to 06:00, which is 8 and not a negative
  // number.
  expect(shiftOn(-1)).toMatchObject({ st: 'done', hrs: 8 });
  // Ten minutes before the start the next night can already be begun.
  at('21:50');
  mgo('s_shifts');
  expect([text('.m-body h3'), step()]).toEqual(['Сегодня, 22:00–06:00', 'Я на месте']);
});

test('however many days a worker takes, that is one place of the order, which goes with the last of them', async () => {
  const order = xGet('osorder', 'АЗ-305')!;
  const own = () => OS_SHIFTS.filter(({ ord, who }) => ord === order.id && who === ME.name);
  // In order: places filled, status of the order, and this worker's shifts in it. The last may
  // grow to 3 while the first stays at 1.
  const state = () => [order.filled, order.st, own().length];
  take(order.id, 2);
  expect(own()[0]).toMatchObject({ cl: order.cl, obj: order.obj, from: '11:00', to: '19:00', st: 'confirmed' });
  expect(state()).toEqual([1, 'search', 2]);
  take(order.id, 1);
  expect(state()).toEqual([1, 'search', 3]);
  mgo('s_find');
  await drawn();
  expect($<HTMLButtonElement>(`[data-a=sTake][data-id="${order.id}"]`)!.disabled, 'no day is taken twice').toBe(true);

  // `own` is evaluated anew each time, so its first entry is another shift after each one given
  // up. Only the third and last frees the place.
  giveUp(own()[0]);
  giveUp(own()[0]);
  expect(state()).toEqual([1, 'search', 1]);
  giveUp(own()[0]);
  expect(state()).toEqual([0, 'search', 0]);
  // Taking back the last one must restore both the shift and the place in the order.
  $$('.toast button').at(-1)!.click();
  expect(state()).toEqual([1, 'search', 1]);
  // The work for the other client has nothing to do with it.
  expect(me()).toMatchObject({ st: 'busy', cl: 'Tarvik Logistics' });
  // Not turning up for the only shift left frees the place just as giving it up does.
  xSetStatus('osshift', own()[0].id, 'noshow', { may: true });
  expect(order.filled).toBe(0);
});

test('days on which the worker comes elsewhere can’t be taken', () => {
  mgo('s_find');
  press('sTake', 'АЗ-303');
  // Of the three days offered, two collide with other shifts and are disabled. The third is free
  // and already ticked, so it has to be unticked to reach the message about choosing nothing,
  // after which the sheet stays open.
  expect($$<HTMLInputElement>('.modal input').map((el) => [el.disabled, el.checked])).toEqual([
    [true, false],
    [true, false],
    [false, true],
  ]);
  $<HTMLInputElement>('.modal input:checked')!.checked = false;
  press('sTakeOk');
  expect([said().at(-1), !!$('.modal')]).toEqual(['Выберите хотя бы один день', true]);
});

test('nobody is offered days after the last one of an order', () => {
  xUpdate('osorder', 'АЗ-305', { from: dateStr(-2), to: dateStr(3) });
  // This order ends today and is no longer offered, while the one that runs three more days is.
  xUpdate('osorder', 'АЗ-301', { from: dateStr(-2), to: dateStr(0) });
  mgo('s_find');
  expect($$('[data-a=sTake]').map(({ dataset }) => dataset.id)).toEqual(['АЗ-303', 'АЗ-305']);
});

test.each([
  [1, 'снизит рейтинг на 0,2', 4.6],
  [2, 'Рейтинг не изменится', 4.8],
])('giving up a shift %d days ahead says what it costs, and can be taken back', (day, warning, rating) => {
  const shift = shiftOn(day);
  const order = xGet('osorder', shift.ord)!;
  // The position is kept because taking back must put the shift where it was in the list, not at
  // its end.
  const place = OS_SHIFTS.indexOf(shift);
  expect(giveUp(shift)).toContain(warning);
  // One day ahead costs 0.2, from 4.8 to 4.6, and two days ahead cost nothing. The order stays at
  // 8 places, since a place goes only with the worker's last day in it.
  expect([me().r, order.filled, OS_SHIFTS.includes(shift)]).toEqual([rating, 8, false]);
  $$('.toast button').at(-1)!.click();
  expect([me().r, order.filled, OS_SHIFTS.indexOf(shift)]).toEqual([4.8, 8, place]);
});

test('what is given up comes back with its own part of the rating, and not to a day that is taken by then', () => {
  const back = () =>
    $$('.toast button')
      .findLast((el) => words(el) === 'Вернуть')!
      .click();
  giveUp(shiftOn(1));
  xSetStatus('osshift', shiftOn(0).id, 'noshow', { may: true });
  back();
  // Giving up takes 4.8 to 4.6, and the missed shift of today takes another 0.3, to 4.3. Taking
  // back returns just its own 0.2 and gives 4.5. Restoring the old rating of 4.8 would wipe out
  // the penalty for the missed shift.
  expect([me().r, !!shiftOn(1)]).toEqual([4.5, true]);

  giveUp(shiftOn(2));
  // The day just given up is free again and is the first one this order can have, so the new shift
  // takes it. Taking back must then be refused, or the worker would have two shifts that day.
  take('АЗ-303', 1);
  back();
  expect(said().at(-1)).toBe('В этот день у вас уже есть смена');
  expect(OS_SHIFTS.filter((r) => r.who === ME.name && dDiff(r.date) === 2).map(({ ord }) => ord)).toEqual(['АЗ-303']);
});

test('what nobody has noted of a shift is said once it is over', async () => {
  const look = async (time: string, day?: number) => {
    at(time, day);
    mgo('s_shifts');
    await drawn();
    return [text('.m-body .panel'), step()];
  };
  expect(await look('17:00')).toEqual([expect.stringMatching(/Подтверждена.*Приход не отмечен$/), undefined]);
  // The clock goes back to before the end of the shift, so that the arrival is noted while it
  // still runs. The next look is on the following morning.
  at('16:00');
  xUpdate('osshift', shiftOn(0).id, { st: 'checkin', chin: '08:00' });
  expect(await look('07:50', 15)).toEqual([expect.stringMatching(/^Вчера.*Смена не завершена$/), 'Завершить смену']);
  press('sOut');
  // The end put forward is the planned 17:00, not the 07:50 at which the button is pressed.
  expect(text('.modal .body')).toMatch(/Конец\s*17:00\s*Перерыв/);
});

test('nobody withdraws more than there is, and what was earned stays so on the desktop', async () => {
  const earned = () => FIELD_DAYS.staff!.figures()[1];
  const before = earned();
  const { earn } = me();
  mgo('s_money');
  press('sPayout');
  answer({ sum: 0 });
  expect(text('.modal [data-wrap=sum]')).toContain('Введите сумму');
  // One above the balance is refused and the exact balance is accepted, so the limit itself is
  // allowed.
  answer({ sum: earn + 1 });
  expect(text('.modal [data-wrap=sum]')).toContain('Сумма больше доступной');
  answer({ sum: earn });
  await drawn();
  expect([me().earn, text('.m-body .value')]).toEqual([0, '0 ₽']);
  // A payout empties the balance, but the desktop's figure tells what was earned and must not fall
  // with it.
  expect(earned()).toEqual(before);
  press('sPayout');
  expect(said().at(-1)).toBe('Пока нечего выводить');
});

test('who has no record as a worker sees nobody else’s shifts and money', async () => {
  personaSet('worker', { silent: true, person: PEOPLE.find(({ id }) => id === 'u10') });
  for (const screen of ['s_shifts', 's_find', 's_money', 's_me']) {
    mgo(screen);
    await drawn();
    // The pattern looks for a client of somebody else, any sum other than zero, and the button for
    // taking shifts. "0 ₽" may appear, as no digit from 1 to 9 stands before the sign.
    expect(words($('.m-body'))).not.toMatch(/Logistics|[1-9] ?\d* ₽|4417|Взять/);
  }
  mgo('s_money');
  // The action is run directly, so that it has to refuse by itself whatever the screen offers.
  run('sPayout', $('.m-body')!);
  expect(said().at(-1)).toBe('Пока нечего выводить');
});

test('a blocked worker takes no new shifts', () => {
  mgo('s_find');
  press('sTake');
  // The block comes while the sheet is already open, so the right to take shifts must be checked
  // again on confirming and not just when the list is drawn.
  xUpdate('osworker', me().id, { st: 'blocked' });
  press('sTakeOk');
  expect(said().at(-1)).toBe('Вы пока не можете брать смены');
  mgo('s_find');
  expect([$('[data-a=sTake]'), text('.m-body .empty b')]).toEqual([null, 'Вы пока не можете брать смены']);
});
