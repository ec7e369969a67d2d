/*
 * Turns a purchase request into a tender that invites up to three suppliers by rating, then offers
 * to open it from the toast.
 */
import { type PurchaseRequest, SUPPLIERS } from '#data';
import { dateStr, toast } from '#kit';
import { xCreate, xOpen } from '#records';

/** Opens a tender for a request and invites the three best suppliers. */
export function askPrices({ id: prq, t }: PurchaseRequest): void {
  // `toSorted` leaves the shared SUPPLIERS list in its order; a supplier without a rating ranks as
  // 0.
  const best = SUPPLIERS.toSorted((a, b) => (b.r ?? 0) - (a.r ?? 0)).slice(0, 3);
  const inv = best.map(({ n }) => n);
  const { id } = xCreate('rfq', { t, prq, cat: 'Разное', dl: dateStr(3), inv }, { silent: true });
  const invited = inv.length ? `приглашения отправлены ${inv.join(', ')}` : 'в справочнике пока нет поставщиков, которых можно пригласить';
  toast(`Тендер ${id}: ${invited}`, 'ok', { label: 'Открыть', fn: () => xOpen('rfq', id) });
}
