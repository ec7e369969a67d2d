import { type Order, SKUS, skuNamed, type TaskLine, WH_STAFF, WTASKS } from '#data';
import { A, count, daysFromToday, hhmm, toast } from '#kit';
import { guard, xCreate, xRows, xUpdate } from '#records';
import { skuCell } from '../cells/zones.ts';

/** How many orders are picked together, and how long each takes. */
const WAVE = 4;
const MINUTES = 30;

/** The new orders that nobody is to pick yet. */
export function newOrders(): readonly Order[] {
  const given = new Set(WTASKS.filter(({ kind }) => kind === 'pick').map(({ ref }) => ref));
  return xRows('order').filter(({ id, st }) => st === 'new' && !given.has(id));
}

/** What has to be picked for an order: in one without lines, something takes their place. */
function toPick({ lines }: Order, at: number): TaskLine[] {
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

/** Sends the pickers for the newest orders, all in one go. */
A.erpWave = () => {
  if (!guard('wtask', 'create') || !guard('order', 'edit')) return;
  const orders = newOrders().slice(0, WAVE);
  if (!orders.length) return void toast('Новых заказов для сборки нет', 'info');
  const staff = WH_STAFF();
  const tasks = orders.map((order, i) => {
    const task = xCreate('wtask', {
      kind: 'pick',
      wh: 'Москва',
      ref: order.id,
      who: staff[i % 2] ?? staff[0],
      pri: '1',
      due: inMinutes((i + 1) * MINUTES),
      lines: toPick(order, i),
    });
    xUpdate('order', order.id, { st: 'pick' });
    return task.id;
  });
  toast(
    `Волна сборки: ${count(tasks.length, 'заказ', 'заказа', 'заказов')}, задания ${tasks.join(', ')} отправлены на ТСД`,
  );
};
