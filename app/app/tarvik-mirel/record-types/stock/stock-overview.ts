import { isLow, type Sku, SUPPLIERS, skuTone } from '#data';
import { fmx, html, type Markup, money, prog, stats } from '#kit';
import { toOrder } from './reorder.ts';

/** How much there is of an item, how long that lasts and what it is worth. */
export function stockOverview(item: Sku): Markup {
  const { qty, min, unit = '', price, cost, sold } = item;
  return html`
    ${stats([
      ['Остаток', `${fmx(qty, 2)} ${unit}`, isLow(item) ? 'err' : undefined],
      ['Хватит на', sold ? `${Math.floor(qty / sold)} дн.` : '—'],
      ['Стоимость остатка', money(qty * (cost || price))],
      ['Продаж в день', fmx(sold ?? 0)],
    ])}
    ${prog((qty / (2 * Math.max(min, 1))) * 100, skuTone(item)[1])}`;
}

/** When the item has to be ordered, and how much of it. */
export function stockAdvice(item: Sku): string {
  const { qty, min, sold, unit = 'шт.', sup } = item;
  if (!isLow(item)) {
    const days = Math.floor((qty - min) / Math.max(1, sold ?? 0));
    return `запас в норме. Следующий заказ понадобится примерно через ${fmx(Math.max(3, days))} дн.`;
  }
  const days = sold ? Math.floor(qty / sold) : 0;
  const lead = SUPPLIERS.find(({ n }) => n === sup)?.lead || '—';
  return `остатка хватит на ${days} дн. при текущих продажах. Рекомендую заказать ${fmx(toOrder(item).q)} ${unit}: поставщик везёт за ${lead}.`;
}
