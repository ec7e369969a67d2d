/*
 * Holds a fixed list of the stores and services behind the analytics, with amounts and states
 * written in by hand rather than measured.
 */
import { table } from '#kit';

/** Where the data of analytics come from. */
export interface DataSource {
  name: string;
  about: string;
  /** How much there is. */
  size: string;
  /**
   * Set for each row on its own, not derived from `size`: only the marketplaces have `warn`.
   */
  st: 'ok' | 'warn';
  icon: string;
}

/**
 * Values match the field names by position, so a new column needs its place in the header and in
 * each row. `size` is finished text in mixed units, such as "412 ГБ" beside "24 таблицы", so it
 * can't be summed or compared.
 */
export const DATA_SOURCES: DataSource[] = table<DataSource>()(
  ['name',             'about',                                                'size',                   'st',   'icon'], [
  ['ClickHouse',       'Хранилище аналитики: продажи, события и логи',         '4,2 млрд строк',         'ok',   'chart'],
  ['PostgreSQL',       'Основная база системы: клиенты, заказы и товары',      '412 ГБ',                 'ok',   'db'],
  ['1С:Предприятие',   'Бухгалтерия: проводки, документы и взаиморасчёты',     '73 тыс записей',         'ok',   'book'],
  ['Маркетплейсы',     'Заказы и остатки на всех площадках',                   'поток онлайн',           'warn', 'cart'],
  ['Google Analytics', 'Посещаемость и конверсии сайтов',                      '182 тыс событий в день', 'ok',   'activity'],
  ['Google Sheets',    'Планы и справочники отделов',                          '24 таблицы',             'ok',   'table'],
]);
