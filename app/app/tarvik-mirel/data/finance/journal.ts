/*
 * Sets up the journal of double-entry postings, newest first. Payroll tax and contributions are
 * calculated once when the module loads; the rows, with their relative dates and month names, are
 * built in the daily callback and pick up those figures. Several rows book events that other
 * finance data also holds, so sums and dates have to agree across them.
 */
import { daily, dateStr, monthName, type Status, table } from '#kit';
import { HSTAFF } from '../businesses.ts';
import { PARTY } from '../parties.ts';
import { person } from '../people.ts';
import { deal } from '../sales/deals.ts';
import { TAX } from '../taxes/index.ts';

/** A posting: the sum goes to the debit of one account and the credit of another. */
export interface JournalEntry {
  id: string;
  date: string;
  /**
   * Account codes are strings because '02' would lose its leading zero as a number and '90.10'
   * would become 90.1.
   */
  dt: string;
  kt: string;
  /**
   * Positive in these rows even when money leaves, unlike in the bank statement: the direction
   * lies in which account is debited and which credited.
   */
  sum: number;
  desc: string;
  src: 'Ручная' | 'Банк' | 'Касса' | 'Склад' | 'Зарплата' | '1С';
  biz: string;
  st: 'draft' | 'posted' | 'storno';
  /** The invoice that it pays, as long as it is posted. */
  inv?: string;
  /** The line of the bank statement that it books. */
  line?: string;
  /** The entry that reverses it. */
  back?: string;
}

export const JE_ST: Status<JournalEntry['st']>[] = [
  ['draft',  'Черновик',     'mute'],
  ['posted', 'Проведена',    'ok'],
  ['storno', 'Сторнирована', 'err'],
];

/**
 * Month 8 is September, since Date counts months from 0. The gross of 96,200,000 stands again in
 * БП-5113; change both together, or the tax and contributions no longer fit the accrued pay.
 */
const PAYROLL = TAX.ruFot(96_200_000, HSTAFF(), { date: new Date(2026, 8, 30) });
/** This tax is paid in whole roubles. */
const NDFL = Math.round(PAYROLL.ndfl);

/**
 * БП-5112 debits 70, so the income tax reduces what staff are owed, while БП-5111 debits 26 and
 * adds the contributions to costs. БП-5115 is the same 150,000 as cash order РКО-208, two days
 * back in both.
 */
export const JOURNAL: JournalEntry[] = daily(() => table<JournalEntry>()(
  ['id',      'date',      'dt',    'kt',    'sum',        'src',      'biz',       'st',     'desc'], [
  ['БП-5121', dateStr(0),  '51',    '62',    12_200_000,   'Банк',     'cafe',      'draft',  `Поступление от ${deal('D-1052').co} по СЧ-2026-0898`],
  ['БП-5120', dateStr(0),  '26',    '60',    2_180_000,    '1С',       'all',       'posted', 'Аренда офиса и коммунальные услуги'],
  ['БП-5119', dateStr(0),  '41',    '60',    28_600_000,   'Склад',    'retail',    'posted', `Поступление товаров, ${PARTY.gadgets}`],
  ['БП-5118', dateStr(-1), '60',    '51',    3_400_000,    'Банк',     'cafe',      'posted', `Оплата поставщику, ${PARTY.coffee}`],
  ['БП-5117', dateStr(-1), '62',    '90.01', 9_800_000,    '1С',       'cafe',      'posted', `Реализация: кейтеринг, ${deal('D-1045').co}`],
  ['БП-5116', dateStr(-1), '90.02', '41',    6_100_000,    'Склад',    'retail',    'posted', 'Себестоимость проданных товаров'],
  ['БП-5115', dateStr(-2), '71',    '50',    150_000,      'Касса',    'logistics', 'posted', `Выдано под отчёт, ${person('u12').name}`],
  ['БП-5114', dateStr(-2), '26',    '02',    1_420_000,    'Ручная',   'all',       'posted', `Амортизация основных средств за ${monthName(-1)}`],
  ['БП-5113', dateStr(-3), '26',    '70',    96_200_000,   'Зарплата', 'all',       'posted', `Начислена зарплата за ${monthName(-1)}`],
  ['БП-5112', dateStr(-3), '70',    '68.01', NDFL,         'Зарплата', 'all',       'posted', `Удержан НДФЛ с зарплаты за ${monthName(-1)}`],
  ['БП-5111', dateStr(-3), '26',    '69.09', PAYROLL.ins,  'Зарплата', 'all',       'posted', `Страховые взносы с зарплаты за ${monthName(-1)}`],
  ['БП-5110', dateStr(-4), '51',    '62.02', 12_000_000,   'Банк',     'tech',      'posted', `Аванс по договору, ${deal('D-1046').co}`],
]));
