import { dateStr, groupBy, money, plural, sum, toast } from '#kit';
import { toOrder } from '#record-types/stock/reorder.ts';
import { guard, xCreate } from '#records';
import { go } from '#shell';
import type { Need } from './needed.ts';

/** A draft for the warehouse and from the supplier of the first item. */
function draft(needs: readonly Need[]) {
  const [{ item, lead }] = needs;
  return xCreate(
    'po',
    {
      sup: item.sup,
      wh: item.wh,
      eta: dateStr(lead),
      st: 'draft',
      lines: needs.map((one) => ({ ...toOrder(one.item), q: one.need })),
      note: 'Сформирован по обеспечению потребностей',
    },
    { silent: true },
  );
}

/** Orders what is needed: a draft for each supplier, and for each warehouse that gets goods from it. Returns whether there was anything. */
export function orderNeeds(needs: readonly Need[]): boolean {
  if (!guard('po', 'create')) return false;
  if (!needs.length) {
    toast('Отметьте товары, которые нужно заказать', 'warn');
    return false;
  }
  const orders = [...groupBy(needs, ({ item }) => `${item.sup} ${item.wh}`).values()].map(draft);
  const n = orders.length;
  toast(
    `Создано ${n} ${plural(n, 'заказ', 'заказа', 'заказов')} поставщикам на ${money(sum(orders.map((order) => order.sum)))}. Они ждут согласования в «Закупках»`,
    'ok',
    { label: 'Открыть', fn: () => go('procurement', 'po') },
  );
  return true;
}
