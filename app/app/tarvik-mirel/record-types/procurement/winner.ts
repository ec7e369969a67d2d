import { A, toast } from '#kit';
import { guard, xGet, xLog, xOpen, xUpdate } from '#records';
import { orderByTender } from './place-order.ts';
import { orderOf } from './progress.ts';

/** Closes a tender in favour of a supplier. */
export function rfqWin(id: string, sup: string): void {
  const tender = xGet('rfq', id);
  if (!tender?.bids.some((bid) => bid.sup === sup)) return;
  xUpdate('rfq', id, { bids: tender.bids.map((bid) => ({ ...bid, win: bid.sup === sup })), st: 'done' });
  xLog('rfq', id, `Победитель: ${sup}`);
  const order = orderOf(tender.prq);
  toast(
    `Победитель — ${sup}. Остальные участники получат вежливый отказ`,
    'ok',
    order ? { label: 'Открыть заказ', fn: () => xOpen('po', order.id) } : { label: 'Создать заказ', fn: () => orderByTender(tender) },
  );
}

A.rfqWin = ({ dataset: { id = '', sup = '' } }) => {
  if (guard('rfq', 'edit', xGet('rfq', id))) rfqWin(id, sup);
};
