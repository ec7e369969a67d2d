import { APPR_LOG, ME, type PurchaseOrder } from '#data';
import { count, fmtD, inFull, type Markup, note, plural, toast } from '#kit';
import { askFor, isApproved, unask, waitingFor } from '../approvals/ask.ts';
import { tellSupplier } from '../procurement/tell-supplier.ts';
import { endReceiving, expectGoods } from '../warehouse/receiving.ts';

/** From this amount on, the finance department has a say. */
const isLarge = ({ total }: PurchaseOrder): boolean => total >= 5_000_000;

/** Whether the finance department has yet to agree to an order, or doesn't. */
export const isUnapproved = (order: PurchaseOrder): boolean => order.st === 'appr' && isLarge(order) && !isApproved(order.id, order.total);

/** Whether nobody decides about it: the request was turned down, handed on or deleted. */
export const isUnasked = (order: PurchaseOrder): boolean => isUnapproved(order) && !waitingFor(order.id);

/** Why an order can't be sent yet. */
export function approvalNote(order: PurchaseOrder): Markup | false {
  const last = APPR_LOG.find(({ about }) => about === order.id);
  const reason = last && last.dec !== 'ok' ? `: ${last.reason}` : '';
  const why = waitingFor(order.id) ? 'Заказ ждёт решения финансов' : `Финансы ещё не согласовали этот заказ${reason}`;
  return isUnapproved(order) && note('clock', why, 'warn');
}

function tellPlaced({ id, sup, sum, eta, st }: PurchaseOrder): void {
  const d = [`${inFull(sum)} без НДС`, eta && `поставка до ${fmtD(eta)}`].filter(Boolean).join(', ');
  tellSupplier(sup, { ic: 'truck', t: `Новый заказ ${id}`, d, tab: 'po', rec: ['po', id], st });
}

/** What follows when an order reaches a status. */
export function poReached(order: PurchaseOrder, to: string, _from?: string, quiet?: boolean): unknown {
  if (to === 'draft') return unask(order.id);
  if (to === 'appr' && isLarge(order)) return askApproval(order, quiet);
  if (to === 'sent') return tellPlaced(order);
  if (to === 'transit') return expectGoods(order, quiet);
  if (to === 'recv') {
    const found = order.goods?.length;
    if (!quiet && found) toast(`Остатки обновлены по ${found} ${plural(found, 'позиции', 'позициям', 'позициям')}`, 'info');
    if (!quiet && !found) toast('Позиции не найдены в справочнике товаров', 'info');
    return endReceiving(order);
  }
}

/** Returns what takes the request back. */
export function askApproval({ id, sup, total, items, wh }: PurchaseOrder, quiet?: boolean): () => unknown {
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
