/*
 * Lists the demo certificates for goods, the kinds they come in and the labels for their states. A
 * row stores how the register sees it and, apart from that, its last day, so both have to be read
 * to know where it stands.
 */
import { daily, dateStr, type Status, table } from '#kit';

/** What proves that goods may be sold in the Eurasian union. */
export interface Certificate {
  id: string;
  /** The goods, by the words with which their names begin. */
  n: string;
  kind: string;
  num: string;
  /**
   * The last day of validity. It doesn't change `st`: ДС-03 ended 15 days ago and is still stored
   * as "valid".
   */
  to: string;
  /** When it was last looked up in the register. */
  chk: string;
  /** How it stands there. */
  st: 'valid' | 'stopped';
}

export const CERT_KINDS = ['Декларация ЕАЭС', 'Сертификат ЕАЭС', 'СГР', 'Отказное письмо'];

/**
 * The table leaves out `chk`, and the `map` adds it from the row's index: the first was looked up
 * yesterday, the seventh seven days ago.
 */
export const RUCERT: Certificate[] = daily(() => table<Omit<Certificate, 'chk'>>()(
  ['id',    'n',                                     'kind',            'num',                              'to',          'st'], [
  ['ДС-01', 'Кофе в зёрнах, обжарка Tarvik Café',    'Декларация ЕАЭС', 'ЕАЭС N RU Д-KZ.РА01.В.12345/26',   dateStr(700),  'valid'],
  ['ДС-02', 'Наушники TWS Pro',                      'Декларация ЕАЭС', 'ЕАЭС N RU Д-CN.РА02.В.55210/25',   dateStr(120),  'valid'],
  ['ДС-03', 'Сироп ванильный 1 л',                   'Декларация ЕАЭС', 'ЕАЭС N RU Д-RU.РА03.В.11870/24',   dateStr(-15),  'valid'],
  ['ДС-04', 'Смарт-часы Fit 5',                      'Сертификат ЕАЭС', 'ЕАЭС RU С-CN.АЖ40.В.03311/24',     dateStr(40),   'valid'],
  ['ДС-05', 'Увлажнитель воздуха Aura',              'Декларация ЕАЭС', 'ЕАЭС N RU Д-CN.РА05.В.77812/25',   dateStr(300),  'stopped'],
  ['ДС-06', 'Вода питьевая 0,5 л',                   'Декларация ЕАЭС', 'ЕАЭС N RU Д-RU.РА01.В.45021/25',   dateStr(410),  'valid'],
  ['ДС-07', 'Пиво светлое нефильтрованное',          'Декларация ЕАЭС', 'ЕАЭС N RU Д-RU.РА09.В.30177/26',   dateStr(360),  'valid'],
]).map((r, i) => ({ ...r, chk: dateStr(-i - 1) })));

/**
 * Wider than the stored `st`, which is only "valid" or "stopped": the other three states have to
 * be worked out before a label is looked up.
 */
export const CERT_ST: Status<'valid' | 'soon' | 'expired' | 'stopped' | 'replaced'>[] = [
  ['valid',    'Действует',                         'ok'],
  ['soon',     'Истекает',                          'warn'],
  ['expired',  'Истёк — продажа заблокирована',     'err'],
  ['stopped',  'Прекращён — продажа заблокирована', 'err'],
  ['replaced', 'Заменён',                           'mute'],
];
