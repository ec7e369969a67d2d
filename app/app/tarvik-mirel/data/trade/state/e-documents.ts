import { daily, dateStr, type Status, table } from '#kit';
import { PARTY } from '../../parties.ts';
import { deal } from '../../sales/deals.ts';
import { PO } from '../../supply/purchase-orders.ts';
import { SALES } from '../sales.ts';

/** A document exchanged with a counterparty through an operator, who makes it legally binding. */
export interface EDocument {
  id: string;
  dir: 'out' | 'in';
  kind: string;
  /** The counterparty's name. */
  cp: string;
  /** 0 when the document names none. */
  sum: number;
  date: string;
  /** The operator. */
  op: string;
  /** The id of the sale, purchase order or transfer that it belongs to. */
  ref: string;
  /** The counterparty's country. */
  jur: 'RU' | 'KZ';
  /** Why it was rejected. */
  why: string;
  st: 'need' | 'sent' | 'dlv' | 'signed' | 'rej' | 'clar' | 'annul';
}

export const EDOC_ST: Status<EDocument['st']>[] = [
  ['need',   'Ждёт подписи',        'warn'],
  ['sent',   'Отправлен',           'info'],
  ['dlv',    'Доставлен',           'acc'],
  ['signed', 'Подписан',            'ok'],
  ['rej',    'Отклонён',            'err'],
  ['clar',   'Запрошено уточнение', 'warn'],
  ['annul',  'Аннулирован',         'mute'],
];

/** Whether it still has to be signed here, be it once the counterparty has answered a question. */
export const isToSign = ({ st }: EDocument): boolean => st === 'need' || st === 'clar';

const UPD = 'УПД (счёт-фактура и передаточный документ)';
const UKD = 'УКД (корректировка)';

export const EDOC_KINDS = [
  UPD, UKD, 'Счёт-фактура', 'Акт выполненных работ', 'Акт сверки', 'Договор', 'Доп. соглашение', 'Счёт на оплату', 'ЭТрН',
];

export const EDO_OPERATORS = ['Контур.Диадок', 'СБИС', '1С-ЭДО', 'Такском'];

const sale = (id: string) => SALES.find((one) => one.id === id);

/** What a document comes to that names no sum of its own. */
const sumOf = (ref: string): number => (sale(ref) ?? PO.find(({ id }) => id === ref))?.sum ?? 0;

export const EDOCS: EDocument[] = daily(() => table<Omit<EDocument, 'jur' | 'why'>>()(
  ['id',      'dir', 'kind',                                'cp',                           'sum',      'date',      'op',            'st',     'ref'], [
  ['ЭД-9031', 'in',  'Акт выполненных работ',               'Волна-Связь',                  486_000,    dateStr(0),  'Такском',       'need',   ''],
  ['ЭД-9030', 'in',  'Доп. соглашение: отсрочка 45 дней',   PARTY.gadgets,                  0,          dateStr(0),  '1С-ЭДО',        'need',   ''],
  ['ЭД-9029', 'out', UPD,                                   sale('РТ-3303')!.cp,            0,          dateStr(-1), 'Контур.Диадок', 'dlv',    'РТ-3303'],
  ['ЭД-9028', 'in',  UPD,                                   PARTY.coffee,                   0,          dateStr(-1), 'СБИС',          'dlv',    'ЗП-2206'],
  ['ЭД-9027', 'out', 'Акт сверки за 9 месяцев',             deal('D-1057').co,              44_000_000, dateStr(-2), '1С-ЭДО',        'sent',   ''],
  ['ЭД-9026', 'out', UPD,                                   sale('РТ-3300')!.cp,            0,          dateStr(-5), 'Контур.Диадок', 'rej',    'РТ-3300'],
  ['ЭД-9025', 'out', 'ЭТрН',                                'Перемещение Казань → Москва',  0,          dateStr(-1), 'СБИС',          'sent',   'ПМ-511'],
  ['ЭД-9024', 'out', 'Доп. соглашение к договору ДГ-118',   sale('РТ-3303')!.cp,            0,          dateStr(-6), '1С-ЭДО',        'signed', ''],
  ['ЭД-9023', 'in',  UPD,                                   PARTY.coffee,                   1_280_000,  dateStr(-1), 'Контур.Диадок', 'need',   ''],
  ['ЭД-9022', 'out', UKD,                                   deal('D-1050').co,              96_000,     dateStr(-3), 'СБИС',          'signed', ''],
]).map((r) => ({ ...r, sum: r.sum || sumOf(r.ref), jur: 'RU' as const, why: r.st === 'rej' ? 'Неверный адрес доставки' : '' })));
