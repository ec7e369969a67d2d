/*
 * Takes the supplier's confirmation of an order, from the dialog to the stored record, its log and
 * the notice to the buyer. The order is checked twice, before the dialog opens and when it is
 * submitted.
 */
import type { PurchaseOrder } from '#data';
import { A, dateStr, dDiff, fmtD, inFull, toast } from '#kit';
import { pastDayMsg } from '#record-types/today.ts';
import { xAsk, xLog, xNotify, xUpdate } from '#records';
import { orderFor, wantsConfirming } from './dealings.ts';

/** The supplier confirms an order, and until when the goods will be there. The buyer hears of it. */
export function confirmOrder({ id, sup }: PurchaseOrder, eta: string, comment?: string): void {
  // The status isn't touched: a filled vconf alone moves a 'sent' order from waiting for
  // confirmation to waiting for shipping.
  xUpdate('po', id, { vconf: dateStr(0), eta });
  const day = fmtD(eta);
  xLog('po', id, [`Поставщик подтвердил заказ, поставка ${day}`, comment].filter(Boolean).join('. '));
  xNotify({
    ic: 'check2',
    sev: 'ok',
    kind: 'imp',
    t: `${sup} подтвердил заказ ${id}`,
    d: `Поставка ${day}`,
    route: 'procurement',
    tab: 'po',
    rec: ['po', id],
    work: true,
  });
}

A.vdConf = ({ dataset }) => {
  const order = orderFor(wantsConfirming, dataset.id);
  if (!order) return;
  // The delivery date may be text that isn't a date. The field then starts empty, and as it is
  // required, the supplier has to choose one.
  const { id, sum, wh, eta } = order;
  xAsk({
    title: `Подтвердить заказ ${id}?`,
    sub: `${inFull(sum)}, склад ${wh}`,
    ok: 'Подтвердить',
    fields: [
      {
        k: 'eta',
        l: 'Дата поставки',
        t: 'date',
        req: true,
        def: dDiff(eta) === null ? '' : eta,
        check: pastDayMsg,
      },
      { k: 'cmt', l: 'Комментарий', t: 'textarea', rows: 2, ph: 'Например: сироп будет в 2 партии' },
    ],
    onOk({ eta, cmt }) {
      // This order hides the outer one on purpose of freshness: what gets confirmed is the record
      // as it is now, or nothing if it no longer waits for this.
      const order = orderFor(wantsConfirming, id);
      if (!order) return;
      confirmOrder(order, eta, cmt);
      toast('Заказ подтверждён. Закупщик получил уведомление');
    },
  });
};
