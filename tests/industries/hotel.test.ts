/*
 * Checks the booking chart of the hotel and how it keeps in step with the records of the rooms. A
 * booking exists beside the room record, which names the present guest and his dates, so a change
 * on either side has to show on the other. The tests click bars and free days in the chart or
 * change a room directly, wait for the redraw, and compare bars, records and messages. Several
 * move the clock or restart the app, since demo bookings follow the day while those made or
 * changed by hand keep their dates. Records are reset before a test, and the real clock is
 * restored after it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { HROOMS } from '#data';
import { bookings, leaves } from '#industries/hotel/bookings.ts';
import { $, $$, addDays, dateStr, dDiff, isoDay, today0, topModal } from '#kit';
import {
  DB,
  formOf,
  undo,
  xAskDelete,
  xCreate,
  xDelete,
  xForm,
  xGet,
  xPurge,
  xSet,
  xSetStatus,
  xUpdate,
} from '#records';
import { POV } from '#roles/rights/levels.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { drawn } from '../page/drawn.ts';
import { figures, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

/**
 * The id of a room is the sign with its first number. It stays the same when the number is changed
 * later.
 */
const room = (n: string) => xGet('hroom', `№${n}`)!;
/**
 * Finds a bar by the exact name of its guest. In spite of the assertion it gives undefined where
 * there is none, and tests use that to show that a stay has left the chart.
 */
const bar = (guest: string) => $$('.room-chart .span').find((el) => $('b', el)!.textContent === guest)!;
const foot = () => $$('.room-chart tfoot .num').map(words).join(' ');
const said = () => words($$('.toast').at(-1));
const clickDay = (n: string, day: number) =>
  $(`[data-a=hcNew][data-id="№${n}"][data-day="${isoDay(addDays(today0(), day))}"]`)!.click();

/** The columns that a stay takes, counted from today, and whether it goes on beyond the chart. */
function place(guest: string) {
  const el = bar(guest);
  // The first cell of a row holds the room and the next two are the days before today, so today is
  // cell 3. A bar in cell 2 starts at −1, and with a length of 3 it ends at 2, the day of
  // departure, whose night is no longer taken.
  const from = el.closest('td')!.cellIndex - 3;
  const cut = ['since', 'beyond'].filter((edge) => el.classList.contains(edge));
  return [from, from + Number(el.style.getPropertyValue('--long')), ...cut];
}

/** Opens the menu of a guest's booking and chooses there. */
async function choose(guest: string, label: string): Promise<void> {
  bar(guest).click();
  $$('.pop [role=menuitem]')
    .find((el) => words(el) === label)!
    .click();
  await drawn();
}

/** Books a room from a day on for a guest and so many nights. */
async function book(n: string, day: number, g: string, nights: number): Promise<void> {
  // Returns in the same way whether the booking was accepted or not. After a refusal the dialog
  // stays open, and the caller has to look at it.
  clickDay(n, day);
  const form = formOf(topModal()!)!;
  xSet(form, 'g', g);
  xSet(form, 'n', nights);
  $('[data-a=xAskOk]', topModal()!)!.click();
  await drawn();
}

beforeEach(() => {
  DB.reset();
  for (const el of $$('.toast')) el.remove();
  start('hotel', { tab: 'chess' });
});

afterEach(() => {
  // The clock comes first, so that newDay brings the records back to the real date.
  vi.useRealTimers();
  DB.newDay();
  for (const id in POV) delete POV[id];
  personaApply();
});

test('the chart shows who lives where, and how busy each day is', () => {
  expect(figures()).toEqual(['50%', '1', '0', '45 тыс ₽']);
  // The fourteen shares start two days before today, so the third one, 50%, is today's and equals
  // the first figure above.
  expect(foot()).toBe('30% 40% 50% 40% 40% 40% 30% 30% 30% 20% 10% 10% 0% 0%');
  expect(place(room('101').guest)).toEqual([-1, 2]);
  // This stay began before the first day of the chart. It is cut there and marked with since.
  expect(place(room('203').guest)).toEqual([-2, 1, 'since']);
});

test('a booking takes free nights only, and one beyond the edge shows its visible part', async () => {
  // Nights 3, 4 and 5 are asked for, but the next booking starts on day 5. With two nights the
  // guest leaves on that very day, which is allowed, as a room can be left and taken on the same
  // date.
  await book('204', 3, 'Гость', 3);
  const dialog = topModal()!;
  expect(words(dialog)).toContain('Пересекается с бронью Юлиана Острогорская (БР-508)');
  // What was typed is still there.
  xSet(formOf(dialog)!, 'n', 2);
  $('[data-a=xAskOk]', dialog)!.click();
  await drawn();
  expect(said()).toBe('Бронь БР-513: Гость, 2 ночи на 96 000 ₽');
  await book('204', 10, 'Делегация', 5);
  // Five nights from day 10 would end on day 15. The chart ends after day 11, so the bar stops at
  // 12 and is marked with beyond.
  expect([place('Гость'), place('Делегация')]).toEqual([
    [3, 5],
    [10, 12, 'beyond'],
  ]);
  clickDay('301', 0);
  expect(said()).toBe('Номер 301 на ремонте');
});

test('a guest moves in and out, and the record of the room says so after a restart, too', async () => {
  const guest = 'Никифор Лабунский';
  await choose(guest, 'Заселить');
  const stay = { st: 'busy', guest, from: dateStr(0), to: dateStr(4) };
  expect(room('201')).toMatchObject(stay);
  // The one expected arrival of today is done with, so the second figure falls from 1 to 0.
  expect([figures()[1], bar(guest).classList.contains('in')]).toEqual(['0', true]);
  await restart();
  await drawn();
  expect(room('201')).toMatchObject(stay);
  expect(bar(guest).classList.contains('in')).toBe(true);

  await choose(guest, 'Выселить и отправить в уборку');
  // The room record is emptied for the next guest, while the bar stays on the chart as a stay that
  // is over.
  expect(room('201')).toMatchObject({ st: 'clean', guest: '', from: '', to: '' });
  expect(bar(guest).classList.contains('out')).toBe(true);
});

test.each([
  ['somebody still lives there', { st: 'busy', guest: 'Жилец', from: dateStr(-3), to: dateStr(0) }, 'ещё живёт Жилец'],
  ['it is under repair', { st: 'repair' }, 'на ремонте'],
  ['it is being cleaned', { st: 'clean' }, 'ещё идёт уборка'],
] as const)('nobody moves into a room while %s', async (_, values, why) => {
  xUpdate('hroom', '№201', values);
  await drawn();
  // A copy, because the record itself might be changed in place and would then be equal to itself
  // whatever happened.
  const before = { ...room('201') };
  await choose('Никифор Лабунский', 'Заселить');
  expect(said()).toContain(why);
  expect(room('201')).toEqual(before);
});

test('nobody moves in before the booked day', async () => {
  await choose('Рустем Айдаров', 'Заселить');
  expect(said()).toBe(`Заселить можно с ${dateStr(2)}: бронь начинается в этот день`);
  expect(room('302').st).toBe('free');
});

test('a longer stay moves the departure in the record, up to the next booking', async () => {
  const { guest } = room('101');
  await choose(guest, 'Продлить на сутки');
  // The stay ended on day 2, and the next booking begins on day 3. One more night fits, the second
  // doesn't, and the record must stay at 3.
  expect([room('101').to, place(guest)]).toEqual([dateStr(3), [-1, 3]]);
  await choose(guest, 'Продлить на сутки');
  expect(said()).toBe('Продлить нельзя: следующая ночь занята');
  expect(room('101').to).toBe(dateStr(3));

  // Neither does the form of the record.
  xForm('hroom', '№101');
  const form = topModal()!;
  xSet(formOf(form)!, 'to', dateStr(5));
  $('[data-a=xSubmit]', form)!.click();
  expect(form.textContent).toContain('Пересекается с бронью ООО «Турбоналадка»');
  // Shortening through the form is allowed, and the bar follows the record: it ends on day 1 now.
  xSet(formOf(form)!, 'to', dateStr(1));
  $('[data-a=xSubmit]', form)!.click();
  await drawn();
  expect(place(guest)).toEqual([-1, 1]);
});

test('whom the record of a room names lives there, unless another guest has booked it', async () => {
  // Marking a room as busy opens a dialog that asks for the guest. It stays open after a refusal,
  // so the three attempts go through the same one.
  xSetStatus('hroom', '№201', 'busy');
  const dialog = topModal()!;
  const confirm = (guest: string) => {
    xSet(formOf(dialog)!, 'guest', guest);
    $('[data-a=xAskOk]', dialog)!.click();
  };
  confirm('');
  expect(dialog.textContent).toContain('Укажите гостя: номер отмечен как занятый');
  confirm('Жилец');
  expect(dialog.textContent).toContain('Пересекается с бронью Никифор Лабунский (БР-506)');
  confirm('Никифор Лабунский');
  await drawn();
  // The guest named is the one who has booked, so his booking turns into the stay and keeps its
  // nights, 0 to 4, instead of a second bar being made.
  expect(bar('Никифор Лабунский').classList.contains('in')).toBe(true);
  expect(place('Никифор Лабунский')).toEqual([0, 4]);
  xSetStatus('hroom', '№201', 'clean');
  await drawn();
  expect(bar('Никифор Лабунский').classList.contains('out')).toBe(true);
});

test('rooms that an earlier version has kept without bookings are those of their present guests', async () => {
  const [left, replaced] = [room('101').guest, room('202').guest];
  // Writes past xUpdate, so that no booking is adjusted along with the record. Saving makes the
  // restart read these values, as if they had been kept without bookings.
  Object.assign(room('101'), { st: 'clean', guest: '', from: '', to: '' });
  Object.assign(room('202'), { guest: 'Новый гость', from: dateStr(0), to: dateStr(3) });
  for (const n of ['101', '202']) DB.save('hroom', room(n).id);
  const states = () => [left, replaced, 'Новый гость'].map((name) => bookings().find((b) => b.guest === name)?.st);
  // The second round starts again a day later, and what was worked out at the first start must not
  // change then.
  for (let day = 0; day < 2; day++) {
    await restart();
    expect(states()).toEqual(['out', 'out', 'in']);
    vi.setSystemTime(addDays(new Date(), 1));
  }
});

test('the records of the rooms come first, also before anyone has looked at the chart', async () => {
  // Starts from fresh records on the list, so the room is changed while the chart isn't the page
  // on show.
  DB.reset();
  start('hotel', { tab: 'list' });
  xForm('hroom', '№104');
  const form = topModal()!;
  xSet(formOf(form)!, 'to', dateStr(4));
  $('[data-a=xSubmit]', form)!.click();
  expect(room('104').to).toBe(dateStr(4));

  DB.reset();
  // These nights overlap a demo booking from day 2 to 5 in the same room, which has to give way to
  // the record.
  xUpdate('hroom', '№302', { st: 'busy', guest: 'Жилец', from: dateStr(0), to: dateStr(3) });
  // Here the record names the guest who has booked the room anyway. He must get one bar, not a
  // stay and a booking side by side.
  xUpdate('hroom', '№201', { st: 'busy', guest: 'Никифор Лабунский', from: dateStr(-2), to: dateStr(0) });
  start('hotel', { tab: 'chess' });
  expect([place('Жилец'), bar('Рустем Айдаров')]).toEqual([[0, 3], undefined]);
  expect($$('.span', bar('Никифор Лабунский').closest('tr')!)).toHaveLength(1);
});

test('a cancelled booking comes back only while its nights are free', async () => {
  const guest = 'Рустем Айдаров';
  await choose(guest, 'Отменить бронь');
  expect(bar(guest)).toBeUndefined();
  undo();
  await drawn();
  expect(place(guest)).toEqual([2, 5]);

  await choose(guest, 'Отменить бронь');
  // Takes night 4 out of the cancelled stay from day 2 to 5. The undo is then refused with a
  // message, and the booking stays cancelled.
  await book('302', 4, 'Гость', 1);
  undo();
  await drawn();
  expect(said()).toContain('Пересекается с бронью Гость');
  expect(bar(guest)).toBeUndefined();
});

test('on the next day, which begins a year, all keep their dates', async () => {
  // An hour before the new year. The records hold dates as a day and a month without the year, so
  // reading them across the turn is what can go wrong.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 31, 23) });
  DB.newDay();
  DB.reset();
  const day = today0();
  const [from, to] = [addDays(day, -1), addDays(day, 3)].map(
    (date) => `${date.getDate()} ${['дек', 'янв'][+(date.getMonth() === 0)]}`,
  );
  xUpdate('hroom', '№302', { st: 'busy', guest: 'Жилец', from, to });
  await drawn();
  expect(place('Жилец')).toEqual([-1, 3]);
  await book('103', 4, 'Гость', 2);
  await book('204', 7, 'Делегация', 1);
  await choose('Никифор Лабунский', 'Заселить');
  await choose('Никифор Лабунский', 'Выселить и отправить в уборку');
  vi.setSystemTime(new Date(2027, 0, 1, 1));
  DB.newDay();
  await drawn();
  // These dates stay fixed, so with today one day further each place is smaller by one: 4 to 6
  // becomes 3 to 5.
  expect(['Жилец', 'Гость', 'Никифор Лабунский'].map(place)).toEqual([
    [-2, 2],
    [3, 5],
    [-1, 3],
  ]);
  // A demo booking would follow the day, but the next nights are taken.
  expect(['Юлиана Острогорская', 'Делегация'].map(place)).toEqual([
    [4, 6],
    [6, 7],
  ]);
  expect(words($('.room-chart th[aria-current]'))).toBe('1пт');
});

test('in a page that stays open for weeks, demo data follow the day, and who was booked or changed by hand stays', async () => {
  const chart = () => [
    figures(),
    foot(),
    ...$$('.room-chart .span').map((el) => [words(el.firstElementChild), ...place(words(el.firstElementChild))]),
  ];
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 30, 12) });
  DB.newDay();
  DB.reset();
  await drawn();
  // A snapshot of figures, shares and bars counted from today. Sixteen days later it must be the
  // same, as nothing has been changed by hand yet.
  const before = chart();
  vi.setSystemTime(new Date(2027, 0, 15, 12));
  DB.newDay();
  await drawn();
  expect(chart()).toEqual(before);

  const { guest } = room('101');
  // From here on the two stays are fixed. The first would end on the 17th and now ends on the
  // 18th.
  await choose(guest, 'Продлить на сутки');
  await choose('Никифор Лабунский', 'Продлить на сутки');
  vi.setSystemTime(new Date(2027, 0, 22, 12));
  DB.newDay();
  await drawn();
  // He should have left on the 18th.
  expect([room('101').to, place(guest)]).toEqual(['18 янв', [-2, 0, 'since']]);
  expect(figures()[2]).toBe('1');
  await choose(guest, 'Выселить и отправить в уборку');
  expect(room('101').st).toBe('clean');
  // Nobody moved in on this booking, and after the extra night it ended on the 20th. The chart
  // begins on the 20th, so no night of it is left to show.
  expect(bar('Никифор Лабунский')).toBeUndefined();
});

test('what people have booked, prolonged and cancelled stays day after day, and no demo guest comes into its nights', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 0, 11, 12) });
  DB.newDay();
  DB.reset();
  await drawn();
  const arrived = room('101').guest;
  const wanted = [
    ['101', 2, 'Первый', 1],
    ['102', 5, 'Второй', 3],
    ['203', 1, 'Третий', 5],
    ['302', 9, 'Четвёртый', 2],
  ] as const;
  for (const [n, from, guest, nights] of wanted) await book(n, from, guest, nights);
  await choose('Рустем Айдаров', 'Отменить бронь');
  await choose('Никифор Лабунский', 'Заселить');
  await choose('Никифор Лабунский', 'Продлить на сутки');
  for (let day = 1; day < 16; day++) {
    // Restarts once for each of fifteen days with the clock moved on, so the bookings have to
    // survive being stored and read again as well as the change of day.
    await restart(() => vi.setSystemTime(new Date(2027, 0, 11 + day, 12)));
    DB.newDay();
    const all = bookings().filter(({ st }) => st !== 'cancel');
    for (const [n, from, guest, nights] of wanted)
      expect(all.filter((b) => b.guest === guest)).toMatchObject([
        { room: `№${n}`, from: `${11 + from} янв`, n: nights },
      ]);
    expect(all.filter(({ guest }) => guest === 'Рустем Айдаров')).toEqual([]);
    for (const r of HROOMS) {
      const own = all.filter((b) => b.room === r.id).sort((a, b) => dDiff(a.from)! - dDiff(b.from)!);
      // Arrivals and departures of a room in a row. They are in order exactly when no stay begins
      // before the one ahead of it has ended: 1, 3, 3, 5 passes, while 1, 4, 3, 5 doesn't.
      const days = own.flatMap((b) => [dDiff(b.from)!, dDiff(leaves(b))!]);
      expect(days, `${day}: ${r.id}`).toEqual(days.toSorted((a, b) => a - b));
      // A busy room has one stay in progress, that of the guest in its record, and other rooms
      // have none.
      expect(own.filter(({ st }) => st === 'in').map(({ guest }) => guest)).toEqual(r.st === 'busy' ? [r.guest] : []);
    }
  }
  expect(room('101')).toMatchObject({ guest: arrived, to: '13 янв' });
  // He came on the 11th for four nights and got one more, which makes it the 16th.
  expect(room('201')).toMatchObject({ guest: 'Никифор Лабунский', to: '16 янв' });
});

test('whoever lives in a room is on the chart until he moves out, also in nights that are another’s', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2027, 0, 13, 12) });
  DB.newDay();
  DB.reset();
  await drawn();
  const { guest } = room('202');
  // Booked from the 14th for three nights. The present guest is still in the room on the 16th, so
  // two of these nights are over without the other having been able to move in.
  await book('202', 1, 'Гость', 3);
  vi.setSystemTime(new Date(2027, 0, 16, 12));
  DB.newDay();
  await drawn();
  expect([place(guest), place('Гость')]).toEqual([
    [-2, 0, 'since'],
    [0, 1],
  ]);
  await choose('Гость', 'Заселить');
  expect(said()).toContain(`ещё живёт ${guest}`);
  await choose(guest, 'Выселить и отправить в уборку');
  expect([room('202').st, bar(guest), place('Гость')]).toEqual(['clean', undefined, [-2, 1]]);
});

test('a guest who moves into a room on the day when another one has left it leaves that stay as it was', async () => {
  const { guest } = room('104');
  // Both stays cover today, one finished and one in progress. The new guest must get a bar of his
  // own and not take over that of the guest who left.
  xUpdate('hroom', '№104', { to: dateStr(1) });
  await choose(guest, 'Выселить и отправить в уборку');
  xUpdate('hroom', '№104', { st: 'busy', guest: 'Жилец', from: dateStr(0), to: dateStr(1) });
  await drawn();
  expect([place(guest), place('Жилец')]).toEqual([
    [0, 1],
    [0, 1],
  ]);
});

test('the menu of a guest who has left meanwhile doesn’t move out the next one', async () => {
  // The menu is opened for one guest and used after the record names another. The old button must
  // then change nothing.
  bar(room('104').guest).click();
  xUpdate('hroom', '№104', { guest: 'Жилец', from: dateStr(1), to: dateStr(2) });
  await drawn();
  // It may be closed by now, as its place is gone.
  $('.pop [data-a=hcSt]')?.click();
  expect(room('104')).toMatchObject({ st: 'busy', guest: 'Жилец' });
});

test('bookings stay with their room when its number changes, and go out of sight with it', async () => {
  const { guest } = room('101');
  xUpdate('hroom', '№101', { n: '110' });
  await drawn();
  // The row is found through the guest, as its number is new. The bookings hang on the id of the
  // room, which stays the same.
  expect(words(bar(guest).closest('tr')!.cells[0])).toMatch(/^110/);
  xAskDelete('hroom', '№101');
  expect(words(topModal())).toContain('С шахматки уйдут и брони: 2.');
  $('[data-a=confirmOk]', topModal()!)!.click();
  await drawn();
  // Nine rooms are left of ten. On the first day three are still taken, 3/9 or 33%. On the next
  // two, one stay fewer leaves 3/9 and 4/9.
  expect([bar(guest), foot().slice(0, 11)]).toEqual([undefined, '33% 33% 44%']);
  undo();
  await drawn();
  expect(place(guest)).toEqual([-1, 2]);
});

test('nobody is booked in a new room who was in one of its number that is gone for good', async () => {
  const { guest } = room('101');
  // The room is removed beyond undo. A new one with the same number then gets the same id, through
  // which it could inherit the old bookings.
  xPurge(xDelete('hroom', '№101')[0]);
  xCreate('hroom', { n: '101', st: 'free' });
  await drawn();
  expect([bar(guest), bar('ООО «Турбоналадка»')]).toEqual([undefined, undefined]);
  // Five nights from today run over the dates that had been booked in the former room, so success
  // shows that they are free.
  await book('101', 0, 'Гость', 5);
  expect(said()).toContain('Гость, 5 ночей');
});

test('a room may have no price, and its guest no dates', async () => {
  xCreate('hroom', { n: '501', st: 'busy', guest: 'Жилец', rate: undefined });
  await drawn();
  // Without dates the stay is shown as the single night of today.
  expect(place('Жилец')).toEqual([0, 1]);
  expect(figures()[3]).toBe('41 тыс ₽');
  await book('501', 1, 'Гость', 2);
  expect(said()).toContain('2 ночи на 0 ₽');
  start('hotel', { tab: 'list' });
  expect(figures()[3]).toBe('44 727 ₽');

  DB.reset();
  xUpdate('hroom', '№201', { rate: undefined });
  start('hotel', { tab: 'chess' });
  bar('Никифор Лабунский').click();
  // What was booked keeps its price.
  expect(words($('.pop'))).toContain('4 ночи · 192 000 ₽');
});

test('who may only look at the rooms books nothing', () => {
  POV.cfo = { hotel: 'read' };
  personaApply('cfo');
  start('hotel', { tab: 'chess' });
  // The bars are still there, and a click on one shows its details, but there is neither a free
  // day to click nor an action in the menu.
  expect($$('.room-chart .span')).toHaveLength(12);
  expect($('[data-a=hcNew]')).toBeNull();
  bar('Никифор Лабунский').click();
  expect(words($('.pop'))).toContain('4 ночи · 192 000 ₽');
  expect($('.pop [role=menuitem]')).toBeNull();
});
