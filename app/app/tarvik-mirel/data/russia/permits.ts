/*
 * Lists the permits that the companies hold or have applied for, and works out how each one
 * stands. `RUPERM` is built from short rows: a number picks the kind out of `RU_PK`, and a missing
 * `resp` is filled with the `dir` of the permit's company. What a row stores says only whether the
 * permit was granted or is still pending. Whether it runs out soon or has expired comes from
 * `permSt`, which looks at the last day at each call, and `needsAction` builds on that answer.
 */
import { daily, dateStr, dDiff, type Status, table } from '#kit';
import { person } from '../people.ts';
import { ruOrg } from './companies.ts';

/** A licence or another permission that a company needs for its work. */
export interface Permit {
  id: string;
  n: string;
  /** One of `RU_PK`. */
  kind: string;
  /** The id of the company. */
  org: string;
  /** Its number, or how far it has come. */
  num: string;
  /** Who issues it. */
  iss: string;
  /**
   * Empty in the rows that are still pending, as `to` is there, since neither day is known before
   * the permit is granted.
   */
  from: string;
  /** The last day; without one it has no end. */
  to: string;
  /** Who answers for it. */
  resp: string;
  /**
   * Stays 'active' after the last day has passed, as РЗ-11 shows with an end two days back. Ask
   * `permSt` for the state to show or to count.
   */
  st: 'active' | 'pending';
}

/**
 * The order matters: rows of `RUPERM` refer to a kind by its place, counted from 1. A new kind
 * belongs at the end, because one put in between would shift the kinds of the rows after it.
 */
export const RU_PK = [
  'Аккредитация частного агентства занятости',
  'Лицензия на частную охранную деятельность',
  'Удостоверение частного охранника',
  'Лицензия на розничную продажу алкоголя (общепит)',
  'Уведомление о начале деятельности (Роспотребнадзор)',
  'Программа производственного контроля и ХАССП',
  'Согласование вывески (дизайн-код Москвы)',
  'Пропуск грузового транспорта (МКАД, ТТК, СК)',
  'Специальная оценка условий труда',
  'Медицинская книжка',
  'Касса: регистрация ККТ в ФНС',
];

/**
 * Looked up once when the module loads, outside the function given to `daily`, so `person` must be
 * able to find this id by then.
 */
const LAWYER = person('u25').name;
const TRADE = 'Департамент торговли и услуг Москвы';
const DESIGN = 'Комитет по архитектуре и градостроительству';
const GUARDS = 'ГУ Росгвардии по Москве';

/**
 * Kind 4 becomes `RU_PK[3]`, the alcohol licence. A number outside 1 to 11 would leave `kind`
 * undefined without an error at run time. The fallback for `resp` applies to undefined, so an
 * empty string would stay as it is.
 */
export const RUPERM: Permit[] = daily(() => table<Omit<Permit, 'kind' | 'resp'> & { kind: number; resp?: string }>()(
  ['id',    'n',                                           'kind', 'org',   'num',                             'iss',                          'from',        'to',          'st',      'resp'], [
  ['РЗ-01', 'Аккредитация ЧАЗ в Роструде',                 1,      'ЮЛ-04', 'заявление № 77-2026-0412',        'Роструд',                      '',            '',            'pending', undefined],
  ['РЗ-02', 'Лицензия ЧОО',                                2,      'ЮЛ-05', 'Л056-00106-77/00234567',          GUARDS,                         dateStr(-300), dateStr(1525), 'active',  undefined],
  ['РЗ-03', 'Удостоверения охранников, 12 человек',        3,      'ЮЛ-05', '12 удостоверений, 2 истекают',    GUARDS,                         dateStr(-400), dateStr(25),   'active',  undefined],
  ['РЗ-04', 'Алкогольная лицензия, Тверская 12',           4,      'ЮЛ-02', '77РПО0012345',                    TRADE,                          dateStr(-180), dateStr(545),  'active',  undefined],
  ['РЗ-05', 'Алкогольная лицензия, Мясницкая 5',           4,      'ЮЛ-02', 'заявление на Мос.ру',             TRADE,                          '',            '',            'pending', undefined],
  ['РЗ-06', 'Уведомление о начале деятельности: общепит',  5,      'ЮЛ-02', 'вх. № 77-01-2026/4410',           'Роспотребнадзор по Москве',    dateStr(-200), '',            'active',  undefined],
  ['РЗ-07', 'ХАССП и производственный контроль',           6,      'ЮЛ-02', 'утверждена приказом № 14',        'внутренний документ',          dateStr(-190), dateStr(175),  'active',  undefined],
  ['РЗ-08', 'Вывеска «Tarvik Café», Тверская 12',          7,      'ЮЛ-02', 'Мос.ру, согласовано',             DESIGN,                         dateStr(-210), '',            'active',  undefined],
  ['РЗ-09', 'Вывеска «Tarvik Café», Мясницкая 5',          7,      'ЮЛ-02', 'Мос.ру, на рассмотрении',         DESIGN,                         '',            '',            'pending', undefined],
  ['РЗ-10', 'Грузовой пропуск, ГАЗель NEXT А123ВС777',     8,      'ЮЛ-03', 'БА 0412577',                      'ЦОДД / Мос.ру',                dateStr(-340), dateStr(24),   'active',  undefined],
  ['РЗ-11', 'Грузовой пропуск, Isuzu ELF В456ОР777',       8,      'ЮЛ-03', 'БА 0412578',                      'ЦОДД / Мос.ру',                dateStr(-340), dateStr(-2),   'active',  undefined],
  ['РЗ-12', 'СОУТ: 46 рабочих мест',                       9,      'ЮЛ-01', 'отчёт № 2026-114',                'аккредитованная лаборатория',  dateStr(-150), dateStr(1675), 'active',  LAWYER],
  ['РЗ-13', 'Медкнижки бариста, 14 человек',               10,     'ЮЛ-02', '14 книжек, 1 просрочена',         'Центр гигиены',                dateStr(-300), dateStr(-5),   'active',  undefined],
  ['РЗ-14', 'ККТ: 4 кассы кофеен и островка',              11,     'ЮЛ-02', 'РН ККТ 0001234567012345 и ещё 3', 'ФНС',                          dateStr(-200), '',            'active',  LAWYER],
]).map((r) => ({ ...r, kind: RU_PK[r.kind - 1], resp: r.resp ?? ruOrg(r.org).dir })));

/**
 * Wider than `Permit['st']`, as it also has the two states that come from the date. The return
 * type of `permSt` is taken from here, so a state has to be added to this type before the function
 * can return it.
 */
export const PERM_ST: Status<'active' | 'soon' | 'expired' | 'pending'>[] = [
  ['active',  'Действует',       'ok'],
  ['soon',    'Истекает',        'warn'],
  ['expired', 'Просрочено',      'err'],
  ['pending', 'На рассмотрении', 'info'],
];

/** How a permit stands today. */
export function permSt({ st, to }: Permit): (typeof PERM_ST)[number][0] {
  const left = dDiff(to);
  // Comes before the tests of the date, so that an application without a last day isn't taken for
  // a permit without an end.
  if (st === 'pending') return 'pending';
  // Null stands for no last day, and has to be caught before the comparisons, where it would count
  // as 0 and give 'soon'.
  if (left === null) return 'active';
  if (left < 0) return 'expired';
  // From 0 to 44 days left is 'soon', so the last day itself still counts as valid; 45 is 'active'
  // again. РЗ-03 with 25 days left is 'soon', РЗ-04 with 545 is 'active'.
  return left < 45 ? 'soon' : 'active';
}

/** Whether somebody has to do something about it. Nobody has to for a company that is closed. */
export const needsAction = (r: Permit): boolean => permSt(r) !== 'active' && ruOrg(r.org).st !== 'closed';
