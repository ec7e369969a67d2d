import { HB_SRC, type HotelRoom, HR_ST, type RoomBooking } from '#data';
import {
  addDays,
  count,
  type DayLine,
  data,
  dayTable,
  dDiff,
  empty,
  fmtD,
  html,
  isoDay,
  legend,
  type Markup,
  money,
  nameHTML,
  panel,
  pillOf,
  spanHTML,
  sum,
  today0,
} from '#kit';
import { can, opens, xRows } from '#records';
import { figures } from '../engine/vmod.ts';
import { bookings, leaves, nights } from './bookings.ts';
import './booking-menu.ts';
import './new-booking.ts';

/** The days that the chart shows, counted from today. */
const DAYS = Array.from({ length: 14 }, (_, i) => i - 2);
const [FIRST, LAST] = [DAYS[0], DAYS.at(-1)!];

/** What the colour of a booking says. */
const STATES = { in: 'Проживает', booked: 'Бронь', out: 'Выехал', cancel: '' };

/** Whether a booking takes the night of that day. */
const isIn = (b: RoomBooking, day: number): boolean => dDiff(b.from)! <= day && day < dDiff(leaves(b))!;

/** A booking, and from when until when it stands on the chart, in days from today. */
interface Stay {
  b: RoomBooking;
  start: number;
  end: number;
}

/** Who lives in a room has it until today, also where he should have left. Others get what that leaves of their days. */
function staysOf(own: readonly RoomBooking[]): Stay[] {
  const guest = own.find(({ st }) => st === 'in');
  return own.map((b) => {
    const [start, end] = [dDiff(b.from)!, dDiff(leaves(b))!];
    if (b === guest) return { b, start, end: Math.max(end, 0) };
    const isWaiting = b.st === 'booked' && guest && start >= dDiff(guest.from)!;
    return { b, start: isWaiting ? Math.max(start, 0) : start, end };
  });
}

/** A booking over the days that it takes. At an edge of the chart it fades where it goes on. */
function bar({ b, start, end }: Stay, { n }: HotelRoom): Markup {
  return spanHTML({
    long: Math.min(end, LAST + 1) - Math.max(start, FIRST),
    inside: html`<b>${b.guest}</b><small>${b.src}</small><span class="heard">, номер ${n}, ${fmtD(b.from)} – ${fmtD(leaves(b))}, ${STATES[b.st]}</span>`,
    cls: `${b.st} ${start < FIRST ? 'since' : ''} ${end > LAST + 1 ? 'beyond' : ''}`,
    use: { a: 'hcBar', id: b.id, tt: `${b.guest} · ${nights(b.n)} · ${b.src}` },
  });
}

function roomLine(r: HotelRoom, all: readonly RoomBooking[]): DayLine {
  const stays = staysOf(all.filter(({ room }) => room === r.id));
  const mayBook = can('hroom', 'edit', r);
  const state = (r.st === 'repair' || r.st === 'clean') && pillOf(HR_ST, r.st);
  return {
    name: html`<button type="button" class="room"${data(opens('hroom', r.id))}>${nameHTML(html`${r.n} ${state}`, `${r.type} · ${money(r.rate)}`)}</button>`,
    days: DAYS.map((day) => {
      const there = stays.filter(({ start, end }) => start <= day && day < end);
      if (there.length) return there.filter(({ start }) => day === FIRST || start === day).map((stay) => bar(stay, r));
      const date = addDays(today0(), day);
      const use = data({ a: 'hcNew', id: r.id, day: isoDay(date) });
      return (
        mayBook &&
        html`<button type="button" class="free" aria-label="Забронировать ${r.n}, ${fmtD(date)}"${use}></button>`
      );
    }),
  };
}

/** All rooms by days, with who lives there when. */
export function hotelChess(): Markup {
  const rooms = xRows('hroom');
  if (!rooms.length) return panel(null, empty('bed', 'Номеров пока нет', 'Добавьте первый на вкладке «Номера»'));
  const made = bookings();
  const all = made.filter(({ st }) => st !== 'cancel');
  const taken = (day: number) => all.filter((b) => isIn(b, day)).length;
  const load = (day: number) => Math.round((taken(day) / rooms.length) * 100);
  const arrivals = all.filter(({ st, from }) => st === 'booked' && dDiff(from) === 0);
  const departures = all.filter((b) => b.st === 'in' && dDiff(leaves(b))! <= 0);
  const foot = (day: number) => {
    const share = load(day);
    return html`<span class="num ${share >= 90 ? 'high' : share < 50 && 'muted'}">${share}%</span>`;
  };
  return html`
    ${figures([
      [
        'Загрузка сегодня',
        `${load(0)}%`,
        `${taken(0)} из ${count(rooms.length, 'номера', 'номеров', 'номеров')}`,
        'bed',
      ],
      ['Заезды сегодня', arrivals.length, arrivals.map(({ guest }) => guest).join(', ') || '—', 'login'],
      ['Выезды сегодня', departures.length, 'до 12:00', 'logout'],
      ['ADR', money(sum(made.map(({ rate }) => rate)) / (made.length || 1)), 'средняя цена ночи', 'coins'],
    ])}
    ${panel(
      null,
      dayTable(
        'spans room-chart',
        'Номер',
        DAYS.map((day) => addDays(today0(), day)),
        rooms.map((r) => roomLine(r, all)),
        { foot: { name: 'Загрузка', days: DAYS.map(foot) } },
      ),
      { flush: true },
    )}
    <div class="row">
      ${legend([
        { n: 'Проживают', c: 'var(--accent)' },
        { n: 'Бронь', c: 'var(--info-mark)' },
        { n: 'Выехали', c: 'var(--muted)' },
      ])}
      <small class="muted">· Каналы: ${HB_SRC[0]} и ${HB_SRC[3]} синхронизируются каждые 5 минут</small>
    </div>`;
}
