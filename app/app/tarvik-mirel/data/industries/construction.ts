import { daily, dateStr, MONTHS_N, monthDay, type Status, table, today0 } from '#kit';
import { type LineItem, xLinesNet } from '../items.ts';

/** The stages of construction in their order. */
export const BSTAGES = ['Проект', 'Котлован', 'Каркас', 'Кровля', 'Инженерия', 'Отделка', 'Сдача'];

/** What is being built. */
export interface BuildObject {
  id: string;
  n: string;
  /** One of `BSTAGES`. */
  stage: string;
  /** The estimate, and how much of it is spent. */
  budget: number;
  spent: number;
  /** How much is ready, in percent. */
  pr: number;
  /** The foreman. */
  who: string;
  due: string;
}

export const COBJS: BuildObject[] = daily(() => table<BuildObject>()(
  ['id',    'n',                                'stage',    'budget',      'spent',       'pr', 'who',              'due'], [
  ['ОБ-51', 'ЖК «Северный парк», блок 2',       'Каркас',   4_200_000_000, 2_600_000_000, 58,   'Глеб Ворошнин',    dateStr(140)],
  ['ОБ-52', 'Склад Tarvik Logistics, Подольск', 'Котлован', 1_100_000_000, 210_000_000,   14,   'Римма Солодухина', dateStr(260)],
  ['ОБ-53', 'Tarvik Café №5, Хамовники',        'Отделка',  86_000_000,    71_000_000,    84,   'Тимур Шуклин',     dateStr(21)],
]));

/** When an object is to be built, and who does it. */
export interface BuildPlan {
  /** The first month, counted from this one. */
  from: number;
  /** How many months each of `BSTAGES` takes; 0 where there is no such stage. */
  months: readonly number[];
  contractor: string;
}

export const BPLAN: Record<string, BuildPlan | undefined> = {
  'ОБ-51': { from: -13, months: [3, 3, 8, 2, 4, 4, 1], contractor: 'ООО «Бетолад»' },
  'ОБ-52': { from: -2,  months: [2, 2, 4, 1, 2, 1, 1], contractor: 'ООО «Плотный грунт»' },
  'ОБ-53': { from: -4,  months: [1, 0, 1, 0, 1, 2, 1], contractor: 'ИП Щеголихин Савва Тарасович (отделка)' },
};

/** A kind of work in an estimate: its name with the unit, how much of it, and the price of a unit in roubles. */
const work = (n: string, unit: string, q: number, p: number): LineItem => ({ n: `${n}, ${unit}`, q, p });

/** The estimates by object. */
export const SMETA: Record<string, readonly LineItem[] | undefined> = {
  'ОБ-51': [
    work('Бетонирование монолитного каркаса', 'м³', 4200, 52_000),
    work('Армирование конструкций',           'т',  520,  610_000),
    work('Кладка наружных стен',              'м³', 1800, 38_000),
    work('Монтаж опалубки',                   'м²', 9600, 4200),
  ],
  'ОБ-52': [
    work('Разработка котлована',              'м³', 18_000, 2900),
    work('Устройство фундаментной плиты',     'м³', 2400,   61_000),
    work('Монтаж металлокаркаса',             'т',  380,    690_000),
  ],
  'ОБ-53': [
    work('Чистовая отделка стен',                 'м²',     420, 14_000),
    work('Укладка напольного покрытия',           'м²',     160, 18_000),
    work('Монтаж вентиляции и кондиционирования', 'компл.', 1,   6_800_000),
  ],
};

/** An act of the work that was done on an object in a month (form КС-2). */
export interface WorkAct {
  id: string;
  /** The id of the object. */
  obj: string;
  /** "Декабрь 2026" */
  per: string;
  /** Who has done the work. */
  by: string;
  /** A line for each one of the estimate. */
  lines: LineItem[];
  sum: number;
  st: 'check' | 'signed' | 'rej' | 'draft';
  /** When it was signed; 0 for demo acts. */
  at?: number;
  /** What has to be mended. */
  why?: string;
}

export const KS2_ST: Status<WorkAct['st']>[] = [
  ['check',  'На проверке',  'warn'],
  ['signed', 'Подписан',     'ok'],
  ['rej',    'На доработке', 'err'],
  ['draft',  'Черновик',     'mute'],
];

/** The month that many months from now, as acts name it. */
export function actMonth(months: number): string {
  const month = monthDay(today0(), months);
  return `${MONTHS_N[month.getMonth()]} ${month.getFullYear()}`;
}

/** What an act says of so much work, in percent of the estimate. */
export function workDone(obj: string, pct: number): Pick<WorkAct, 'lines' | 'sum'> {
  const lines = (SMETA[obj] ?? []).map((line) => ({ ...line, q: Math.max(1, Math.round((line.q * pct) / 100)) }));
  return { lines, sum: xLinesNet(lines) };
}

/** The acts, the oldest first. */
export const KS2: WorkAct[] = daily(() => table<WorkAct & { pct: number }>()(
  ['id',      'obj',   'per',        'pct', 'st',     'at'], [
  ['КС2-014', 'ОБ-51', actMonth(-2), 6,     'signed', 0],
  ['КС2-015', 'ОБ-51', actMonth(-1), 5,     'check',  undefined],
  ['КС2-016', 'ОБ-52', actMonth(-1), 4,     'check',  undefined],
  ['КС2-017', 'ОБ-53', actMonth(-1), 35,    'signed', 0],
]).map(({ pct, ...act }) => ({ ...act, ...workDone(act.obj, pct), by: BPLAN[act.obj]!.contractor })));
