import { type Order, SKUS, skuNamed, type TaskLine, type WarehouseTask, WH_STAFF, WTASKS } from '#data';
import { daysFromToday, hhmm } from '#kit';
import { xCreate, xDelete } from '#records';
import './task.ts';
import { skuCell } from './zones.ts';

/** How many minutes picking an order takes. */
const MINUTES = 30;

/** The task to pick the goods of an order, begun or not. */
export const pickingOf = (order: { id: string }): WarehouseTask | undefined =>
  WTASKS.find(({ kind, ref }) => kind === 'pick' && ref === order.id);

/** What has to be picked for an order: in one without lines, something takes their place. */
export function toPick({ lines }: Pick<Order, 'lines'>, at = 0): TaskLine[] {
  const wanted = lines?.length ? lines : SKUS.filter((_, i) => i === at % SKUS.length).map(({ n }) => ({ n, q: 1 }));
  return wanted.map(({ n, q }) => {
    const item = skuNamed(n, 'Москва');
    return { sku: item?.sku ?? '—', n, cell: item ? skuCell(item) : '—', q: Number(q) || 1, f: 0 };
  });
}

/** "сегодня, 18:30", or tomorrow where the night lies between. */
function inMinutes(minutes: number): string {
  const due = new Date(Date.now() + minutes * 60_000);
  return `${daysFromToday(due) < 1 ? 'сегодня' : 'завтра'}, ${hhmm(due)}`;
}

/** Sends a picker for the goods of an order. Of several in one go, it is that one: two pickers take turns. */
export function sendPicker(order: Order, at = 0): WarehouseTask {
  const staff = WH_STAFF();
  return xCreate('wtask', {
    kind: 'pick',
    wh: 'Москва',
    ref: order.id,
    who: staff[at % 2] ?? staff[0],
    pri: '1',
    due: inMinutes((at + 1) * MINUTES),
    lines: toPick(order, at),
  });
}

/** Has an order picked, unless somebody does or has done so. Returns what takes that back. */
export function expectPicking(order: Order): (() => void) | undefined {
  if (pickingOf(order)) return;
  const { id } = sendPicker(order);
  return () => void xDelete('wtask', id, { quiet: true, spare: true });
}
