/*
 * Holds the salespeople's activities and the labels for their types and states. A row of `ACTS`
 * names its deal, and the last step looks that deal up to fill in `co` and `contact`, so neither
 * is typed into the rows. Both are taken when the list is built: a later change to the deal
 * doesn't reach an activity that already exists. Days are written as offsets, which keeps the
 * plans and the finished work spread around the present day.
 */
import { daily, dateStr, type Status, table } from '#kit';
import { person } from '../people.ts';
import { PLACE } from '../places.ts';
import { deal } from './deals.ts';

/** A call, meeting, letter, message or task of a salesperson. */
export interface Activity {
  id: string;
  type: 'call' | 'meet' | 'mail' | 'msg' | 'task';
  subj: string;
  /** The deal's id. */
  deal?: string;
  /** The names of the company and the contact. */
  co?: string;
  contact?: string;
  /** Who does it. */
  who: string;
  /**
   * The day alone; the hour is in `time`.
   */
  when: string;
  /**
   * Missing for the tasks in `ACTS`, which have a day but no hour.
   */
  time?: string;
  /** Minutes. */
  dur?: number;
  /**
   * Free text: an address or the name of a video service. In `ACTS` just the meetings have one.
   */
  place?: string;
  /**
   * A plan whose day has passed stays 'plan', as A-303 does from the day before. Nothing here
   * turns it into 'miss'; that is entered, as for A-306.
   */
  st: 'plan' | 'done' | 'miss';
  remind?: string;
  /** What came of it. */
  res?: string;
}

/**
 * These pairs have no third element for a tone, unlike those of `ACT_ST`.
 */
export const ACT_T: Status<Activity['type']>[] = [
  ['call', 'Звонок'],
  ['meet', 'Встреча'],
  ['mail', 'Письмо'],
  ['msg',  'Сообщение'],
  ['task', 'Задача'],
];

export const ACT_ST: Status<Activity['st']>[] = [
  ['plan', 'Запланировано', 'info'],
  ['done', 'Выполнено',     'ok'],
  ['miss', 'Не состоялось', 'err'],
];

/** Each belongs to a deal, whose client and contact it is about. */
export const ACTS: Activity[] = daily(() => table<Activity & { deal: string }>()(
  ['id',    'deal',   'type', 'st',   'when',      'time',    'dur',     'who',              'subj', 'place', 'res'], [
  ['A-301', 'D-1042', 'meet', 'plan', dateStr(0),  '15:00',   60,        person('u4').name,  'Встреча: планировка 12 магазинов', 'Офис клиента, Ленинградский проспект 31', undefined],
  ['A-302', 'D-1047', 'call', 'plan', dateStr(0),  '11:30',   15,        person('u7').name,  'Согласовать бриф на квартал', undefined, undefined],
  ['A-303', 'D-1052', 'task', 'plan', dateStr(-1), undefined, undefined, person('u12').name, 'Пересчитать цену последней мили', undefined, undefined],
  ['A-304', 'D-1044', 'meet', 'plan', dateStr(3),  '12:00',   90,        person('u1').name,  'Демо Tarvik Mirel для сети', 'Google Meet', undefined],
  ['A-305', 'D-1043', 'mail', 'plan', dateStr(1),  '10:00',   undefined, person('u10').name, 'Отправить КП v2', undefined, undefined],
  ['A-306', 'D-1049', 'call', 'miss', dateStr(-1), '16:20',   15,        person('u10').name, 'Уточнить объём поставки', undefined, 'Клиент не ответил'],
  ['A-307', 'D-1048', 'call', 'plan', dateStr(2),  '14:30',   20,        person('u12').name, 'Первый звонок по складу', undefined, undefined],
  ['A-308', 'D-1057', 'meet', 'done', dateStr(-2), '13:00',   45,        person('u12').name, 'Подписание договора на фулфилмент', PLACE.office, 'Договор подписан, старт через две недели'],
  ['A-309', 'D-1046', 'msg',  'done', dateStr(-1), '18:05',   undefined, person('u9').name,  'Вопросы по смете приложения', undefined, 'Смету защищаем в четверг'],
  ['A-310', 'D-1050', 'task', 'plan', dateStr(5),  undefined, undefined, person('u1').name,  'Передать образцы подарков в офис', undefined, undefined],
]).map((act) => ({ ...act, co: deal(act.deal).co, contact: deal(act.deal).contact })));
