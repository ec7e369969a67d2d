import { HBOOK, type HotelRoom, HROOMS, type RoomBooking } from '#data';
import { addDays, count, dateStr, dDiff, dStore, parseRu, sameDay, today0 } from '#kit';
import { DB, keptTable, maxId, whenLoaded, xRows } from '#records';

const change = keptTable('roomBookings', HBOOK, 'id', ['guest']);

type Wanted = Omit<RoomBooking, 'id' | 'room' | 'rate'> & { rate?: number };

/** Keeps a booking as it is now, whatever day comes. */
const keep = (b: RoomBooking): void => change(b.id, { ...b, own: true });

/** A guest's nights in a room: how many, from the day of arrival on. */
export type Nights = Pick<RoomBooking, 'from' | 'n'>;

export const nights = (n: number): string => count(n, 'ночь', 'ночи', 'ночей');

/** The day of departure. */
export const leaves = ({ from, n }: Nights): Date => addDays(parseRu(from)!, n);

/** Whether two guests would need a bed in the same night. */
const meet = (a: Nights, b: Nights): boolean => parseRu(a.from)! < leaves(b) && parseRu(b.from)! < leaves(a);

/** Whether a booking takes one of these nights in the room. Who has left early has still paid for all. */
const takes = (b: RoomBooking, room: string, nights: Nights): boolean =>
  b.room === room && b.st !== 'cancel' && meet(b, nights);

/** All that was ever booked in a room. */
const ofRoom = ({ id }: HotelRoom): RoomBooking[] => HBOOK.filter(({ room }) => room === id);

/** Enters a booking. */
function add(r: HotelRoom, wanted: Wanted): RoomBooking {
  const added = { ...wanted, id: maxId(HBOOK, 'БР-'), room: r.id, rate: wanted.rate || r.rate || 0 };
  keep(added);
  return added;
}

/** A new room may have the number of one that was deleted for good. It doesn't get that one's bookings. */
export function dropBookings(r: HotelRoom): void {
  for (const b of ofRoom(r)) keep({ ...b, st: 'cancel' });
}

/** What a room's record says of the guest who lives there. */
function stayOf({ st, guest, from: first, to }: HotelRoom): (Nights & { guest: string }) | undefined {
  if (st !== 'busy') return;
  const from = first || dStore(today0());
  return { guest, from, n: Math.max(1, (dDiff(to) ?? 1) - dDiff(from)!) };
}

/** The booking of the guest who lives in a room. The record may have got another name for the guest or another day since. */
function bookingOf(r: HotelRoom): RoomBooking | undefined {
  const stay = stayOf(r);
  if (!stay) return;
  const own = ofRoom(r).filter(({ st }) => st !== 'cancel');
  const isGuest = ({ guest }: RoomBooking) => guest === stay.guest;
  return (
    own.find((b) => sameDay(b.from, stay.from) && (b.st === 'in' || isGuest(b))) ??
    own.find((b) => (b.st === 'in' || !b.own) && isGuest(b))
  );
}

/** Who lives in a room is what its record says, whoever has changed that: this brings its bookings in line with it. */
export function follow(r: HotelRoom): void {
  const stay = stayOf(r);
  const booking = bookingOf(r);
  for (const b of ofRoom(r)) if (b.st === 'in' && b.id !== booking?.id) keep({ ...untilToday(b), st: 'out' });
  // A record that names no day of departure leaves the booked one.
  if (booking) keep({ ...booking, ...(r.to ? stay : { guest: r.guest }), st: 'in' });
  else if (stay) add(r, { ...stay, st: 'in', src: 'Телефон' });
}

// A room that an earlier version has kept may have got or lost its guest, of which the bookings don't know.
whenLoaded(() => {
  for (const r of HROOMS) {
    const living = ofRoom(r).filter(({ st }) => st === 'in');
    if (living.map(({ guest }) => guest).join() !== (stayOf(r)?.guest ?? '')) follow(r);
  }
});

/** Changes a booking. Who lives in the room keeps his days as well, so that he doesn't stay on into those of the next. */
export function rebook(r: HotelRoom, b: RoomBooking): void {
  keep(b);
  DB.save('hroom', r.id);
  follow(r);
}

/** Books a room, at its own price unless another is given. */
export function book(r: HotelRoom, wanted: Wanted): RoomBooking {
  const b = add(r, wanted);
  rebook(r, b);
  return b;
}

/** Whoever should have left by now has stayed until today, or until the next guest comes. */
function untilToday(b: RoomBooking): RoomBooking {
  const stay = { from: b.from, n: -dDiff(b.from)! };
  if (b.st !== 'in' || stay.n <= b.n) return b;
  const next = HBOOK.filter((other) => other.own && other.id !== b.id && takes(other, b.room, stay));
  return { ...b, n: Math.max(b.n, Math.min(stay.n, ...next.map(({ from }) => dDiff(from)! + stay.n))) };
}

/** A demo booking follows the day. Where people have taken its nights, it stands before them, or is gone. */
function giveWay(b: RoomBooking): RoomBooking[] {
  const rival = HBOOK.find((other) => !b.own && other.own && takes(untilToday(other), b.room, b));
  if (!rival) return [b];
  const from = dDiff(rival.from)! - b.n;
  return from < 0 ? [] : giveWay({ ...b, from: dateStr(from) });
}

/** The bookings of the rooms that are there. */
export function bookings(): RoomBooking[] {
  const rooms = new Set(xRows('hroom').map(({ id }) => id));
  return HBOOK.filter(({ room }) => rooms.has(room))
    .flatMap(giveWay)
    .map(untilToday);
}

/** Another booking that takes one of these nights in the room. */
export const hbOver = (room: string, nights: Nights, except?: RoomBooking): RoomBooking | undefined =>
  bookings().find((b) => b.id !== except?.id && takes(b, room, nights));

/** What to say when a room's record would have its guest live there in nights that are booked. */
export function takenBy(r: HotelRoom): string | undefined {
  const stay = stayOf(r);
  const rival = stay && hbOver(r.id, stay, bookingOf(r));
  return rival && clash(rival);
}

export const clash = ({ guest, id }: RoomBooking): string => `Пересекается с бронью ${guest} (${id})`;
