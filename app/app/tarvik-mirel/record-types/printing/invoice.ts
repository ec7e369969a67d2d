import { BANKS, type VatRate } from '#data';
import { fmtD } from '#kit';
import type { LineItem } from '#records';
import { xDocHTML } from './paper.ts';

/** The requisites of the holding's head company, which bills for every business. */
const seller = () =>
  [
    ['Поставщик', 'ООО «Тарвик Ритейл Рус»'],
    ['ИНН / КПП', '7704123450 / 770401001'],
    ['Адрес', '119034, г. Москва, Пречистенская наб., д. 17, офис 12'],
    ['Банк', 'ПАО Сбербанк'],
    ['БИК', '044525225'],
    ['Расчётный счёт', BANKS.find(({ n, cur }) => n.startsWith('Сбер') && cur === 'RUB')?.acc],
  ] as const;

interface Bill {
  id: string;
  /** Who pays. */
  cl: string;
  date: string;
  due: string;
  lines: LineItem[];
  vat?: VatRate;
  /** The prices include VAT. */
  incl?: boolean;
}

/** An invoice as the client gets it. */
export const invoicePaper = ({ id, cl, date, due, lines, vat, incl }: Bill): string =>
  xDocHTML(`Счёт на оплату № ${id} от ${fmtD(date)}`, [...seller(), ['Покупатель', cl], ['Оплатить до', fmtD(due)]], lines, vat, { incl });
