/*
 * Lists the devices that employees have and the services that are paid for by the seat. Both lists
 * start from short rows, and a `map` then works out the fields that follow from others: a device's
 * two dates from its age, a licence's total from its seats and price. Holders and owners are
 * stored as names taken from `person`, not as ids.
 */
import { daily, dateStr, type Status, table } from '#kit';
import { person } from '../people.ts';

/** A device that the IT service hands out. */
export interface ItAsset {
  id: string;
  n: string;
  cat: string;
  /** The serial number. */
  sn: string;
  /** Who has it, or nobody. */
  who: string;
  /**
   * A city or a warehouse while somebody has the device; the IT store or the service centre in the
   * rows where `who` is empty.
   */
  loc: string;
  st: 'use' | 'stock' | 'repair' | 'off';
  cost: number;
  /** Bought. */
  date: string;
  /** Under warranty until. */
  warr: string;
}

export const IA_ST: Status<ItAsset['st']>[] = [
  ['use',    'Выдано',       'acc'],
  ['stock',  'На складе IT', 'ok'],
  ['repair', 'В ремонте',    'warn'],
  ['off',    'Списано',      'mute'],
];

/**
 * `months` is the device's age, in months of 30 days, and is taken out of the row before it
 * becomes an `ItAsset`. The warranty ends 730 days after the purchase: at 11 months, IT-0412 was
 * bought 330 days ago and has 400 days of warranty left, while IT-0421, at 25 months, was bought
 * 750 days ago and ran out of warranty 20 days ago.
 */
export const ITASSETS: ItAsset[] = daily(() => table<ItAsset & { months: number }>()(
  ['id',      'n',                            'cat',                   'sn',             'who',              'loc',             'st',     'cost',  'months'], [
  ['IT-0412', 'MacBook Pro 14 M4',            'Ноутбук',               'FVX7K2LQ9M',     person('u3').name,  'Москва',          'use',    289_000, 11],
  ['IT-0413', 'ThinkPad X1 Carbon',           'Ноутбук',               'PF4T81ZC',       person('u16').name, 'Санкт-Петербург', 'use',    214_000, 19],
  ['IT-0414', 'MacBook Air 13 M3',            'Ноутбук',               'H6RW03NPT2',     person('u15').name, 'Москва',          'use',    149_000, 8],
  ['IT-0415', 'ThinkPad T14',                 'Ноутбук',               'PF5A27YX',       '',                 'Склад IT',        'stock',  168_000, 3],
  ['IT-0416', 'Терминал Zebra TC21',          'Терминал сбора данных', '21083522509147', person('u30').name, 'Склад Москва',    'use',    62_000,  16],
  ['IT-0417', 'Принтер этикеток Zebra ZD421', 'Принтер',               'D6J214701836',   '',                 'Сервисный центр', 'repair', 58_000,  22],
  ['IT-0418', 'iPhone 16 Pro',                'Телефон',               'K9QD4X7RLV',     person('u1').name,  'Москва',          'use',    139_000, 9],
  ['IT-0419', 'Монитор Dell U2725QE',         'Монитор',               'CN-0W8V5F-26',   person('u9').name,  'Москва',          'use',    74_000,  5],
  ['IT-0420', 'Samsung Galaxy XCover7',       'Телефон курьера',       'R5CX60ZT1WB',    person('u28').name, 'Москва',          'use',    34_000,  7],
  ['IT-0421', 'Рация Hytera PD505',           'Рация',                 '19A05B3327',     person('u34').name, 'Склад Москва',    'use',    27_000,  25],
]).map(({ months, ...asset }) => ({ ...asset, date: dateStr(-30 * months), warr: dateStr(730 - 30 * months) })));

/** A paid service with seats for employees. */
export interface License {
  id: string;
  n: string;
  /**
   * Seats paid for, whether taken or not; `used` stays within this number in all rows.
   */
  seats: number;
  used: number;
  /** Roubles a month for a seat. */
  cost: number;
  /** Paid until. */
  renew: string;
  owner: string;
  /** Roubles a month for all seats. */
  total: number;
}

/**
 * The total counts paid seats, not used ones: LC-07 costs 25 × 4 500 = 112 500 a month although 3
 * seats are taken. A price of 0, as in LC-08, gives a total of 0. The product is stored as a plain
 * number, so code that changes `seats` or `cost` on a licence has to set `total` again.
 */
export const LICENSES: License[] = daily(() => table<Omit<License, 'total'>>()(
  ['id',    'n',                                'seats', 'used', 'cost', 'renew',      'owner'], [
  ['LC-01', 'Корпоративная почта и офис',       200,     184,    13_200, dateStr(46),  person('u21').name],
  ['LC-02', '1С:Бухгалтерия КОРП',              12,      12,     9_800,  dateStr(210), person('u17').name],
  ['LC-03', 'Figma',                            8,       8,      6_000,  dateStr(9),   person('u7').name],
  ['LC-04', 'GitHub Enterprise',                22,      19,     11_500, dateStr(120), person('u3').name],
  ['LC-05', 'Антивирус Kaspersky для серверов', 30,      26,     6_500,  dateStr(4),   person('u21').name],
  ['LC-06', 'Sentry',                           40,      37,     1_900,  dateStr(18),  person('u5').name],
  ['LC-07', 'Прежняя CRM, только архив',        25,      3,      4_500,  dateStr(31),  person('u4').name],
  ['LC-08', 'СберБизнес: эквайринг и СБП',      8,       8,      0,      dateStr(300), person('u2').name],
]).map((license) => ({ ...license, total: license.seats * license.cost })));
