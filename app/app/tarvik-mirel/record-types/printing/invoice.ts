import { BANKS, type LineItem, type VatRate } from '#data';
import { parseRu } from '#kit';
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

/** A date on a paper that is kept for years: "18.10.2026". */
const onPaper = (date: string): string => parseRu(date)?.toLocaleDateString('ru-RU') ?? date;

/** An invoice as the client gets it. */
export const invoicePaper = ({ id, cl, date, due, lines, vat, incl }: Bill): string =>
  xDocHTML(`Счёт на оплату № ${id} от ${onPaper(date)}`, [...seller(), ['Покупатель', cl], ['Оплатить до', onPaper(due)]], lines, vat, {
    incl,
  });
