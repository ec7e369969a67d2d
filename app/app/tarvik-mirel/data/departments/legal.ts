/*
 * Keeps the legal department's three registers: contracts, claims with court cases, and powers of
 * attorney. Names of other parties come partly from `PARTY` and from the sales deals, so a
 * contract that grew out of a deal shows the same company as the deal. Days are given as offsets
 * from today, but statuses are written out by hand beside them. Whoever changes an offset
 * therefore has to check that the status in that row still fits.
 */
import { daily, dateStr, type Status, table } from '#kit';
import { PARTY } from '../parties.ts';
import { person } from '../people.ts';
import { deal } from '../sales/deals.ts';

export interface Contract {
  id: string;
  t: string;
  /** The other party. */
  cp: string;
  kind: 'Поставка' | 'Аренда' | 'Услуги' | 'Аутстаффинг' | 'Охрана' | 'Трудовой' | 'NDA' | 'Займ';
  /**
   * Zero in the NDA row, so a sum of 0 is a valid value and not a sign of missing data.
   */
  sum: number;
  start: string;
  end: string;
  /** It goes on by itself unless someone gives notice. */
  auto: boolean;
  resp: string;
  st: 'draft' | 'review' | 'sign' | 'active' | 'expiring' | 'ended';
  /**
   * The `id` of a business in `BIZ`, the value by which `inBiz` tells what belongs to the business
   * shown.
   */
  biz: string;
  /** Somebody has just signed it, and the signature is being checked. */
  signing?: boolean;
  /** People have ended it themselves: another last day doesn't bring it back. */
  stopped?: boolean;
}

/**
 * Several statuses share a tone, such as 'review' and 'expiring', so the tone alone doesn't tell
 * them apart.
 */
export const CT_ST: Status<Contract['st']>[] = [
  ['draft',    'Черновик',        'mute'],
  ['review',   'На согласовании', 'warn'],
  ['sign',     'На подписи',      'acc'],
  ['active',   'Действует',       'ok'],
  ['expiring', 'Истекает',        'warn'],
  ['ended',    'Завершён',        'mute'],
];

/**
 * `from` is the first day, counted from today and negative when it has passed, and `days` is the
 * length; both are replaced by real dates in the `map`. ДГ-2025-310 has -350 and 365, so it began
 * 350 days ago and ends in 15 days, which is why its row says 'expiring'. ДГ-2026-091 has -60 and
 * 180, leaves 120 days, and is 'active'.
 */
export const CONTRACTS: Contract[] = daily(() => table<Contract & { from: number; days: number }>()(
  ['id',          't',                                           'cp',              'kind',        'sum',      'from', 'days', 'auto', 'resp',             'st',       'biz'], [
  ['ДГ-2026-118', 'Оснащение 12 магазинов',                      deal('D-1042').co, 'Поставка',    42_000_000, 0,      365,    false,  person('u4').name,  'sign',     'retail'],
  ['ДГ-2026-104', 'Помещение Tarvik Café №4',                    PARTY.landlord,    'Аренда',      86_400_000, 12,     1095,   false,  person('u25').name, 'review',   'cafe'],
  ['ДГ-2026-097', 'Охрана магазинов и склада',                   deal('D-1052').co, 'Охрана',      18_600_000, -96,    365,    true,   person('u22').name, 'active',   'security'],
  ['ДГ-2026-091', 'Персонал для уборки торгового центра',        PARTY.mall,        'Аутстаффинг', 31_200_000, -60,    180,    true,   person('u24').name, 'active',   'staff'],
  ['ДГ-2025-310', 'Кофе в зёрнах для кофеен',                    PARTY.coffee,      'Поставка',    24_000_000, -350,   365,    true,   person('u23').name, 'expiring', 'cafe'],
  ['ДГ-2026-061', 'Фулфилмент для маркетплейсов',                deal('D-1057').co, 'Услуги',      44_000_000, -130,   365,    true,   person('u12').name, 'active',   'logistics'],
  ['ДГ-2026-012', 'Неразглашение перед внедрением Tarvik Mirel', deal('D-1044').co, 'NDA',         0,          -240,   1095,   false,  person('u25').name, 'active',   'tech'],
  ['ДГ-2025-220', 'Обслуживание кофейного оборудования',         'Бариста-Снаб',    'Услуги',      3_600_000,  -340,   365,    false,  person('u13').name, 'expiring', 'cafe'],
]).map(({ from, days, ...contract }) => ({ ...contract, start: dateStr(from), end: dateStr(from + days) })));

/** A claim or a law case. */
export interface LegalCase {
  id: string;
  t: string;
  cp: string;
  /**
   * The direction is seen from the holding: an outgoing claim is one that it makes, an incoming
   * one is made against it.
   */
  kind: 'Претензия исходящая' | 'Претензия входящая' | 'Суд: истец' | 'Суд: ответчик';
  sum: number;
  court?: string;
  /** The day of the next step, or nothing. */
  next: string;
  st: 'open' | 'court' | 'won' | 'lost' | 'settled';
  resp: string;
}

export const LC_ST: Status<LegalCase['st']>[] = [
  ['open',    'Открыто',       'warn'],
  ['court',   'В суде',        'acc'],
  ['won',     'Выиграно',      'ok'],
  ['lost',    'Проиграно',     'err'],
  ['settled', 'Урегулировано', 'ok'],
];

/**
 * The values stand in the order of the column names, not of the interface, with the long texts
 * last. Rows without a court give `undefined` in that last place. The settled case has an empty
 * `next`, so code that reads this field as a date must allow for the empty string.
 */
export const LCASES: LegalCase[] = daily(() => table<LegalCase>()(
  ['id',     'cp',                                'kind',                'sum',     'next',      'st',      'resp',             't', 'court'], [
  ['ПС-014', 'CleanTech Ltd',                     'Претензия исходящая', 690_000,   dateStr(5),  'open',    person('u25').name,
    'Недопоставка 60 увлажнителей по накладной', undefined],
  ['ПС-013', 'Элина Вершинина, покупатель',       'Претензия входящая',  129_990,   dateStr(2),  'open',    person('u11').name,
    'Возврат денег за робот-пылесос, не принятый по гарантии', undefined],
  ['ПС-012', deal('D-1043').co,                   'Суд: истец',          7_900_000, dateStr(19), 'court',   person('u25').name,
    'Неоплата перевозок по счёту СЧ-2026-0889', 'Арбитражный суд города Москвы'],
  ['ПС-011', 'Транспортная компания «Верстовой»', 'Претензия исходящая', 1_240_000, '',          'settled', person('u25').name,
    'Повреждение стеллажей при разгрузке', undefined],
]));

export interface PowerOfAttorney {
  id: string;
  who: string;
  purp: string;
  until: string;
  /**
   * 'expired' means that the term ran out, 'revoked' that it was withdrawn, and the date can't
   * tell these two apart.
   */
  st: 'active' | 'expiring' | 'expired' | 'revoked';
}

export const POA_ST: Status<PowerOfAttorney['st']>[] = [
  ['active',   'Действует', 'ok'],
  ['expiring', 'Истекает',  'warn'],
  ['expired',  'Истекла',   'mute'],
  ['revoked',  'Отозвана',  'mute'],
];

/**
 * ДВ-049 ended 4 days ago by its date, yet it is 'revoked' and not 'expired', so the status can't
 * be recomputed from `until` without losing that. ДВ-051, with 11 days left, is 'expiring';
 * ДВ-055, with 74, is 'active'.
 */
export const POAS: PowerOfAttorney[] = daily(() => table<PowerOfAttorney>()(
  ['id',     'who',              'until',      'st',       'purp'], [
  ['ДВ-055', person('u20').name, dateStr(74),  'active',   'Получение товарно-материальных ценностей на складе'],
  ['ДВ-054', person('u25').name, dateStr(160), 'active',   'Представительство в судах и государственных органах'],
  ['ДВ-051', person('u12').name, dateStr(11),  'expiring', 'Подписание договоров перевозки до 5 млн ₽'],
  ['ДВ-049', person('u10').name, dateStr(-4),  'revoked',  'Подписание актов и накладных с клиентами'],
]));
