import { type Markup, note, usd } from '#kit';
import { share } from '../worth.ts';
import { type OrderDraft, total } from './order.ts';

/** Above this many dollars, an order needs a second thought. */
const MUCH = 25_000;

/** What the risk controller asks people to consider before they place an order. */
export function riskWarning(order: OrderDraft): Markup | false {
  const sum = total(order);
  if (!(sum > MUCH)) return false;
  const after = Math.min(100, Math.round(share(({ k }) => k === order.k) + sum / 28_400));
  const why = order.side === 'buy' ? `: доля ${order.k} в портфеле станет ${after}%` : ' продажу';
  return note('alert', `Сумма больше ${usd(MUCH, 0)}. Риск-контролёр просит подтвердить${why}.`, 'warn');
}
