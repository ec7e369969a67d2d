import { daily, dateStr, type Status, table } from '#kit';
import { PARTY } from '../parties.ts';
import { deal } from '../sales/deals.ts';

/** The veterinary certificate of a dairy delivery. */
export interface VetCertificate {
  id: string;
  /** Who has sent the goods. */
  from: string;
  prod: string;
  /** "480 л" */
  vol: string;
  date: string;
  st: 'wait' | 'done' | 'ret';
  /** The id of the receipt that the goods came with. */
  rcpt: string;
  /** How much goes back to the supplier, and why. */
  back?: string;
}

export const VSD_ST: Status<VetCertificate['st']>[] = [
  ['wait', 'Ожидает гашения',     'warn'],
  ['done', 'Погашен',             'ok'],
  ['ret',  'Оформлен возвратный', 'mute'],
];

export const VSDS: VetCertificate[] = daily(() => table<VetCertificate>()(
  ['id',        'from',            'prod',                'vol',   'date',      'st',   'rcpt'], [
  ['ВСД-77810', PARTY.coffee,      'Молоко 3,2% 1 л',     '480 л', dateStr(0),  'wait', 'ПТ-2213'],
  ['ВСД-77632', PARTY.coffee,      'Сливки 33% 1 л',      '60 л',  dateStr(-2), 'done', ''],
  ['ВСД-77514', deal('D-1055').co, 'Сыр сливочный 1 кг',  '24 кг', dateStr(-4), 'ret',  ''],
]));
