import { type Status, table } from '#kit';
import { person } from '../people.ts';

/** Reports of the same crash of an app. */
export interface Crash {
  id: string;
  /** The error's text. */
  e: string;
  /** The app and its version. */
  a: string;
  v: string;
  /** Users affected, and how often it happened. */
  u: number;
  ev: number;
  st: 'Новая' | 'В работе' | 'Исправлена' | 'Игнорируется';
  who: string;
}

export const CRASH_ST: Status<Crash['st']>[] = [
  ['Новая',        'Новая',        'err'],
  ['В работе',     'В работе',     'warn'],
  ['Исправлена',   'Исправлена',   'ok'],
  ['Игнорируется', 'Игнорируется', 'mute'],
];

export const CRASHES: Crash[] = table<Crash>()(
  ['id',     'e',                                             'a',               'v',      'u', 'ev', 'st',         'who'], [
  ['CR-901', 'NullPointerException в PaymentSheet.confirm()', 'Tarvik Retail',   '5.12.0', 412, 1290, 'Новая',      person('u18').name],
  ['CR-902', 'OutOfMemoryError: загрузка карты',              'Tarvik Courier',  '4.1.0',  88,  240,  'В работе',   person('u19').name],
  ['CR-903', 'Сеть: таймаут синхронизации заказов',           'Tarvik Café POS', '1.9.2',  3,   12,   'Исправлена', person('u14').name],
]);
