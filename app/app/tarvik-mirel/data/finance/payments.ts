import { daily, dateStr, monthName, type Status, table } from '#kit';
import { PARTY } from '../parties.ts';

/** An order to a bank to pay somebody. */
export interface Payment {
  id: string;
  /** The account that pays. */
  from: string;
  /** Who is paid, with the legal form: "ООО «Название»". */
  to: string;
  /** The payee's taxpayer number (ИНН), registration-reason code (КПП), account and bank code (БИК). */
  bin: string;
  kpp?: string;
  iban: string;
  bik?: string;
  /** Roubles. */
  sum: number;
  /** The code of the kind of payment. */
  knp: string;
  /** What it is paid for. */
  purp: string;
  st: 'draft' | 'appr' | 'sent' | 'done' | 'rej';
  date: string;
}

export const PAY_ST: Status<Payment['st']>[] = [
  ['draft', 'Черновик',         'mute'],
  ['appr',  'На согласовании',  'warn'],
  ['sent',  'Отправлен в банк', 'info'],
  ['done',  'Исполнен',         'ok'],
  ['rej',   'Отклонён',         'err'],
];

/** The kinds of payment by their codes. */
export const KNP_O = [
  ['710', 'Оплата за товары'],
  ['859', 'Оплата услуг'],
  ['911', 'Налоги: единый налоговый платёж (ЕНП)'],
  ['119', 'Прочие переводы'],
] as const;

/** Where taxes go, in one payment for all of them. */
export const TREASURY = {
  to: 'Казначейство России (ФНС)',
  bin: '7727406020',
  kpp: '770801001',
  iban: '03100 643 0 0000 0018500',
  bik: '017003983',
  knp: '911',
};

export const PAYMENTS: Payment[] = daily(() => table<Payment>()(
  ['id',      'from', 'to',                    'bin',        'kpp',        'iban',                     'bik',        'sum',      'knp',        'st',   'date',      'purp'], [
  ['ПП-1043', 'bk1',  PARTY.landlord,          '7841160728', '784101001',  '40702 810 1 9032 0001154', '044030653',  7_200_000,  '859',        'appr', dateStr(0),
    `Аренда помещения за ${monthName(1)} и депозит по договору ДГ-119`],
  ['ПП-1042', 'bk2',  `ООО «${PARTY.coffee}»`, '7715482309', '771501001',  '40702 810 7 3800 0412077', '044525225',  3_400_000,  '710',        'done', dateStr(-1),
    'Оплата за кофе в зёрнах'],
  ['ПП-1041', 'bk1',  TREASURY.to,             TREASURY.bin, TREASURY.kpp, TREASURY.iban,              TREASURY.bik, 24_600_000, TREASURY.knp, 'done', dateStr(-3),
    'Единый налоговый платёж'],
]));

/** What is paid for a record: money that has left, or that somebody decides about. */
export const paymentFor = (id: string): Payment | undefined =>
  PAYMENTS.find(({ purp, st }) => st !== 'draft' && st !== 'rej' && purp.includes(id));
