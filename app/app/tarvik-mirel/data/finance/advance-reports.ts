import { type Status, table } from '#kit';
import { person } from '../people.ts';

/** How an employee has spent the money given on account. */
export interface AdvanceReport {
  id: string;
  who: string;
  purp: string;
  issued: number;
  spent: number;
  /** What was spent beyond the money given; negative when some of it is left. */
  diff: number;
  /** Receipts and other papers. */
  docs: number;
  st: 'draft' | 'check' | 'ok' | 'rej';
  /** What has to be mended. */
  why?: string;
  /** The posting of its expenses, once they were approved. */
  entry?: string;
}

export const AR_ST: Status<AdvanceReport['st']>[] = [
  ['draft', 'Черновик',     'mute'],
  ['check', 'На проверке',  'warn'],
  ['ok',    'Утверждён',    'ok'],
  ['rej',   'На доработке', 'err'],
];

export const ADVREPS: AdvanceReport[] = table<AdvanceReport>()(
  ['id',     'who',              'purp',                                            'issued', 'spent', 'docs', 'st',    'why'], [
  ['АО-077', person('u12').name, 'Командировка в Казань: билеты, гостиница, такси', 150_000,  162_400, 7,      'check', undefined],
  ['АО-076', person('u26').name, 'Хозтовары и вода для офиса',                      42_000,   39_850,  5,      'ok',    undefined],
  ['АО-075', person('u10').name, 'Поездка к клиенту в Набережные Челны',            30_000,   28_600,  3,      'rej',   'Нет чека за гостиницу на 9 200 ₽'],
  ['АО-074', person('u27').name, 'Проверка кофеен в Санкт-Петербурге',              25_000,   18_300,  4,      'draft', undefined],
]).map((report) => ({ ...report, diff: report.spent - report.issued }));
