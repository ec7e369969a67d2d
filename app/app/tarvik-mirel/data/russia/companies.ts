import { daily, dateStr, type Status, table } from '#kit';
import { person } from '../people.ts';
import { monthsOver } from './months.ts';

/** One of the holding's own companies, or its sole trader. */
export interface OwnCompany {
  id: string;
  /** The full legal name. */
  n: string;
  kind: 'ООО' | 'ИП';
  inn: string;
  /** A sole trader has none. */
  kpp: string;
  ogrn: string;
  /** The tax regime, a key of `RU_REG`. */
  reg: string;
  /** The VAT rate of its documents. */
  vat: string;
  /** Roubles earned and spent since 1 January. */
  inc: number;
  exp: number;
  /** The year in which somebody has entered these two. Those of another year begin anew. */
  year?: number;
  staff: number;
  /** In the register of small businesses. */
  msp: boolean;
  /** Pays the reduced contributions of small businesses. */
  mspLow: boolean;
  /** Who heads it. */
  dir: string;
  addr: string;
  bank: string;
  /** Until when that person's signature is valid. */
  ukep: string;
  /** How many powers of attorney others sign by. */
  mchd: number;
  /** The balance of its tax account; a debt is negative. */
  ens: number;
  what: string;
  st: 'active' | 'reg' | 'closed';
  /** The business that it belongs to. */
  biz?: string;
}

export const RUL_ST: Status<OwnCompany['st']>[] = [
  ['active', 'Работает',    'ok'],
  ['reg',    'Регистрация', 'warn'],
  ['closed', 'Закрыто',     'mute'],
];

const KPP = '01001';
const KOFE = 'Кофейни на Тверской и Мясницкой, обособленное подразделение в Санкт-Петербурге (КПП 780145001)';

/** Roubles earned and spent from 1 January to 10 November. */
const BY_NOVEMBER: Record<string, readonly [earned: number, spent: number] | undefined> = {
  'ЮЛ-01': [412_000_000, 300_000_000],
  'ЮЛ-02': [63_000_000,  48_000_000],
  'ЮЛ-03': [16_600_000,  11_000_000],
  'ЮЛ-04': [38_000_000,  27_000_000],
  'ЮЛ-05': [14_200_000,  10_900_000],
  'ЮЛ-06': [17_900_000,  0],
};

/** What a company of the demo data, which earns evenly, has come to since 1 January; nothing for any other one. */
export function byNow(id: string): Pick<OwnCompany, 'inc' | 'exp'> {
  const part = monthsOver() / monthsOver(new Date(2026, 10, 10));
  const [inc, exp] = (BY_NOVEMBER[id] ?? [0, 0]).map((sum) => Math.round(sum * part));
  return { inc, exp };
}

export const RUL: OwnCompany[] = daily(() => table<Omit<OwnCompany, 'kind' | 'kpp' | 'inc' | 'exp' | 'msp' | 'st'>>()(
  ['id',    'n',                             'inn',          'ogrn',            'reg',   'vat', 'staff', 'mspLow', 'dir',              'ukep',       'mchd', 'ens',     'biz',       'bank',            'addr',                                 'what'], [
  ['ЮЛ-01', 'ООО «Тарвик Ритейл Рус»',       '7704123450',   '1267700041289',   'osno',  '22',  46,      false,    person('u4').name,  dateStr(212), 3,      1_200_000, 'retail',    'ПАО Сбербанк',    'Москва, ул. Тверская, 12',             'Магазины и интернет-продажи, импорт из Казахстана'],
  ['ЮЛ-02', 'ООО «Тарвик Кофе Москва»',      '7710482136',   '1267700173058',   'usn15', '5',   28,      true,     person('u13').name, dateStr(140), 2,      310_000,   'cafe',      'ПАО Сбербанк',    'Москва, ул. Тверская, 12, кофейня',    KOFE],
  ['ЮЛ-03', 'ООО «Тарвик Логистик Рус»',     '7726305189',   '1267700269143',   'usn6',  '0',   9,       false,    person('u12').name, dateStr(95),  1,      80_000,    'logistics', 'АО «Т-Банк»',     'Москва, Подольск, склад',              'Склад в Подольске и доставка по Москве'],
  ['ЮЛ-04', 'ООО «Тарвик Стафф Рус»',        '7709417260',   '1267700318775',   'osno',  '22',  12,      false,    person('u24').name, dateStr(260), 2,      0,         'staff',     'ПАО Сбербанк',    'Москва, Пресненская наб., 8',          'Подбор и предоставление персонала'],
  ['ЮЛ-05', 'ООО «ЧОО Тарвик Секьюрити»',    '7703550949',   '1267700394202',   'usn15', '0',   21,      false,    person('u22').name, dateStr(58),  1,      50_000,    'security',  'ПАО Сбербанк',    'Москва, ул. Мясницкая, 5',             'Охрана своих объектов и клиентов'],
  ['ЮЛ-06', 'ИП Ладынин Роман Игоревич',     '770715284682', '326770005128461', 'psn',   '0',   3,       false,    person('u1').name,  dateStr(301), 0,      20_000,    undefined,   'АО «Альфа-Банк»', 'Москва, ТЦ «Европейский», островок',   'Розничный островок Tarvik Retail: патент на торговлю'],
]).map((r) => ({
  ...r,
  kind: r.inn.length === 12 ? 'ИП' : 'ООО',
  kpp: r.inn.length === 12 ? '' : r.inn.slice(0, 4) + KPP,
  ...byNow(r.id),
  msp: true,
  st: 'active',
})));

/** The company with that id, or the first one, which heads the others. */
export const ruOrg = (id?: string): OwnCompany => RUL.find((r) => r.id === id) ?? RUL[0];

export const isTrader = ({ kind }: OwnCompany): boolean => kind === 'ИП';

/** A company by its name, a sole trader with initials: "ИП Ладынин Р. И." */
export const withInitials = ({ n }: OwnCompany): string => n.replace(/(?<=^ИП \S+.*) (\S)\S*/g, ' $1.');

/** Whether it is taxed by the simplified system. */
export const isSimplified = ({ reg }: OwnCompany): boolean => reg.startsWith('usn');

/** All but those that are closed, which earn, owe and have to do nothing any more. */
export const workingCompanies = (): OwnCompany[] => RUL.filter(({ st }) => st !== 'closed');

/** What a business is called in law: "ООО «Двор»". */
export const legalName = (business: string): string =>
  /^(ООО|АО|ПАО|ИП)\s/i.test(business) ? business : `ООО «${business}»`;

/** The name of a company, as records that refer to it show it. */
export const ruOrgN = (id: string): string => RUL.find((r) => r.id === id)?.n ?? id;

/** All companies as choices of a field. */
export const ruOrgOpts = () => RUL.map(({ id, n }) => [id, n] as const);

/** The company of a business, if that has one of its own. */
export const companyOf = (biz: string): OwnCompany | undefined => RUL.find((r) => r.biz === biz);

/** The company that sells and hires for a business: its own, or the first one. */
export const sellerOf = (biz: string): OwnCompany => companyOf(biz) ?? ruOrg();
