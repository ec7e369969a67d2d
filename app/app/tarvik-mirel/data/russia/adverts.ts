/*
 * Lists the demo internet advertisements, with the operators that register them and the labels for
 * their display status and their report. Both states are stored in each row independently, so an
 * advertisement can be finished while its report is still due, as КР-34 is.
 */
import { daily, dateStr, type Status, table } from '#kit';

/** An advertisement on the internet. */
export interface Advert {
  id: string;
  n: string;
  /** Where it is shown. */
  pl: string;
  /** The operator that registers it, one of `RU_ORD`. */
  ord: string;
  /** The token without which it may not be shown. */
  erid: string;
  ctr: string;
  from: string;
  to: string;
  st: 'draft' | 'ready' | 'live' | 'blocked' | 'done';
  /** The report to the operator. */
  act: '' | 'due' | 'sent';
}

/**
 * The rows below pick operators by index but store the text, so reordering this list changes their
 * operator.
 */
export const RU_ORD = ['ОРД Яндекса', 'ОРД VK', 'ОРД Ozon', 'Медиаскаут'];

export const RUAD_ST: Status<Advert['st']>[] = [
  ['draft',   'Черновик',                'mute'],
  ['ready',   'Есть ERID, готов',        'info'],
  ['live',    'Показывается',            'ok'],
  ['blocked', 'Не размещать: нет ERID',  'err'],
  ['done',    'Завершён',                'mute'],
];
/**
 * An empty `act` has no row here, so a lookup by it finds nothing and the caller must cope with
 * that.
 */
export const RUAD_ACT: Status<Advert['act']>[] = [
  ['due',  'Нужно передать', 'warn'],
  ['sent', 'Передан',        'ok'],
];

/**
 * Periods are day offsets: КР-31 began 20 days ago and runs for 10 more.
 */
export const RUAD: Advert[] = daily(() => table<Advert>()(
  ['id',    'n',                                 'pl',                                 'ord',        'erid',        'ctr',             'from',       'to',        'st',      'act'], [
  ['КР-31', 'Осеннее меню: тыквенный латте',     'Яндекс Директ',                      RU_ORD[0],    '2SDnjdKpW7x', 'Оферта Яндекса',  dateStr(-20), dateStr(10), 'live',    'sent'],
  ['КР-32', 'Открытие кофейни на Мясницкой',     'Telegram-канал «Москва пьёт кофе»',  RU_ORD[1],    '',            'Договор № 18-ТГ', dateStr(3),   dateStr(17), 'blocked', ''],
  ['КР-33', 'Обзор наушников TWS Pro у блогера', 'VK Видео, блогер',                   '',           '',            '',                dateStr(10),  dateStr(40), 'draft',   ''],
  ['КР-34', 'Баннер Tarvik Club',                'VK Реклама',                         RU_ORD[1],    '2VtzqvRm4Hc', 'Оферта VK',       dateStr(-45), dateStr(-1), 'done',    'due'],
]));
