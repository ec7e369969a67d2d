/*
 * Holds what can be booked and the bookings themselves as ready-made rows. A booking points at its
 * resource through `res`, and `resN` turns that id into a name to show. Places come from `PLACE`
 * and people from `person`, so their wording is changed there and not in these rows. Dates are
 * counted from today, so the schedule moves along with the calendar.
 */
import { daily, dateStr, everyDay, monthName, type Status, table } from '#kit';
import { person } from '../people.ts';
import { PLACE } from '../places.ts';

/** What can be booked for a time. */
export interface Resource {
  id: string;
  n: string;
  kind: 'Переговорная' | 'Зал' | 'Стол в кафе' | 'Рампа' | 'Автомобиль';
  place: string;
  /** Seats. */
  cap: number;
  /** Equipment. */
  eq: string;
}

export const RESOURCES: Resource[] = table<Resource>()(
  ['id', 'n',            'kind',         'place',                    'cap', 'eq'], [
  ['R1', 'Ока',          'Переговорная', `${PLACE.office}, этаж 12`, 12,    'экран 85", видеосвязь, доска'],
  ['R2', 'Двина',        'Переговорная', `${PLACE.office}, этаж 12`, 6,     'экран 55", видеосвязь'],
  ['R3', 'Онега',        'Переговорная', `${PLACE.office}, этаж 14`, 4,     'экран 43"'],
  ['R4', 'Зал «Ладога»', 'Зал',          `${PLACE.office}, этаж 12`, 40,    'проектор, звук, трансляция'],
  ['R5', 'Стол у окна',  'Стол в кафе',  PLACE.cafe,                 4,     'розетки'],
  ['R6', 'Большой стол', 'Стол в кафе',  PLACE.cafe,                 6,     'розетки, отдельная зона'],
  ['R7', 'Рампа 3',      'Рампа',        PLACE.moscow,               1,     'уравнительная платформа'],
  ['R8', 'Минивэн',      'Автомобиль',   `${PLACE.office}, паркинг`, 4,     'детское кресло, зарядки'],
]);

/** The name of a resource; an unknown id stands for itself. */
export const resN = (id: string): string => RESOURCES.find((resource) => resource.id === id)?.n ?? id;

export interface Booking {
  id: string;
  /** The resource's id. */
  res: string;
  t: string;
  /**
   * A name as `person` gives it, not a person's id, so it can't serve to look that person up by
   * id.
   */
  who: string;
  date: string;
  /**
   * Hours and minutes with a leading zero, so that plain string comparison puts 09:30 before
   * 18:30.
   */
  from: string;
  to: string;
  st: 'ok' | 'cancel';
}

export const BK_ST: Status<Booking['st']>[] = [
  ['ok',     'Подтверждена', 'ok'],
  ['cancel', 'Отменена',     'mute'],
];

/**
 * The rows have no `st` column: the `map` gives them all 'ok' before `everyDay` receives the list.
 * БР-506 has day 1 and resource R4, so it stands for tomorrow, 16:00 to 18:00, in the hall. A
 * `res` without a match in `RESOURCES` would come out of `resN` as the bare id.
 */
export const BOOKINGS: Booking[] = daily(() => everyDay(table<Booking>()(
  ['id',     'res', 'date',     'from',  'to',    'who',              't'], [
  ['БР-501', 'R1',  dateStr(0), '09:30', '10:00', person('u1').name,  'Планёрка директоров'],
  ['БР-502', 'R1',  dateStr(0), '18:30', '19:30', person('u9').name,  'Показ приложения клиенту'],
  ['БР-503', 'R2',  dateStr(0), '11:00', '12:00', person('u6').name,  'Интервью: Go-разработчик'],
  ['БР-504', 'R3',  dateStr(0), '14:00', '15:00', person('u7').name,  'Разбор осенней кампании'],
  ['БР-505', 'R7',  dateStr(0), '13:00', '14:30', person('u20').name, 'Приёмка кофе и стаканов'],
  ['БР-506', 'R4',  dateStr(1), '16:00', '18:00', person('u3').name,  'Демо-день Tarvik Tech'],
  ['БР-507', 'R5',  dateStr(1), '10:00', '11:00', person('u13').name, 'Дегустация тыквенного рафа'],
  ['БР-508', 'R8',  dateStr(1), '09:00', '13:00', person('u4').name,  'Поездка к клиенту'],
  ['БР-509', 'R2',  dateStr(2), '15:00', '16:30', person('u2').name,  `Бюджет на ${monthName(1)}`],
  ['БР-510', 'R1',  dateStr(3), '10:00', '13:00', person('u1').name,  'Совет директоров'],
]).map((booking) => ({ ...booking, st: 'ok' }))));
