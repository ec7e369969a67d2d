/*
 * Builds the form that records a supplier's offer on a tender and saves it when confirmed. The
 * offer goes into the tender's `bids` under the supplier's name, and the status may move to 'eval'
 * with it.
 */
import { type Bid, SUPPLIERS, type Tender } from '#data';
import { toast } from '#kit';
import { xAsk, xGet, xUpdate } from '#records';
import { takesBids } from './bids.ts';

/** Asks for the offer of a supplier. Who has made one before replaces it. */
export function addBid({ id, t }: Tender): void {
  xAsk({
    title: 'Предложение поставщика',
    sub: t,
    ok: 'Добавить',
    fields: [
      { k: 'sup', l: 'Поставщик', t: 'ref', ref: 'supplier', vkey: 'n', req: true, w: 2 },
      { k: 'price', l: 'Цена за весь объём, с НДС', t: 'money', req: true, min: 1 },
      { k: 'days', l: 'Срок поставки, дней', t: 'number', req: true, min: 1 },
      { k: 'terms', l: 'Условия', ph: 'Оплата, гарантия, доставка', w: 2 },
    ],
    onOk({ sup, price, days, terms }) {
      // The tender is read afresh, since its last day or status may have passed while the form was
      // open.
      const tender = xGet('rfq', id);
      if (!tender || !takesBids(tender)) return void toast('Тендер уже не принимает предложения', 'warn');
      // An unknown or unrated supplier counts as 4, so `rfqScore` has a number to weigh.
      const r = SUPPLIERS.find(({ n }) => n === sup)?.r || 4;
      const bid: Bid = { sup, price, days, terms, r };
      const at = tender.bids.findIndex((one) => one.sup === sup);
      const bids = at < 0 ? [...tender.bids, bid] : tender.bids.with(at, bid);
      // A second supplier's offer starts the comparison; a first or replaced single one leaves the
      // status alone.
      xUpdate('rfq', id, { bids, st: bids.length > 1 ? 'eval' : tender.st });
      toast('Предложение добавлено, баллы пересчитаны');
    },
  });
}
