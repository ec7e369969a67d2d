import { HB_FIRST, HB_SRC, type HotelRoom, HROOMS, type RoomBooking } from '#data';
import { addDays, count, dDiff, parseRu, sameDay, today0 } from '#kit';
import { DB, xRows } from '#records';

/** A guest's nights in a room: how many, from the day of arrival on. */
export type Nights = Pick<RoomBooking, 'from' | 'n'>;

export const nights = (n: number): string => count(n, 'ночь', 'ночи', 'ночей');

/** The day of departure. */
export const leaves = ({ from, n }: Nights): Date => addDays(from, n);

/** Whether two guests would need a bed in the same night. */
const meet = (a: Nights, b: Nights): boolean => a.from < leaves(b) && b.from < leaves(a);

/** Whether a booking takes one of these nights in the room. Who has left early has still paid for all. */
const takes = (b: RoomBooking, room: string, nights: Nights): boolean =>
  b.room === room && b.st !== 'cancel' && meet(b, nights);

const HBOOK: RoomBooking[] = [];

DB.reset.wrap((inner) => () => {
  inner();
  HBOOK.length = 0;
});

type Wanted = Omit<RoomBooking, 'id' | 'room' | 'rate'> & { rate?: number };

/** Books a room, at its own price unless another is given. */
export function book(room: HotelRoom, wanted: Wanted): RoomBooking {
  const rate = wanted.rate || room.rate || 0;
  const added = { ...wanted, id: `БР-${501 + HBOOK.length}`, room: room.id, rate };
  HBOOK.push(added);
  return added;
}

/** A new room may have the number of one that was deleted for good. It doesn't get that one's bookings. */
export function dropBookings({ id }: HotelRoom): void {
  for (const b of HBOOK) if (b.room === id) b.st = 'cancel';
}

/** What a room's record says of the guest who lives there. */
function stayOf({ st, guest, from: first, to }: HotelRoom): (Nights & { guest: string }) | undefined {
  if (st !== 'busy') return;
  const from = parseRu(first) ?? today0();
  return { guest, from, n: Math.max(1, (dDiff(to) ?? 1) - dDiff(from)!) };
}

/** The booking of the guest who lives in a room. The record may have got another name for the guest or another day since. */
function bookingOf(r: HotelRoom): RoomBooking | undefined {
  const stay = stayOf(r);
  if (!stay) return;
  const own = HBOOK.filter(({ room, st }) => room === r.id && st !== 'cancel');
  const isGuest = ({ guest }: RoomBooking) => guest === stay.guest;
  return (
    own.find((b) => sameDay(b.from, stay.from) && (b.st === 'in' || isGuest(b))) ??
    own.find((b) => b.st === 'in' && isGuest(b))
  );
}

/** Who lives in a room is what its record says, whoever has changed that: this brings its bookings in line with it. */
function follow(r: HotelRoom): void {
  const stay = stayOf(r);
  const booking = bookingOf(r);
  for (const b of HBOOK) if (b.room === r.id && b.st === 'in' && b !== booking) b.st = 'out';
  // A record that names no day of departure leaves the booked one.
  const living = booking
    ? Object.assign(booking, r.to ? stay : { guest: r.guest }, { st: 'in', day: undefined })
    : stay && book(r, { ...stay, st: 'in', src: 'Телефон' });
  // Whoever should have left by now has stayed until today.
  if (living) living.n = Math.max(living.n, -dDiff(living.from)!);
}

/** Brings the demo bookings to the day that is today, as far as their rooms are free then. */
function followDay(): void {
  for (const b of HBOOK) {
    if (b.day === undefined) continue;
    const moved = { from: addDays(today0(), b.day), n: b.n };
    if (!HBOOK.some((other) => other !== b && takes(other, b.room, moved))) b.from = moved.from;
  }
}

/** The first bookings, but those of guests who live there already, or in nights in which others do. */
function begin(): void {
  for (const b of HBOOK) b.src = HB_SRC[HROOMS.findIndex(({ id }) => id === b.room) % HB_SRC.length];
  for (const first of HB_FIRST) {
    const room = HROOMS.find(({ id }) => id === first.room);
    const booking = { ...first, from: addDays(today0(), first.day) };
    const isRival = (b: RoomBooking) => b.room === first.room && (b.guest === first.guest || meet(b, booking));
    if (room && !HBOOK.some(isRival)) book(room, booking);
  }
}

/** The bookings of the rooms that are there, brought in line with today and with the records of the rooms. */
export function bookings(): RoomBooking[] {
  const isFirst = !HBOOK.length;
  followDay();
  for (const r of HROOMS) follow(r);
  if (isFirst) begin();
  const rooms = new Set(xRows('hroom').map(({ id }) => id));
  return HBOOK.filter(({ room }) => rooms.has(room));
}

/** Another booking that takes one of these nights in the room. */
export const hbOver = (room: string, nights: Nights, except?: RoomBooking): RoomBooking | undefined =>
  bookings().find((b) => b !== except && takes(b, room, nights));

/** What to say when a room's record would have its guest live there in nights that are booked. */
export function takenBy(r: HotelRoom): string | undefined {
  const stay = stayOf(r);
  // Which booking is the guest's own is known once all are in line with the records.
  const rival = stay && bookings().find((b) => takes(b, r.id, stay) && b !== bookingOf(r));
  return rival && clash(rival);
}

export const clash = ({ guest, id }: RoomBooking): string => `Пересекается с бронью ${guest} (${id})`;
