/*
 * Offers today's free hours in the meeting rooms, each to be booked with one press. The day's
 * bookings are read once per render and handed down through the rooms to the slots, so all cards
 * are drawn from the same state. A slot only carries the room, the minute and the day to the
 * booking action.
 */
import { type Booking, RESOURCES, type Resource } from '#data';
import { btn, dateStr, html, type Markup, spokenDay, today0 } from '#kit';
import { STAY } from '#modules/booking/day-grid.ts';
import '#modules/booking/schedule.ts';
import { bookedOn, isDuring } from '#record-types/office/booking.ts';
import { tmStr } from '#records';
import { mCard, mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/** The hours that are offered. At one o'clock people have lunch. */
const HOURS = [9, 10, 11, 12, 14, 15, 16, 17];

/** An hour of today in a room, to be booked by one press. */
function slot({ id, n }: Resource, hour: number, booked: readonly Booking[]): Markup {
  // Times are minutes since midnight here: 14 becomes 840, and the slot is tested from 840 to 840
  // + STAY.
  const at = hour * 60;
  // The room has to match as well, because booked holds the day's bookings of all resources.
  const isTaken = booked.some((r) => r.res === id && isDuring(r, at, at + STAY));
  return btn(tmStr(at), {
    disabled: isTaken,
    data: { a: 'bkNew', res: id, at, day: 0 },
    about: isTaken ? `${n}, занято` : n,
  });
}

const room = (r: Resource, booked: readonly Booking[]): Markup =>
  mCard(
    r.n,
    html`<p class="muted">${r.cap} чел. · ${r.eq}</p><div class="e-slots">${HOURS.map((hour) => slot(r, hour, booked))}</div>`,
  );

MS.e_book = {
  title: 'Переговорные',
  app: 'employee head',
  desc: 'Бронирование переговорных: свободные слоты на сегодня и бронь в два касания.',
  hints: ['Свободные слоты', 'Бронь'],
  type: 'booking',
  act: 'create',
  render() {
    const booked = bookedOn(dateStr(0));
    const rooms = RESOURCES.filter(({ kind }) => kind === 'Переговорная');
    return html`${mNav('Переговорные')}<p class="muted">Сегодня, ${spokenDay(today0())}</p>${rooms.map((r) => room(r, booked))}`;
  },
};
