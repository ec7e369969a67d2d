/*
 * Pairs objects of this system with what they are in the accounting system, and says how sure each
 * pair is. The rows are built from copies of two clients taken when the module loads, so a later
 * renaming doesn't reach their text; `rec` keeps the way back to the record itself. `knownTwice`
 * goes the other way and looks the client up at each call, which is why the text of the first
 * exchange error, a getter, follows a new name.
 */
import { daily, type Status, table } from '#kit';
import { PARTY } from '../../parties.ts';
import { CO, type Company } from '../../sales/companies.ts';

/** An object here, and what it is in the accounting system. */
export interface Mapping {
  /**
   * `m` and the place in the table, from `m0`. The exchange errors point at mappings by it.
   */
  id: string;
  /** The section that it stands in. */
  g: string;
  /**
   * The object's name here, as text. For an article it begins with the article itself.
   */
  a: string;
  /** A dash: nothing there is known to be it. */
  b: string;
  /**
   * With `conflict`, `b` tells how many matches there are instead of naming one; with `none` it is
   * a dash.
   */
  st: 'auto' | 'manual' | 'conflict' | 'none';
  /** The record that it is, where people can rename that. */
  rec?: readonly [type: 'company' | 'supplier' | 'sku', id: string];
}

/**
 * A new state needs its row here as well: an array type doesn't make the compiler ask for one.
 */
export const OC_MAP_ST: Status<Mapping['st']>[] = [
  ['auto',     'Автоматически', 'ok'],
  ['manual',   'Вручную',       'info'],
  ['conflict', 'Конфликт',      'err'],
  ['none',     'Не найдено',    'warn'],
];

/** Two clients as they are before anybody changes them. */
const [client, twice] = ['co201', 'co205'].map((id) => ({ ...CO.find((company) => company.id === id)! }));

/** The client whom the accounting system has twice, as it is now. */
export const knownTwice = (): Company => CO.find(({ id }) => id === twice.id) ?? twice;

/**
 * The order matters, because the ids are counted from it: `m1` is the client in conflict, `m5` the
 * gift set and `m14` the write-offs of the Moscow warehouse, and `OC_ERR` names just these three.
 * A row put in before them would tie the errors to other mappings, so new ones belong at the end.
 */
export const OC_MAP: Mapping[] = daily(() => table<Mapping>()(
  ['g',            'a',                                     'st',       'rec',                  'b'], [
  ['Контрагенты',  client.n,                                'auto',     ['company', client.id], `ООО «${client.n}» (ИНН ${client.bin})`],
  ['Контрагенты',  twice.n,                                 'conflict', ['company', twice.id],  '2 совпадения по ИНН'],
  ['Контрагенты',  PARTY.gadgets,                           'auto',     ['supplier', 'sp301'],  `${PARTY.gadgets}, Ltd (нерезидент)`],
  ['Номенклатура', 'EL-1042 Наушники TWS Pro, чёрные',      'auto',     ['sku', 'EL-1042'],     'Наушники TWS Pro черные (00-00001042)'],
  ['Номенклатура', 'CF-5001 Кофе в зёрнах, эфиопия 1 кг',   'manual',   ['sku', 'CF-5001'],     'Кофе зерно Эфиопия 1кг (00-00005001)'],
  ['Номенклатура', 'Подарочный набор «Кофейное утро»',      'none',     undefined,              '—'],
  ['Склады',       'Москва',                                'auto',     undefined,              'Основной склад Москва'],
  ['Склады',       'Санкт-Петербург',                       'manual',   undefined,              'Склад Санкт-Петербург (ответхранение)'],
  ['Счета учёта',  'Товары',                                'auto',     undefined,              '41.01 Товары на складах'],
  ['Счета учёта',  'Дебиторка покупателей',                 'auto',     undefined,              '62.01 Расчёты с покупателями и заказчиками'],
  ['Счета учёта',  'Кредиторка поставщикам',                'auto',     undefined,              '60.01 Расчёты с поставщиками и подрядчиками'],
  ['Счета учёта',  'Выручка',                               'auto',     undefined,              '90.01.1 Выручка по деятельности с основной системой налогообложения'],
  ['Счета учёта',  'Себестоимость',                         'auto',     undefined,              '90.02.1 Себестоимость продаж по деятельности с основной системой налогообложения'],
  ['Счета учёта',  'НДС к уплате',                          'auto',     undefined,              '68.02 Налог на добавленную стоимость'],
  ['Счета учёта',  'Списания со склада Москва',             'none',     undefined,              '—'],
]).map((entry, i) => ({ id: `m${i}`, ...entry })));
