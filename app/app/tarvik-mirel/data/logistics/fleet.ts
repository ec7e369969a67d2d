/*
 * Sample data for a vehicle fleet: the vehicles with their state, and the money spent on them. An
 * expense points to its vehicle through `veh`, which holds an id from `VEHICLES`. Both tables are
 * built inside `daily` callbacks, because their insurance and expense dates are offsets from the
 * current day.
 */
import { daily, dateStr, type Status, table } from '#kit';
import { person } from '../people.ts';

export interface Vehicle {
  id: string;
  plate: string;
  model: string;
  type: 'Фура' | 'Фургон' | 'Газель' | 'Легковой';
  /**
   * The driver's name as text, not an id: some drivers are looked up with `person`, others are
   * just written out.
   */
  driver: string;
  st: 'route' | 'free' | 'repair' | 'idle';
  km: number;
  /** Litres for 100 km: burnt, and allowed. */
  fuel: number;
  /**
   * Compared with `fuel`, it shows overuse: ТС-01 burns 31.4 against 29, which is 2.4 litres or
   * about 8% too much.
   */
  norm: number;
  /** Insured until. */
  ins: string;
  /** Kilometres until the next service. */
  to: number;
  /** Where it is now. */
  city: string;
}

export const VH_ST: Status<Vehicle['st']>[] = [
  ['route',  'В рейсе',    'acc'],
  ['free',   'Свободен',   'ok'],
  ['repair', 'На ремонте', 'warn'],
  ['idle',   'Простой',    'mute'],
];

/**
 * `person` is called inside the callback, so the names are read when the table is built, not when
 * the module loads.
 */
export const VEHICLES: Vehicle[] = daily(() => table<Vehicle>()(
  ['id',    'plate',      'model',       'type',     'driver',           'st',     'km',    'fuel', 'norm', 'ins',        'to', 'city'], [
  ['ТС-01', 'А777ВС 77',  'КамАЗ 54901', 'Фура',     person('u38').name, 'route',  412_800, 31.4,   29,     dateStr(48),  2300, 'Трасса М-11, Валдай'],
  ['ТС-02', 'К305МР 178', 'Sitrak C7H',  'Фура',     'Пётр Залужный',    'route',  268_100, 28.2,   28,     dateStr(122), 8700, 'Казань'],
  ['ТС-03', 'Е512АВ 799', 'ГАЗель Next', 'Газель',   'Рустам Гайсин',    'free',   96_400,  13.8,   13,     dateStr(9),   600,  'Москва, склад'],
  ['ТС-04', 'О148ТУ 777', 'Соболь NN',   'Фургон',   'Иван Косолапкин',  'repair', 154_900, 12.1,   11.5,   dateStr(201), 0,    'Москва, автосервис'],
  ['ТС-05', 'Т926НК 198', 'Lada Largus', 'Фургон',   'Эльдар Мамедов',   'route',  58_200,  10.4,   10,     dateStr(77),  5200, 'Санкт-Петербург'],
  ['ТС-06', 'Х083ЕМ 797', 'Lada Granta', 'Легковой', person('u28').name, 'route',  41_500,  6.9,    6.5,    dateStr(160), 3900, 'Москва, Хамовники'],
]));

/** What money is spent on for a vehicle. */
export const VEXP_KINDS = ['Топливо', 'ТО', 'Ремонт', 'Штраф', 'Шины', 'Мойка'] as const;

export interface VehicleExpense {
  id: string;
  /** The vehicle's id. */
  veh: string;
  /**
   * Tells what the money went on; the prefix of the id doesn't, as ТО-311 is a repair.
   */
  kind: (typeof VEXP_KINDS)[number];
  date: string;
  sum: number;
  note: string;
  /**
   * Still to be paid, or paid.
   */
  st: 'new' | 'ok';
}

export const VEXP_ST: Status<VehicleExpense['st']>[] = [
  ['new', 'К оплате', 'warn'],
  ['ok',  'Оплачен',  'ok'],
];

/**
 * The latest come first. Each `veh` has to match an id in `VEHICLES`; its type is a plain string,
 * so the compiler won't notice a wrong one.
 */
export const VEXP: VehicleExpense[] = daily(() => table<VehicleExpense>()(
  ['id',       'veh',   'kind',    'date',      'sum',   'st',  'note'], [
  ['ГСМ-8811', 'ТС-01', 'Топливо', dateStr(0),  186_400, 'ok',  'Дизель по топливной карте, рейс Москва — Санкт-Петербург'],
  ['ГСМ-8810', 'ТС-05', 'Топливо', dateStr(0),  23_800,  'ok',  'АИ-95 по топливной карте'],
  ['ТО-311',   'ТС-04', 'Ремонт',  dateStr(-1), 412_000, 'ok',  'Замена коробки передач'],
  ['ГСМ-8809', 'ТС-02', 'Топливо', dateStr(-1), 154_200, 'ok',  'Дизель по топливной карте, рейс Москва — Казань'],
  ['ШТ-077',   'ТС-03', 'Штраф',   dateStr(-2), 25_000,  'new', 'Стоянка под запрещающим знаком, разгрузка у магазина'],
  ['ТО-310',   'ТС-06', 'ТО',      dateStr(-5), 38_500,  'ok',  'Плановое ТО, 40 000 км'],
  ['ШН-012',   'ТС-01', 'Шины',    dateStr(-9), 640_000, 'ok',  'Комплект зимних шин, десять колёс'],
]));
