import { type Invoice, sellerOf } from '#data';
import { parseRu } from '#kit';
import { ruNoVatWhy } from './no-vat.ts';
import { xDocHTML } from './paper.ts';
import { invSeller } from './requisites.ts';

/** A date on a paper that is kept for years: "18.10.2026". */
const onPaper = (date: string): string => parseRu(date)?.toLocaleDateString('ru-RU') ?? date;

/** An invoice as the client gets it. */
export const invoicePaper = ({ id, cl, biz, date, due, lines, vat, incl, st, payAmt }: Invoice): string =>
  xDocHTML(
    `Счёт на оплату № ${id} от ${onPaper(date)}`,
    [...invSeller(biz), ['Покупатель', cl], ['Оплатить до', onPaper(due)]],
    lines,
    vat,
    { incl, paid: st === 'part' || st === 'draft' ? payAmt : undefined, noVat: ruNoVatWhy(sellerOf(biz)) },
  );
