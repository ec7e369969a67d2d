/*
 * Turns a sale, a goods receipt or another record with lines into an HTML file to print. `paperOf`
 * picks the title and the facts by the type of the record, and `trPrintDoc` joins them with the
 * lines and saves the result. Only a sale brings a VAT rate and whether prices include it; for the
 * rest both stay undefined.
 */
import { type GoodsReceipt, type LineItem, ruOrg, type Sale, type VatRate } from '#data';
import { fmtD } from '#kit';
import { ruNoVatWhy } from '#record-types/printing/no-vat.ts';
import { xDocHTML } from '#record-types/printing/paper.ts';
import { ENT, ruOwnReq, saveFile } from '#records';

interface Paper {
  title: string;
  facts: [string, string][];
  vat?: VatRate;
  incl?: boolean;
}

/** The transfer document (УПД), which is an invoice for VAT as well. */
const ofSale = ({ id, date, vat, incl, cp, agree, ord, wh, esf }: Sale): Paper => ({
  title: `Универсальный передаточный документ (УПД) № ${id} от ${fmtD(date)}`,
  facts: [
    ['Статус', vat === '0' ? '2 — передаточный документ (без НДС)' : '1 — счёт-фактура и передаточный документ'],
    ['Продавец', ruOwnReq()],
    ['Покупатель', cp],
    ['Основание', agree ? `Соглашение ${agree}` : ord && `Заказ ${ord}`],
    ['Склад', wh],
    ['В ЭДО', esf ? `УПД № ${esf}` : 'будет отправлен при отгрузке'],
  ],
  vat,
  incl,
});

const ofReceipt = ({ id, date, sup, po, wh, gtd }: GoodsReceipt): Paper => ({
  title: `Приходная накладная № ${id} от ${fmtD(date)}`,
  facts: [
    ['Организация', ruOwnReq()],
    ['Поставщик', sup],
    ['Заказ', po || '—'],
    ['Склад', wh],
    ['ДТ или заявление о ввозе', gtd || '—'],
  ],
});

/**
 * A type that `ENT` doesn't know still gets a title, with the general word "Документ".
 */
const ofOther = (type: string, id: string): Paper => ({
  title: `${ENT[type]?.one ?? 'Документ'} № ${id}`,
  facts: [['Организация', ruOwnReq()]],
});

function paperOf(type: string, r: object & { id: string }): Paper {
  if (type === 'sale') return ofSale(r as Sale);
  return type === 'rcpt' ? ofReceipt(r as GoodsReceipt) : ofOther(type, r.id);
}

/** Saves a document of trade or of the warehouse as it goes with the goods. */
export function trPrintDoc(type: string, r: { id: string; lines: LineItem[] }): void {
  const { title, facts, vat, incl } = paperOf(type, r);
  // The date is cut off, and each run of other characters becomes one underscore: "Приходная
  // накладная № 12 от …" gives "Приходная_накладная_№_12". Ё and ё are listed apart, as they lie
  // outside the ranges А-Я and а-я.
  const name = title.split(' от ')[0].replace(/[^\dA-Za-zА-Яа-яЁё№-]+/g, '_');
  saveFile(`${name}.html`, xDocHTML(title, facts, r.lines, vat, { incl, noVat: ruNoVatWhy(ruOrg()) }));
}
