/*
 * Checks that a resource is never promised twice, whether a booking is entered, extended, restored
 * or copied. `book` puts a booking straight into the list, while `refusal` asks the check of the
 * type and returns what it says about the start time, or undefined if the time is free. The
 * bookings are made for 2041, and that year is how they are found and removed after each test.
 */
import { afterEach, expect, test } from 'vitest';
import { BOOKINGS, type Booking, ME } from '#data';
import { $, closeModal, topModal } from '#kit';
import '#record-types/office/booking.ts';
import { ENT, formOf, undo, xCreate, xDelete, xDup, xRestore, xSet, xUpdate } from '#records';
import { act, said } from './by-hand.ts';

const book = (from: string, to: string, values: Partial<Booking> = {}): Booking =>
  xCreate('booking', { res: 'R3', t: 'Встреча', who: 'Анна Берестова', date: '4 июн 2041', from, to, ...values });
/**
 * With an `id` the check leaves out the record of that id; otherwise a booking would be in its own
 * way when it is edited.
 */
const refusal = (values: Partial<Booking>, id?: string) =>
  ENT.booking!.check!({ res: 'R3', date: '4 июн 2041', ...values }, { t: 'booking', mode: 'edit', id })?.from;

afterEach(() => {
  while (topModal()) closeModal(true);
  BOOKINGS.splice(0, BOOKINGS.length, ...BOOKINGS.filter(({ date }) => !date.endsWith('2041')));
});

// Bookings may touch: one that ends at 14:00 or starts at 15:00 is no clash with 14:00–15:00.
// Times can't be compared as text, where 9:30 would come after 14:00, and a date has to be the
// same day however it is written.
test.each<[string, Partial<Booking>, boolean]>([
  ['right behind it', { from: '15:00', to: '16:00' }, true],
  ['right before it', { from: '9:30', to: '14:00' }, true],
  ['over its end', { from: '14:30', to: '15:30' }, false],
  ['around it', { from: '13:00', to: '18:00' }, false],
  ['in another room', { from: '14:30', to: '15:30', res: 'R2' }, true],
  ['on another day', { from: '14:30', to: '15:30', date: '5 июн 2041' }, true],
  ['the same day in other words', { from: '14:30', to: '15:30', date: '04.06.2041' }, false],
])('a resource has one booking at a time: %s', (_, values, free) => {
  const r = book('14:00', '15:00');
  expect(refusal(values)).toBe(free ? undefined : 'Занято: 14:00–15:00, «Встреча» (Анна Берестова)');
  expect(refusal(values, r.id), 'itself').toBeUndefined();
  act('booking', r, 'Отменить бронь');
  expect(refusal(values), 'cancelled').toBeUndefined();
});

test('a booking goes on for half an hour where that is free, and ends with the day', () => {
  // The one in the middle is there to stop the first: it can reach 11:30, but not go past it.
  const [first, , last] = [book('10:00', '11:00'), book('11:30', '12:00'), book('23:00', '23:29')];
  const extend = (r: Booking) => {
    act('booking', r, 'Продлить на 30 минут');
    return [r.to, said().at(-1)];
  };
  expect(extend(first)).toEqual(['11:30', 'Бронь продлена до 11:30']);
  expect(extend(first)).toEqual(['11:30', 'Нельзя продлить: с 11:30 занято']);
  // 23:29 and 30 minutes make 23:59, the last minute of the day. Another half hour would pass
  // midnight.
  expect(extend(last)).toEqual(['23:59', 'Бронь продлена до 23:59']);
  expect(extend(last)).toEqual(['23:59', 'Нельзя продлить: бронь заканчивается до полуночи']);
  // The refused attempt has left nothing to undo, so this takes back the extension before it.
  undo();
  expect(last.to).toBe('23:29');
});

test('a deleted booking comes back cancelled once somebody else has its time', () => {
  // Deleted before the other booking is made, which can then take the time from 10:30.
  const [tid] = xDelete('booking', book('10:00', '11:00').id, { quiet: true });
  const other = book('10:30', '11:30');
  const [free] = xDelete('booking', book('12:00', '13:00').id, { quiet: true });
  // 10:00–11:00 overlaps with the new 10:30–11:30 and comes back cancelled, while 12:00–13:00 is
  // still free and stays valid. The newer booking isn't touched.
  expect([xRestore(tid)!.st, xRestore(free)!.st, other.st]).toEqual(['cancel', 'ok', 'ok']);
  expect(said()).toContain('Занято: 10:30–11:30, «Встреча» (Анна Берестова). Бронь восстановлена отменённой');
});

test('a copy is a new booking, for which its form wants a free time', () => {
  const r = book('10:00', '11:00');
  xUpdate('booking', r.id, { st: 'cancel' });
  // Takes the time that the cancelled booking has given up, so a copy can't be saved as it is.
  book('10:00', '11:00');
  const { length } = BOOKINGS;
  // Nothing is returned because the copy isn't saved yet; it waits in the open form.
  expect(xDup('booking', r.id)).toBeUndefined();
  const submit = () => $('[data-a=xSubmit]:not([data-more])', topModal())!.click();
  submit();
  expect(topModal()!.textContent).toContain('Занято: 10:00–11:00');
  xSet(formOf($('.form', topModal())!)!, 'res', 'R4');
  submit();
  expect(BOOKINGS).toHaveLength(length + 1);
  // The copy belongs to whoever makes it and is valid, although its source was cancelled and
  // somebody else's.
  expect(BOOKINGS[0]).toMatchObject({ res: 'R4', who: ME.name, st: 'ok' });
});
