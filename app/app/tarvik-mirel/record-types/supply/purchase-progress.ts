import { ME, type PurchaseOrder } from '#data';
import { count, toast } from '#kit';
import { askFor, unask } from '../approvals/ask.ts';
import { endReceiving, expectGoods } from '../warehouse/receiving.ts';
import { receiveGoods } from './receipt.ts';

/** From this amount on, the finance department has a say. */
const LARGE = 5_000_000;

/** What follows when an order reaches a status. */
export function poReached(order: PurchaseOrder, to: string, _from?: string, quiet?: boolean): unknown {
  if (to === 'draft') return unask(order.id);
  if (to === 'appr' && order.total >= LARGE) return askApproval(order, quiet);
  if (to === 'transit') expectGoods(order, quiet);
  if (to === 'recv') {
    receiveGoods(order, quiet);
    endReceiving(order);
  }
}

/** Returns what takes the request back. */
function askApproval({ id, sup, total, items, wh }: PurchaseOrder, quiet?: boolean): () => unknown {
  askFor(id, {
    t: `Заказ поставщику ${id}: ${sup}`,
    type: 'Платёж',
    who: ME.name,
    sum: total,
    biz: 'retail',
    why: `${count(items, 'позиция', 'позиции', 'позиций')}, склад ${wh}`,
    due: 'завтра',
  });
  if (!quiet) toast('Заказ больше 5 млн ₽: запрос ушёл на согласование в финансы', 'info');
  return () => unask(id);
}
