/*
 * Lets the supplier make or change an offer for a tender through a dialog. The button's action
 * finds the tender and fills the dialog from an earlier offer, if there is one; on submitting, the
 * tender is looked up again before the offer is stored, the buyers are notified and the user gets
 * a message. A supplier has one offer per tender, recognised by its company name.
 */
import { type Bid, type Tender, VD } from '#data';
import { A, fmtD, money, toast } from '#kit';
import { guardChange, whole, xAsk, xNotify, xRef, xUpdate } from '#records';
import { ownBid, vdTenders } from './dealings.ts';

/** The supplier's tender of that id while it takes offers, if the user may make one. */
function openTender(id?: string): Tender | undefined {
  // An unknown id and a missing right both end here without the message below, which is only for a
  // tender that has stopped taking offers.
  const tender = vdTenders().find((one) => one.id === id);
  if (!tender || !guardChange('vendor')) return;
  if (tender.st === 'open') return tender;
  toast('Приём предложений по тендеру завершён', 'warn');
}

/** Makes the supplier's offer, or changes it where it stands among the others. */
function send(tender: Tender, values: Pick<Bid, 'price' | 'days' | 'terms'>): void {
  const { id, bids, dl } = tender;
  const bid: Bid = { ...values, sup: VD.co, r: VD.r };
  // The position is kept when an offer changes: [a, own, c] becomes [a, new, c], while a first
  // offer goes to the end. Both ways build a new array and leave the old one as it was.
  const before = ownBid(tender);
  xUpdate(
    'rfq',
    id,
    { bids: before ? bids.with(bids.indexOf(before), bid) : [...bids, bid] },
    { entry: [before ? 'Изменил предложение' : 'Подал предложение', xRef('rfq', { ...tender })] },
  );
  xNotify({
    ic: 'scale',
    kind: 'imp',
    t: `${VD.co} ${before ? 'изменил' : 'подал'} предложение по ${id}`,
    d: `${money(bid.price)}, ${bid.days} дн.`,
    route: 'procurement',
    tab: 'rfq',
    rec: ['rfq', id],
    work: true,
  });
  toast(before ? 'Предложение обновлено' : `Предложение отправлено. Итоги тендера придут на почту после ${fmtD(dl)}`);
}

A.vdBid = ({ dataset }) => {
  const tender = openTender(dataset.id);
  if (!tender) return;
  const { id, t, qty, dl } = tender;
  const bid = ownBid(tender);
  xAsk({
    title: bid ? 'Изменить предложение' : 'Предложение по тендеру',
    sub: `${id} · ${t}`,
    text: qty && `Объём: ${qty}. Приём до ${fmtD(dl)}. Цены других участников не видны.`,
    ok: bid ? 'Сохранить' : 'Отправить предложение',
    fields: [
      { k: 'price', l: 'Цена за весь объём, с НДС', t: 'money', req: true, min: 1, def: bid?.price },
      {
        k: 'days',
        l: 'Срок поставки, дней',
        t: 'number',
        req: true,
        min: 1,
        max: 90,
        def: bid?.days ?? 3,
        check: whole,
      },
      {
        k: 'terms',
        l: 'Условия',
        t: 'textarea',
        rows: 2,
        max: 300,
        def: bid?.terms,
        ph: 'Оплата, доставка, гарантия, сертификаты',
      },
    ],
    onOk(values) {
      // The tender may have closed, or others may have made offers, while the dialog was open.
      // Sending `now` instead of `tender` builds on the bids as they are at this moment, so that
      // theirs aren't overwritten.
      const now = openTender(id);
      if (now) send(now, values);
    },
  });
};
