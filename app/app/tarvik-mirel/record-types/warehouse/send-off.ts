import { type Delivery, type Order, type WarehouseTask, WTASKS, ZONES } from '#data';
import { hashStr } from '#kit';
import { xCreate, xGet, xUpdate } from '#records';

/** Customers who pay the courier in notes: "Наличные курьеру", but not "Безнал по счёту". */
const isCash = ({ pay = '' }: Order): boolean => /(?<!без)нал/i.test(pay);

/** Whether the order has left with what another task has picked of it. */
const hasLeft = ({ id, st }: Order, task: WarehouseTask): boolean =>
  st === 'ship' && WTASKS.some((other) => other !== task && other.kind === 'pick' && other.ref === id && other.booked);

/** Hands a picked order over to the couriers, unless it is with the customer, has come back or left already. */
export function sendOff(task: WarehouseTask): Delivery | undefined {
  const order = xGet('order', task.ref);
  if (!order || order.st === 'done' || order.st === 'ret' || hasLeft(order, task)) return;
  const { id, cust, ph, addr, city, sum, items, note = '' } = order;
  const cash = isCash(order);
  xUpdate('order', id, { st: 'ship' });
  return xCreate(
    'delivery',
    {
      ord: id,
      cust,
      ph: ph || '+7 (900) 000-00-00',
      addr: addr || `${city}, адрес уточняется`,
      zone: ZONES[hashStr(id) % ZONES.length].id,
      slot: '18:00–20:00',
      cod: cash ? sum : 0,
      pay: cash ? 'Только наличные' : 'Оплачено онлайн',
      items: items || 1,
      cour: '',
      cmt: note,
    },
    { silent: true },
  );
}
