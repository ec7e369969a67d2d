/*
 * Describes the hotel module: the room as a record with its form, checks and figures, and the
 * chart as a further tab. The room's record decides who lives there, and the bookings are kept in
 * line with it. So `takenBy` looks for clashing nights when a record is checked, and `follow`
 * carries a created or updated record over into the bookings.
 */
import { type HotelRoom, HR_ST, HROOMS } from '#data';
import { html, inStatus, late, money, named, plural, sum } from '#kit';
import { lic } from '#records';
import { vmod } from '../engine/vmod.ts';
import { bookings, dropBookings, follow, takenBy } from './bookings.ts';

late(() => import('./answers.ts'));
const { hotelChess } = late(() => import('./room-chart.ts'));

declare module '#records/descriptor/field.ts' {
  interface Rows {
    hroom: HotelRoom;
  }
}

/**
 * A status that `HR_ST` doesn't list gets the colour 'err'.
 */
const lead = lic<HotelRoom>(({ st }) => HR_ST.find(([id]) => id === st)?.[2] ?? 'err', 'bed');
const full = (amount: number): string => money(amount, { full: true });

vmod<HotelRoom>({
  id: 'hotel',
  about: 'Номера, заселение, уборка и загрузка',
  n: 'Номерной фонд',
  icon: 'bed',
  createL: 'Номер',
  kw: 'гостиница отель номера заселение уборка шахматка бронирование',
  listL: 'Номера',
  sub: 'Номера, заселение и выезд, уборка и ремонт, загрузка и средняя цена',
  help: 'Шахматка номеров, заселение по брони, задания горничным, ремонт номеров и загрузка отеля.',

  ent: {
    type: 'hroom',
    one: 'Номер',
    many: 'Номера',
    forms: ['номер', 'номера', 'номеров'],
    g: 'm',
    icon: 'bed',
    rows: () => HROOMS,
    // The id comes from the room's number. Without one it is counted on from 400: with 12 rooms it
    // is №412.
    newId: ({ n }) => `№${n || 400 + HROOMS.length}`,
    title: ({ n, type }) => `Номер ${n}, ${type}`,
    sub: ({ guest, rate }) => html`${guest || 'свободен'} · ${full(rate)} за ночь`,
    lead,
    fields: [
      { k: 'n', l: 'Номер', req: true, max: 6, uniq: true },
      { k: 'type', l: 'Категория', t: 'select', opts: ['Стандарт', 'Делюкс', 'Люкс'], def: 'Стандарт' },
      { k: 'st', l: 'Состояние', t: 'select', opts: HR_ST, def: 'free' },
      { k: 'guest', l: 'Гость', max: 60 },
      { k: 'from', l: 'Заезд', t: 'date' },
      { k: 'to', l: 'Выезд', t: 'date' },
      { k: 'rate', l: 'Цена за ночь', t: 'money', min: 0, def: 32_000, sum: false },
    ],
    cols: [{ k: 'n', l: 'Номер', r: (r) => named(lead(r, 28), r.n, r.type) }, 'guest', 'from', 'to', 'rate', 'st'],
    status: {
      k: 'st',
      need: {
        busy: {
          title: 'Номер занят',
          fields: [
            {
              k: 'guest',
              l: 'Гость',
              req: 'Укажите гостя: номер отмечен как занятый',
              max: 60,
              // The record isn't busy yet while this is asked. Without `st: 'busy'` in the copy,
              // `takenBy` would see no stay and find no clash.
              check: (guest, r) => takenBy({ ...r, guest, st: 'busy' }),
            },
          ],
        },
      },
    },
    // The clash is reported under `to`, so the message belongs to the day of departure.
    check(r, { id = '' }) {
      const to = takenBy({ ...r, id });
      if (to) return { to };
    },
    // Bookings that are out or cancelled aren't counted. With none open the result is 0 and there
    // is no note.
    deleteNote(rooms) {
      const gone = new Set(rooms.map(({ id }) => id));
      const open = bookings().filter(({ room, st }) => gone.has(room) && (st === 'booked' || st === 'in'));
      return open.length && `С шахматки уйдут и брони: ${open.length}.`;
    },
    anew: ['guest', 'from', 'to'],
    onCreate(r) {
      // This must come before `follow`, which may enter a booking for a guest named in the new
      // record. The other way round, that booking would be cancelled at once.
      dropBookings(r);
      follow(r);
    },
    onUpdate: follow,
    file: 'номера',
  },

  // `|| 1` keeps an empty hotel at 0 instead of dividing by zero. Three busy rooms of eight give
  // 37.5, shown as 38%. The average is that of the rooms' own prices, not of what was booked.
  kpis: (rooms) => {
    const free = inStatus(rooms, 'free');
    return [
      ['Загрузка', `${Math.round((inStatus(rooms, 'busy') / (rooms.length || 1)) * 100)}%`, 'сегодня', 'bed'],
      ['Свободно', free, plural(free, 'номер', 'номера', 'номеров'), 'check2'],
      ['На уборке', inStatus(rooms, 'clean'), 'горничные в работе', 'sqcheck'],
      ['Средняя цена', full(sum(rooms.map(({ rate }) => rate)) / (rooms.length || 1)), 'за ночь', 'coins'],
    ];
  },
  mirel: () =>
    'в выходные загрузка 94%, в будни 61%. Пакет «2 ночи по цене 1,5» для командировок на Островке и в Яндекс Путешествиях добавит 9 п.п. в будни.',
  statT: 'Цена по номерам',
  statS: 'За ночь',
  statF: money,
  stats: (rooms) => rooms.map(({ n, type, rate }) => ({ l: `№${n} ${type}`, v: rate })),

  work: [['chess', 'Шахматка', hotelChess]],
});
