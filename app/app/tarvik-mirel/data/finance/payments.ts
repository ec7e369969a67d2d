import type { Status } from '#kit';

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
  ['draft', 'Черновик',        'mute'],
  ['appr',  'На согласовании', 'warn'],
  ['sent',  'Отправлен в банк', 'info'],
  ['done',  'Исполнен',        'ok'],
  ['rej',   'Отклонён',        'err'],
];

export const PAYMENTS: Payment[] = [];
