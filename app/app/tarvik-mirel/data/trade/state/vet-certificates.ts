import { daily, dateStr, type Status, table } from '#kit';
import { PARTY } from '../../parties.ts';
import { CO } from '../../sales/companies.ts';
import { deal } from '../../sales/deals.ts';

/** The veterinary certificate of a dairy delivery. */
export interface VetCertificate {
  id: string;
  /** Who has sent the goods: the name, and the record that tells it once people have changed it. */
  from: string;
  by: readonly [type: 'company' | 'supplier', id: string];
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

/** The client who delivers cheese as well. */
const { id, n } = CO.find((company) => company.n === deal('D-1055').co)!;

export const VSDS: VetCertificate[] = daily(() => table<VetCertificate>()(
  ['id',        'from',       'by',                  'prod',                'vol',   'date',      'st',   'rcpt'], [
  ['ВСД-77810', PARTY.coffee, ['supplier', 'sp303'], 'Молоко 3,2% 1 л',     '480 л', dateStr(0),  'wait', 'ПТ-2213'],
  ['ВСД-77632', PARTY.coffee, ['supplier', 'sp303'], 'Сливки 33% 1 л',      '60 л',  dateStr(-2), 'done', ''],
  ['ВСД-77514', n,            ['company', id],       'Сыр сливочный 1 кг',  '24 кг', dateStr(-4), 'ret',  ''],
]));
