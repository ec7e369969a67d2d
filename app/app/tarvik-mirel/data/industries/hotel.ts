import { daily, dateStr, dDiff, type Status, table } from '#kit';

/** A room of the hotel, with the guest who lives there now. */
export interface HotelRoom {
  id: string;
  /** Its number. */
  n: string;
  type: string;
  st: 'free' | 'busy' | 'clean' | 'repair';
  guest: string;
  /** The days of arrival and departure. */
  from: string;
  to: string;
  /** Roubles a night. */
  rate: number;
}

export const HR_ST: Status<HotelRoom['st']>[] = [
  ['free',   'Свободен', 'ok'],
  ['busy',   'Занят',    'acc'],
  ['clean',  'Уборка',   'warn'],
  ['repair', 'Ремонт',   'err'],
];

export const HROOMS: HotelRoom[] = daily(() => table<HotelRoom>()(
  ['id',   'n',   'type',     'st',     'guest',              'from',      'to',       'rate'], [
  ['№101', '101', 'Стандарт', 'busy',   'Филипп Заозёрский',  dateStr(-1), dateStr(2), 32_000],
  ['№102', '102', 'Стандарт', 'clean',  '',                   '',          '',         32_000],
  ['№103', '103', 'Стандарт', 'free',   '',                   '',          '',         32_000],
  ['№104', '104', 'Стандарт', 'busy',   'Эльмира Гайнуллина', dateStr(0),  dateStr(3), 32_000],
  ['№201', '201', 'Делюкс',   'free',   '',                   '',          '',         48_000],
  ['№202', '202', 'Делюкс',   'busy',   'Всеволод Черемисин', dateStr(-2), dateStr(1), 48_000],
  ['№203', '203', 'Делюкс',   'busy',   'Аглая Дорохина',     dateStr(-3), dateStr(1), 48_000],
  ['№204', '204', 'Делюкс',   'free',   '',                   '',          '',         48_000],
  ['№301', '301', 'Люкс',     'repair', '',                   '',          '',         86_000],
  ['№302', '302', 'Люкс',     'free',   '',                   '',          '',         86_000],
]));

/** The channels through which bookings come. */
export const HB_SRC = ['Яндекс Путешествия', 'Сайт гостиницы', 'Телефон', 'Островок', 'Корпоративный договор'] as const;

/** A booking of a hotel room. */
export interface RoomBooking {
  id: string;
  /** The id of the room: its number may change. */
  room: string;
  guest: string;
  /** The day of arrival. */
  from: string;
  /** Nights. */
  n: number;
  /** Awaited, living there, gone, or cancelled. */
  st: 'booked' | 'in' | 'out' | 'cancel';
  src: string;
  /** Roubles a night. */
  rate: number;
  /** It keeps its days. Those of rooms that nobody has touched follow the day. */
  own?: true;
}

/** What is booked besides the stays of those who live there. */
const booked = () => table<Omit<RoomBooking, 'id' | 'rate'>>()(
  ['room', 'guest',                'from',      'n', 'st',     'src'], [
  ['№102', 'Тамара Беспрозванная', dateStr(1),  3,   'booked', HB_SRC[0]],
  ['№201', 'Никифор Лабунский',    dateStr(0),  4,   'booked', HB_SRC[1]],
  ['№101', 'ООО «Турбоналадка»',   dateStr(3),  5,   'booked', HB_SRC[4]],
  ['№204', 'Юлиана Острогорская',  dateStr(5),  2,   'booked', HB_SRC[2]],
  ['№302', 'Рустем Айдаров',       dateStr(2),  3,   'booked', HB_SRC[3]],
  ['№103', 'Клавдия Поддубная',    dateStr(-2), 2,   'out',    HB_SRC[0]],
  ['№202', 'Ефим Златоустов',      dateStr(4),  2,   'booked', HB_SRC[1]],
  ['№203', 'АО «Севергеокарта»',   dateStr(6),  4,   'booked', HB_SRC[4]],
]);

export const HBOOK: RoomBooking[] = daily(() => {
  const stays = HROOMS.flatMap(({ id: room, st, guest, from, to }, i) =>
    st === 'busy' ? [{ room, guest, from, n: dDiff(to)! - dDiff(from)!, st: 'in' as const, src: HB_SRC[i % HB_SRC.length] }] : [],
  );
  const rates = new Map(HROOMS.map(({ id, rate }) => [id, rate]));
  return [...stays, ...booked()].map((b, i) => ({ id: `БР-${501 + i}`, ...b, rate: rates.get(b.room)! }));
});
