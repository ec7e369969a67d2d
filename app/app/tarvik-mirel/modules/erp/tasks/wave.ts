import { type Order, WTASKS } from '#data';
import { A, count, toast } from '#kit';
import { sendPicker } from '#record-types/warehouse/picking.ts';
import { guard, xRows, xUpdate } from '#records';

/** How many orders are picked together. */
const WAVE = 4;

/** The new orders that nobody is to pick yet. */
export function newOrders(): readonly Order[] {
  const given = new Set(WTASKS.filter(({ kind }) => kind === 'pick').map(({ ref }) => ref));
  return xRows('order').filter(({ id, st }) => st === 'new' && !given.has(id));
}

/** Sends the pickers for the newest orders, all in one go. */
A.erpWave = () => {
  if (!guard('wtask', 'create') || !guard('order', 'edit')) return;
  const orders = newOrders().slice(0, WAVE);
  if (!orders.length) return void toast('Новых заказов для сборки нет', 'info');
  const tasks = orders.map((order, i) => {
    const task = sendPicker(order, i);
    xUpdate('order', order.id, { st: 'pick' });
    return task.id;
  });
  toast(
    `Волна сборки: ${count(tasks.length, 'заказ', 'заказа', 'заказов')}, задания ${tasks.join(', ')} отправлены на ТСД`,
  );
};
