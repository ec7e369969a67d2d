import { daily, daysOfUse, everyDay, fmx, type Status, sum, table } from '#kit';
import { OS_WORKERS } from '../departments/outstaffing.ts';
import { PEOPLE, person } from '../people.ts';
import { PLACE } from '../places.ts';
import { SKUS } from '../sales/stock.ts';
import { r2 } from '../taxes/rounding.ts';

/** Kinds of warehouse work: label and icon. */
export const WT_KIND = {
  recv: ['Приёмка', 'download'],
  pick: ['Сборка заказа', 'box'],
  move: ['Перемещение', 'repeat'],
  count: ['Инвентаризация', 'scan'],
  wo: ['Списание', 'trash'],
} as const;

export interface TaskLine {
  sku: string;
  n: string;
  /** The storage cell, "A-02-1": zone, rack, tier. */
  cell: string;
  /** The planned quantity; when counting, that of the books. */
  q: number;
  /** The quantity found or done; null while a cell has not been counted. */
  f: number | null;
  /** There is no more of it than was found, says who has looked. */
  short?: boolean;
  /** By how much that has changed the stock, where something kept it from changing by all of it. */
  put?: number;
  /** When counting, how much of the item the books had in all its cells when `q` was noted. */
  stock?: number;
  /** By how much other counts had put the books right by then. */
  known?: number;
}

/** A job for the people of a warehouse. */
export interface WarehouseTask {
  id: string;
  kind: keyof typeof WT_KIND;
  wh: string;
  /** The order, the purchase order or the reason. */
  ref: string;
  who: string;
  st: 'new' | 'work' | 'check' | 'done';
  /** From 1, high, to 3, low. */
  pri: '1' | '2' | '3';
  due: string;
  lines: TaskLine[];
  /** How much of it is done. */
  prog: string;
  /** The day on which somebody has completed it. */
  ended?: string;
  /** The receipt that has taken in its goods. */
  rcpt?: string;
}

export const WT_ST: Status<WarehouseTask['st']>[] = [
  ['new',   'Новое',       'info'],
  ['work',  'В работе',    'acc'],
  ['check', 'На проверке', 'warn'],
  ['done',  'Выполнено',   'ok'],
];

/** How much of a task is done, and how much there is: lines that have to be counted, or goods that have to be handled. */
export const wtDone = ({ kind, lines }: Pick<WarehouseTask, 'kind' | 'lines'>): [done: number, all: number] =>
  kind === 'count'
    ? [lines.filter(({ f }) => f !== null).length, lines.length]
    : [sum(lines.map(({ f }) => f ?? 0)), sum(lines.map(({ q }) => q))];

/** The same in words. */
export const wtProg = (task: Pick<WarehouseTask, 'kind' | 'lines'>): string =>
  wtDone(task)
    .map((n) => fmx(n, 2))
    .join(' из ');

/** How much of a line is missing where it should be. */
export const missing = ({ q, f, short }: TaskLine): number => (short ? Math.max(0, r2(q - (f ?? 0))) : 0);

/** How much of all its goods a task hasn't found. */
export const missingIn = ({ lines }: Pick<WarehouseTask, 'lines'>): number => r2(sum(lines.map(missing)));

/** By how much the count of a line is off. A cell may hold only a part of an item's stock, so the difference counts. */
const offBy = ({ q, f }: TaskLine): number => r2((f ?? q) - q);

/** By how much a line that is done changes the stock. What is only picked or moved stays there. */
export function moved({ kind }: Pick<WarehouseTask, 'kind'>, line: TaskLine): number {
  if (line.put !== undefined) return line.put;
  if (kind === 'count') return offBy(line);
  return kind === 'recv' ? line.f! : kind === 'wo' ? -line.f! : 0;
}

/** The cells are those in which the goods have their place. */
const line = (sku: string, cell: string, q: number, f: number | null = 0): TaskLine => ({
  sku,
  n: SKUS.find((item) => item.sku === sku)!.n,
  cell,
  q,
  f,
  // What is counted here is all that there is of it.
  stock: f === null ? q : undefined,
});

/** The second picker from the staffing business. */
const PICKER = OS_WORKERS[5].n;

/** The storekeeper, the two pickers and the head of the warehouse. */
const STAFF = ['u30', 'u31', OS_WORKERS[5].id, 'u20'];

/** The names of those who do the work of the warehouses, the storekeeper first. */
export const WH_STAFF = (): string[] =>
  STAFF.flatMap((id) => PEOPLE.find((p) => p.id === id)?.name ?? OS_WORKERS.find((worker) => worker.id === id)?.n ?? []);

/** What the storekeeper has to do anew every morning. The first day has enough in the other tasks. */
const ofMorning = () => everyDay(table<Omit<WarehouseTask, 'prog'>>()(
  ['id',      'kind',  'wh',     'ref',                        'who',              'st',  'pri', 'due',            'lines'], [
  ['СЗ-4106', 'pick',  'Москва', PLACE.cafe,                   person('u30').name, 'new', '1',   'сегодня, 12:00',
    [line('CF-5001', 'A-07-3', 12), line('HM-2290', 'C-08-4', 2)]],
  ['СЗ-4107', 'recv',  'Москва', 'Возвраты из пунктов выдачи', person('u30').name, 'new', '2',   'сегодня, 15:00',
    [line('EL-1042', 'B-06-2', 3), line('EL-1188', 'B-03-3', 2)]],
  ['СЗ-4108', 'count', 'Москва', 'Ячейки C-02…C-08',           person('u30').name, 'new', '2',   'сегодня, 17:00',
    [line('HM-2245', 'C-02-2', 7, null), line('HM-2290', 'C-08-4', 140, null)]],
]));

export const WTASKS: WarehouseTask[] = daily(() => [...(daysOfUse() ? ofMorning() : []), ...table<Omit<WarehouseTask, 'prog'>>()(
  ['id',      'kind',  'wh',              'ref',                    'who',              'st',    'pri', 'due',            'lines'], [
  ['СЗ-4101', 'recv',  'Москва',          'ЗП-2206',                person('u30').name, 'work',  '2',   'сегодня, 15:00',
    [line('CF-5001', 'A-07-3', 120, 80), line('CF-5002', 'A-08-4', 40)]],
  ['СЗ-4102', 'pick',  'Москва',          'ЗК-48207',               person('u30').name, 'new',   '1',   'сегодня, 14:00',
    [line('EL-1042', 'B-06-2', 2), line('EL-1420', 'B-02-2', 3), line('HM-2245', 'C-02-2', 1)]],
  ['СЗ-4103', 'pick',  'Москва',          'ЗК-48206',               person('u31').name, 'work',  '2',   'сегодня, 16:00',
    [line('HM-2290', 'C-08-4', 1, 1), line('EL-1188', 'B-03-3', 1)]],
  ['СЗ-4104', 'move',  'Москва',          'Пополнение зоны отбора', PICKER,             'new',   '3',   'сегодня, 18:00',
    [line('EL-1301', 'D-01-1 → B-08-4', 60)]],
  ['СЗ-4105', 'count', 'Москва',          'Ячейки B-01…B-12',       person('u30').name, 'new',   '2',   'завтра, 12:00',
    [line('EL-1042', 'B-06-2', 42, null), line('EL-1188', 'B-03-3', 18, null), line('EL-1420', 'B-02-2', 1240, null)]],
  ['СЗ-4100', 'wo',    'Санкт-Петербург', 'Акт брака №12',          person('u20').name, 'check', '3',   'сегодня, 17:00',
    [line('CF-5002', 'A-08-4', 2, 2)]],
  ['СЗ-4099', 'pick',  'Санкт-Петербург', 'ЗК-48204',               PICKER,             'done',  '2',   'вчера, 18:00',
    [line('HM-2201', 'C-02-2', 1, 1)]],
])].map((task) => ({ ...task, prog: wtProg(task) })));
