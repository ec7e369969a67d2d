import { B2B, DELIVS, type Delivery, DV_SLOTS, missing, type Order, ZONES } from '#data';
import { fmx, hashStr } from '#kit';
import { xCreate, xDelete, xGet, xUpdate } from '#records';
import { askForCourier } from '../delivery/assignment.ts';
import { isOver } from '../today.ts';
import { notFound, payment, worth } from './due.ts';

/** Whether a delivery may still bring, or has brought, what it is for. */
const isGood = ({ st }: Delivery): boolean => st !== 'fail' && st !== 'return';

/** What changes for the courier where pickers haven't found all of an order, or have found it after all. */
function lackOf(order: Order, { cod, items, lack: before }: Delivery): Partial<Delivery> | undefined {
  const { items: all } = order;
  const lines = notFound(order);
  if (!lines.length && !before) return;
  // Others may have changed what was due, but not what an earlier picking has left of it.
  const [due, places] = before ? [payment(order).cod, all] : [cod, items];
  return {
    cod: Math.min(due, worth(order)),
    items: Math.max(1, Math.min(places, all - lines.filter(({ f }) => !f).length)),
    lack: lines.map((line) => `${line.n}, ${fmx(missing(line), 2)} шт.`).join('; '),
  };
}

/** What has become of an order that was handed over: its delivery, which may have been made for it, and the way back. */
interface Sent {
  delivery: Delivery;
  isNew: boolean;
  undo(): void;
}

/** Gives an order to the couriers, unless the customer has it. It gets a delivery if none was made for it before. */
export function toCouriers(order: Order): Sent | undefined {
  const known = DELIVS.find((delivery) => delivery.ord === order.id && isGood(delivery));
  if (known?.st === 'done') return;
  const delivery = known ?? deliver(order);
  const { cod, items, lack } = delivery;
  const lacks = lackOf(order, delivery);
  if (lacks) xUpdate('delivery', delivery.id, lacks);
  return {
    delivery,
    isNew: !known,
    undo() {
      if (!known) xDelete('delivery', delivery.id, { quiet: true });
      else if (lacks) xUpdate('delivery', delivery.id, { cod, items, lack });
    },
  };
}

/** Ships a picked order with the couriers, unless it is with the customer or has come back. */
export function sendOff(ref: string | undefined): Sent | undefined {
  const order = xGet('order', ref);
  if (!order || order.st === 'done' || order.st === 'ret') return;
  const { st } = order;
  const sent = toCouriers(order);
  if (!sent) return;
  xUpdate('order', ref, { st: 'ship' });
  return {
    ...sent,
    undo() {
      sent.undo();
      xUpdate('order', ref, { st });
    },
  };
}

/** When the customer expects an order: in the evening, or within the hours that a business client has chosen. */
function expected({ id }: Order): Partial<Delivery> {
  const promised = B2B.find(({ wo }) => wo === id);
  if (!promised) return { slot: '18:00–20:00' };
  const { date, slot } = promised;
  const [from, to] = slot.split('–');
  return { date: isOver(date) ? undefined : date, slot: DV_SLOTS.find((hours) => hours >= from && hours.slice(-5) <= to) };
}

function deliver(order: Order): Delivery {
  const { id, cust, ph, addr, city, items, note = '' } = order;
  const delivery = xCreate('delivery', {
    ord: id,
    cust,
    ph: ph || '+7 (900) 000-00-00',
    addr: addr || `${city}, адрес уточняется`,
    zone: ZONES[hashStr(id) % ZONES.length].id,
    ...expected(order),
    ...payment(order),
    items: items || 1,
    cour: '',
    cmt: note,
  });
  askForCourier(delivery);
  return delivery;
}
