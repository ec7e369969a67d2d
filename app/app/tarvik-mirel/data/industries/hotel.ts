import { daily, dateStr, type Status, table } from '#kit';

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
  from: Date;
  /** The same, counted from today, in demo data that nobody has touched: they follow the day. */
  day?: number;
  /** Nights. */
  n: number;
  /** Awaited, living there, gone, or cancelled. */
  st: 'booked' | 'in' | 'out' | 'cancel';
  src: string;
  /** Roubles a night. */
  rate: number;
}

/** What is booked at first besides the stays of those who live there, with the day of arrival counted from today. */
export const HB_FIRST = table<Omit<RoomBooking, 'from'> & { day: number }>()(
  ['room', 'guest',                'day', 'n', 'st',     'src'], [
  ['№102', 'Тамара Беспрозванная', 1,     3,   'booked', HB_SRC[0]],
  ['№201', 'Никифор Лабунский',    0,     4,   'booked', HB_SRC[1]],
  ['№101', 'ООО «Турбоналадка»',   3,     5,   'booked', HB_SRC[4]],
  ['№204', 'Юлиана Острогорская',  5,     2,   'booked', HB_SRC[2]],
  ['№302', 'Рустем Айдаров',       2,     3,   'booked', HB_SRC[3]],
  ['№103', 'Клавдия Поддубная',    -2,    2,   'out',    HB_SRC[0]],
  ['№202', 'Ефим Златоустов',      4,     2,   'booked', HB_SRC[1]],
  ['№203', 'АО «Севергеокарта»',   6,     4,   'booked', HB_SRC[4]],
]);
