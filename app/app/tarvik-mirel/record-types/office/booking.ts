import { BK_ST, BOOKINGS, type Booking, ME, RESOURCES, resN } from '#data';
import { dateStr, dDiff, fmtD, sameDay, toast } from '#kit';
import { ent, lic, tmAfter, tmMin, tmSpan, tmStr, xEnter, xRows, xUpdate } from '#records';
import { isToday } from '../today.ts';

const isOn = ({ st }: Booking): boolean => st === 'ok';
export const isMyBooking = ({ who }: Booking): boolean => who === ME.name;

/** The bookings of a day that hold. */
export function bookedOn(date: string): Booking[] {
  const day = dDiff(date);
  return BOOKINGS.filter((r) => isOn(r) && dDiff(r.date) === day);
}

/** What the user has booked from today on, the next first. */
export const nextBookings = (): Booking[] =>
  xRows('booking')
    .filter((r) => isMyBooking(r) && isOn(r) && (dDiff(r.date) ?? -1) >= 0)
    .sort((a, b) => dDiff(a.date)! - dDiff(b.date)! || tmMin(a.from)! - tmMin(b.from)!);

/** Whether a booking goes on at some time between those minutes of its day. */
export const isDuring = (r: Booking, from: number, to: number): boolean => tmMin(r.from)! < to && tmMin(r.to)! > from;

/** A resource on a day. */
type Place = Pick<Booking, 'res' | 'date'>;

/** Whether a booking has the same resource at some time between those minutes of that day. */
const hasTaken = (other: Booking, { res, date }: Place, from: number, to: number): boolean =>
  other.res === res && isOn(other) && isDuring(other, from, to) && sameDay(other.date, date);

/** The booking that has a resource at some time between those minutes of a day. */
export const rivalOf = (r: Place, from: number, to: number, id?: string): Booking | undefined =>
  BOOKINGS.find((other) => other.id !== id && hasTaken(other, r, from, to));

/** Says who has the resource at the time of a booking that isn't cancelled. */
function taken(r: Booking, id?: string): string | undefined {
  const [from, to] = [tmMin(r.from), tmMin(r.to)];
  if (r.st === 'cancel' || from === undefined || to === undefined) return;
  const rival = rivalOf(r, from, to, id);
  return rival && `Занято: ${tmSpan(rival)}, «${rival.t}» (${rival.who})`;
}

ent<Booking>({
  type: 'booking',
  one: 'Бронь',
  many: 'Брони и записи',
  forms: ['бронь', 'брони', 'броней'],
  icon: 'cal',
  route: 'booking',
  tab: 'list',
  perm: 'АХО и качество',

  rows: () => BOOKINGS,
  newId: 'БР-',
  tk: 't',
  sub: (r) => `${resN(r.res)} · ${fmtD(r.date, { rel: true })}, ${tmSpan(r)}`,
  lead: lic((r) => (isOn(r) ? 'acc' : 'mute'), 'cal'),
  owner: (r) => r.who,
  blank: { st: 'ok' },

  fields: [
    {
      k: 'res',
      l: 'Что бронируем',
      t: 'select',
      opts: () => RESOURCES.map(({ id, n }) => [id, n] as const),
      req: true,
      def: 'R2',
    },
    { k: 't', l: 'Тема', req: true, max: 120 },
    { k: 'who', l: 'Кто бронирует', t: 'user', def: () => ME.name },
    { k: 'date', l: 'Дата', t: 'date', req: true, def: () => dateStr(0) },
    { k: 'from', l: 'С', t: 'time', req: true, def: '15:00' },
    { k: 'to', l: 'До', t: 'time', req: true, def: '16:00', check: tmAfter('from') },
    { k: 'st', l: 'Статус', t: 'select', opts: BK_ST, ro: true },
  ],

  searchPh: 'Тема, ресурс или кто бронирует',
  cols: [
    't',
    'res',
    // Those of one day go by the clock.
    { k: 'date', sv: ({ date, from }) => (dDiff(date) ?? Infinity) + (tmMin(from) ?? 0) / 1440 },
    { k: 'time', l: 'Время', r: tmSpan, sv: ({ from }) => tmMin(from) ?? 0 },
    'who',
    'st',
  ],
  sort: { k: 'date', dir: 'asc' },
  views: [
    { id: 'today', l: 'Сегодня', f: isToday },
    { id: 'mine', l: 'Мои', icon: 'user', f: isMyBooking },
  ],

  acts: [
    { l: 'Отменить бронь', icon: 'x', when: isOn, run: cancel },
    { l: 'Продлить на 30 минут', icon: 'clock', when: isOn, run: extend },
  ],

  check(r, { id }) {
    const from = taken(r, id);
    if (from) return { from };
  },
  afterwards: () => ({}),
  clash: (r, other) => hasTaken(other, r, tmMin(r.from)!, tmMin(r.to)!),
  onRestore(r) {
    const wrong = taken(r, r.id);
    if (!wrong) return;
    xUpdate('booking', r.id, { st: 'cancel' });
    toast(`${wrong}. Бронь восстановлена отменённой`, 'warn');
  },

  createLbl: 'Забронировать',
  // The time of the first one is taken, so a copy is there to be changed. It belongs to whoever makes it.
  dupForm: true,
  anew: ['who'],
  file: 'брони',
});

function cancel({ id }: Booking): void {
  xEnter('booking', id, { st: 'cancel' }, () => 'Бронь отменена, участники получат уведомление');
}

function extend(r: Booking): void {
  const end = tmMin(r.to)!;
  const to = tmStr(end + 30);
  const rival = rivalOf(r, end, end + 30, r.id);
  if (rival) toast(`Нельзя продлить: с ${rival.from} занято`, 'warn');
  else if (tmMin(to) === undefined) toast('Нельзя продлить: бронь заканчивается до полуночи', 'warn');
  else xEnter('booking', r.id, { to }, () => `Бронь продлена до ${to}`);
}
