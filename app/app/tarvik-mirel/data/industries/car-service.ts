import { daily, dateStr, type Status, table } from '#kit';

/** What a car service has to do on a car. */
export interface WorkOrder {
  id: string;
  car: string;
  plate: string;
  /** The client. */
  cl: string;
  works: string;
  /** The mechanic's name. */
  master: string;
  sum: number;
  st: 'new' | 'agree' | 'work' | 'done';
}

export const AWO_ST: Status<WorkOrder['st']>[] = [
  ['new',   'Принят',       'info'],
  ['agree', 'Согласование', 'warn'],
  ['work',  'В работе',     'acc'],
  ['done',  'Выдан',        'ok'],
];

export const MECHANICS = ['Фёдор Легостаев', 'Ренат Сабуров', 'Остап Деревянко'];

export const AWO: WorkOrder[] = table<WorkOrder>()(
  ['id',      'car',             'plate',      'cl',                 'works',                     'master',     'sum',   'st'], [
  ['ЗН-9301', 'Toyota Camry 70', 'А777ВС 77',  'Эльвира Подольцева', 'ТО-60 000, замена колодок', MECHANICS[0], 186_000, 'work'],
  ['ЗН-9302', 'Hyundai Tucson',  'К188МР 799', 'Назар Колядинский',  'Диагностика ходовой',       MECHANICS[0], 18_000,  'new'],
  ['ЗН-9303', 'Kia Rio',         'Е505АА 750', 'ООО «Клёст Такси»',  'Замена ремня ГРМ',          MECHANICS[1], 94_000,  'done'],
]);

/** Where cars are worked on. */
export const BAYS = ['Подъёмник 1', 'Подъёмник 2', 'Подъёмник 3', 'Развал-схождение'] as const;

/** When a car stands on a post. */
export interface BaySlot {
  /** The id of its order. */
  awo: string;
  bay: string;
  date: string;
  /** "10:00" */
  tm: string;
  /** Minutes. */
  dur: number;
  /** Somebody has put it there. */
  own?: true;
}

/** The plan of the posts. Each car has the latest of its places. */
export const AWO_SL: BaySlot[] = daily(() => table<BaySlot>()(
  ['awo',     'bay',   'date',     'tm',    'dur'], [
  ['ЗН-9301', BAYS[0], dateStr(0), '10:00', 180],
  ['ЗН-9303', BAYS[2], dateStr(0), '09:00', 120],
]));
