import { addDays, daily, dStore, everyDay, minutesAgo, monthDay, type Status, table, today0 } from '#kit';
import { PARTY } from '../parties.ts';
import { person } from '../people.ts';
import { CO } from '../sales/companies.ts';
import { SALES } from './sales.ts';

/** A base of the outside accounting system, which keeps the statutory books. */
export interface AccountingBase {
  id: string;
  n: string;
  /** The legal entities whose books it keeps. */
  org: string;
  ver: string;
  format: string;
  st: 'on' | 'plan';
  /** The minutes between two exchanges. */
  every: number;
  /** The last day of the closed period: documents up to then can't change there any more. */
  lock: string;
  /** The documents sent today before the page was opened. */
  docs: number;
}

const [given, family] = person('u1').name.split(' ');

/** The last day before the month that is being closed, which is the one before during the first ten days. */
const closedUntil = (): string => dStore(monthDay(addDays(today0(), -10), 0, 0));

export const OC_BASES: AccountingBase[] = daily(() => table<AccountingBase>()(
  ['id', 'n',                                                    'ver',     'format',               'st',   'every', 'lock',        'docs', 'org'], [
  ['kz', '1С:Бухгалтерия 8 (ред. 3.0)',                          '3.0.180', 'EnterpriseData 1.16',  'on',   15,      closedUntil(), 1284,
    `ООО «Тарвик Ритейл Рус», «Тарвик Кофе Москва», «Тарвик Логистик Рус», «Тарвик Стафф Рус», «ЧОО Тарвик Секьюрити» и ИП ${family} ${given[0]}. А.`],
  ['ru', '1С:Бухгалтерия для Казахстана 3.0 (Tarvik Mirel KZ)',  '3.0.48',  'EnterpriseData 1.16',  'plan', 15,      '',            0,
    'Сестринский холдинг Tarvik Group в Алматы: сверка расчётов внутри группы'],
]));

/** What is exchanged. */
export interface PlanEntry {
  id: string;
  n: string;
  dir: 'out' | 'in' | 'both';
  /** The system whose version holds. */
  master: string;
  /** By what the objects of both sides find each other. */
  key: string;
  /** How many were exchanged today. */
  today: number;
  on: boolean;
}

export const OC_DIR: Status<PlanEntry['dir']>[] = [
  ['out',  '→ в 1С',        'info'],
  ['in',   '← из 1С',       'acc'],
  ['both', '⇄ обе стороны', 'ok'],
];

export const OC_PLAN: PlanEntry[] = daily(() => table<PlanEntry>()(
  ['n',                                             'dir',  'master',       'key',                      'today'], [
  ['Контрагенты и реквизиты',                       'both', 'Tarvik Mirel', 'ИНН и КПП',                96],
  ['Договоры и соглашения',                         'both', 'Tarvik Mirel', 'Номер и дата',             14],
  ['Номенклатура и единицы',                        'out',  'Tarvik Mirel', 'Артикул, затем штрихкод',  22],
  ['Склады',                                        'both', 'Tarvik Mirel', 'Код склада',               0],
  ['Банковские счета',                              'in',   '1С',           'Расчётный счёт и БИК',     0],
  ['Статьи движения денег',                         'in',   '1С',           'Код статьи',               0],
  ['Реализации и УПД',                              'out',  'Tarvik Mirel', 'Номер документа',          41],
  ['Поступления и ДТ',                              'out',  'Tarvik Mirel', 'Номер документа',          18],
  ['Возвраты клиентов и поставщикам, УКД',          'out',  'Tarvik Mirel', 'Номер документа',          4],
  ['Перемещения и ЭТрН',                            'out',  'Tarvik Mirel', 'Номер документа',          6],
  ['Списания, оприходования, инвентаризации',       'out',  'Tarvik Mirel', 'Номер документа',          3],
  ['Отчёты о розничных продажах (кассовые смены)',  'out',  'Tarvik Mirel', 'Смена и касса',            12],
  ['Платёжные поручения и выписки',                 'both', 'Банк',         'Номер и дата платежа',     58],
  ['Кассовые ордера и авансовые отчёты',            'out',  'Tarvik Mirel', 'Номер документа',          9],
  ['Ручные проводки бухгалтера',                    'in',   '1С',           'Номер операции',           5],
  ['Основные средства и амортизация',               'in',   '1С',           'Инвентарный номер',        2],
  ['Зарплата сводно (из 1С:ЗУП)',                   'in',   '1С',           'Ведомость',                1],
  ['Закрытие месяца и дата запрета',                'in',   '1С',           'Период',                   1],
]).map((entry, i) => ({ id: `op${i}`, ...entry, on: true })));

/** An object here, and what it is in the accounting system. */
export interface Mapping {
  id: string;
  /** The section that it stands in. */
  g: string;
  a: string;
  /** A dash: nothing there is known to be it. */
  b: string;
  st: 'auto' | 'manual' | 'conflict' | 'none';
  /** The record that it is, where people can rename that. */
  rec?: readonly [type: 'company' | 'supplier' | 'sku', id: string];
}

export const OC_MAP_ST: Status<Mapping['st']>[] = [
  ['auto',     'Автоматически', 'ok'],
  ['manual',   'Вручную',       'info'],
  ['conflict', 'Конфликт',      'err'],
  ['none',     'Не найдено',    'warn'],
];

/** Two clients as they are before anybody changes them. */
const [client, twice] = ['co201', 'co205'].map((id) => ({ ...CO.find((company) => company.id === id)! }));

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

/** The client whom the accounting system knows twice. */
export const TWICE = {
  get company() { return CO.find(({ id }) => id === twice.id) ?? twice; },
  get legal()   { return `ООО «${this.company.n}»`; },
};

/** Why a document can't be exchanged. It lasts until its mapping says what is meant. */
export interface ExchangeError {
  id: string;
  t: string;
  d: string;
  /** The id of that mapping. */
  map: string;
  /** What settles it: a choice of the company there, an account for the costs, or a new item there. */
  fix: 'map' | 'acc' | 'create';
}

export const OC_ERR: ExchangeError[] = [
  {
    id: 'oe1', map: 'm1', fix: 'map',
    get t() { return `Контрагент «${TWICE.company.n}»: в 1С два контрагента с ИНН ${TWICE.company.bin}`; },
    d: 'Счёт СЧ-2026-0914 не выгружен, пока не выбран нужный контрагент',
  },
  {
    id: 'oe2', map: 'm14', fix: 'acc',
    t: 'Списание СП-204: для склада Москва не задан счёт затрат',
    d: 'Порча товара списывается через счёт 94 «Недостачи и потери от порчи ценностей» на 44.01 «Издержки обращения» или 91.02 «Прочие расходы»',
  },
  {
    id: 'oe3', map: 'm5', fix: 'create',
    t: 'Номенклатура «Подарочный набор „Кофейное утро“» отсутствует в 1С',
    d: 'Сборка СБ-19 будет выгружена после создания номенклатуры',
  },
];

/** What went over in one exchange. */
export interface ExchangePackage {
  id: string;
  at: number;
  /** How many objects were sent, and how many received. */
  out: number;
  in: number;
  /** Something couldn't be exchanged. */
  err: boolean;
  /** In seconds. */
  dur: number;
}

/** The newest first. */
export const OC_LOG: ExchangePackage[] = daily(() => everyDay(Array.from({ length: 14 }, (_, i) => ({
  id: `П-${18452 - i}`,
  at: minutesAgo(2 + 15 * i),
  out: 20 + ((37 * i) % 41),
  in: (7 * i) % 6,
  err: i === 3 || i === 8,
  dur: 1.2 + ((13 * i) % 9) / 10,
}))));

const [{ id, cp, lines: [line] }] = SALES.filter((sale) => sale.id === 'РТ-3303');

/** The sale that the files of all packages tell of, as it went over. */
export const OC_SALE = { id, cp, inn: CO.find(({ n }) => n === cp)!.bin, sku: line.sku, q: line.q };
