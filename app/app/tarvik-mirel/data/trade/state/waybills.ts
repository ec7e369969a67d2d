import { daily, table } from '#kit';
import { person } from '../../people.ts';
import { deal } from '../../sales/deals.ts';
import type { Transfer } from '../transfers.ts';

/** The electronic waybill of a transport (ЭТрН). */
export interface Waybill {
  id: string;
  route: string;
  /** The carrier. */
  car: string;
  /** The driver's name, where it is known. */
  drv?: string;
  /** How many of its titles are signed: they are in their order. */
  signed: number;
  st: string;
  /** The transfer between warehouses that it is for. */
  move?: Transfer;
}

/** The parts of a waybill, and who signs them. */
export const TITLES = [
  'Т1 грузоотправитель',
  'Т2 перевозчик принял груз',
  'Т3 грузополучатель',
  'Т4 перевозчик сдал груз',
];

export const CLOSED = 'Перевозка завершена, документ закрыт';

/** Those of transports to clients and shops. Transfers between warehouses have theirs, too. */
export const WAYBILLS: Waybill[] = daily(() => table<Waybill>()(
  ['id',        'car',                                 'drv',           'signed', 'route', 'st'], [
  ['ЭТрН-0412', 'Tarvik Logistics',                    'Рустам Гайсин',  3,
    `Склад Подольск → ${deal('D-1050').co}, Москва`,  'Груз доставлен, ждём титул перевозчика'],
  ['ЭТрН-0411', 'Транспортная компания «Верстовой»',   'Артём Долгушин', 2,
    'Склад Подольск → магазин на Тверской',           'В пути'],
]));

/** Who drives the trips by which goods go from one warehouse to another. */
export const TRIP_DRIVERS: Record<string, string | undefined> = {
  'Рейс РС-0882': 'Рустам Гайсин',
  'Рейс РС-0879': 'Пётр Залужный',
  'Рейс РС-0870': person('u38').name,
};
