/*
 * Shows the stock as four figures above the list of items. isOfWarehouse decides both which low
 * items are counted and which rows are listed, so the two follow the same choice of warehouse.
 */
import { isLow } from '#data';
import { fmx, html, kpi, type Markup, money, S } from '#kit';
import { xRows, xView } from '#records';
import { isOfWarehouse, presetWh } from './warehouse.ts';

/** What is running out in the warehouses on show. */
export const lowStock = () => xRows('sku').filter((item) => isOfWarehouse(item) && isLow(item));

export function inventory(): Markup {
  // For a single warehouse the first two figures are scaled by a fixed share: 1284 × 0.38 is about
  // 488 items, and 2.14e9 × 0.4 is 856 million.
  const all = S.wh === 'all';
  return html`<div class="kpis">
      ${kpi({ label: 'Позиций на складах', value: fmx(1284 * (all ? 1 : 0.38), 0), dl: 'активных SKU', icon: 'box' })}
      ${kpi({ label: 'Стоимость остатков', value: money(2.14e9 * (all ? 1 : 0.4)), d: 4.2, dl: 'за месяц', icon: 'coins' })}
      ${kpi({ label: 'Ниже минимума', value: lowStock().length, dl: 'нужен заказ', icon: 'alert' })}
      ${kpi({ label: 'Оборачиваемость', value: '38 дней', d: -5, good: false, dl: 'быстрее', icon: 'repeat' })}
    </div>
    ${xView('sku', { base: isOfWarehouse, preset: presetWh })}`;
}
