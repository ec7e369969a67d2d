/*
 * Settles a tender: marks the winning offer, closes the tender, tells the bidders, and offers both
 * the next step and a way back. The table's button arrives through `A.rfqWin`, which checks the
 * right to edit first; `rfqWin` itself does not.
 */
import type { Tender } from '#data';
import { A, toast } from '#kit';
import { guard, ofStatus, undoable, xGet, xLog, xOpen, xUpdate } from '#records';
import { orderByTender } from './place-order.ts';
import { orderAfter } from './progress.ts';
import { tellSupplier } from './tell-supplier.ts';

function openOrder(tender: Tender): void {
  // Looked up again on the click, as an order may have been made since the toast appeared.
  const order = orderAfter(tender);
  if (order) xOpen('po', order.id);
  else orderByTender(tender);
}

/** Closes a tender in favour of a supplier. */
export function rfqWin(id: string, sup: string): void {
  const tender = xGet('rfq', id);
  // A supplier without an offer cannot win, and a missing tender ends here too.
  if (!tender?.bids.some((bid) => bid.sup === sup)) return;
  // Kept for the undo, which has to return to this very status.
  const { st } = tender;
  xUpdate('rfq', id, { bids: tender.bids.map((bid) => ({ ...bid, win: bid.sup === sup })), st: 'done' });
  xLog('rfq', id, `Победитель: ${sup}`);
  // Of two choices, the last one holds: they have the same title.
  const about = { t: `Итоги тендера ${id}`, tab: 'rfq', rec: ['rfq', id], st: 'done' } as const;
  for (const bid of tender.bids)
    if (bid.sup === sup) tellSupplier(sup, { ...about, ic: 'award', sev: 'ok', d: `Вы победили: ${tender.t}` });
    else tellSupplier(bid.sup, { ...about, ic: 'scale', d: `Выбрано другое предложение: ${tender.t}` });
  const label = orderAfter(tender) ? 'Открыть заказ' : 'Создать заказ';
  const message = toast(`Победитель — ${sup}. Остальные участники получат вежливый отказ`, 'ok', { label, fn: () => openOrder(tender) });
  ofStatus('rfq', tender, message);
  // The next row is close.
  undoable(() => {
    // The status is enough: the tender's `prep` strips the `win` marks as soon as it is no longer
    // 'done'.
    xUpdate('rfq', id, { st });
    toast('Выбор отменён', 'info');
  });
}

A.rfqWin = ({ dataset: { id = '', sup = '' } }) => {
  if (guard('rfq', 'edit', xGet('rfq', id))) rfqWin(id, sup);
};
