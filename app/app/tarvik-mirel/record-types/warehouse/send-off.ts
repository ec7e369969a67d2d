import { B2B, DELIVS, type Delivery, DV_SLOTS, missing, type Order, TAX, WTASKS, ZONES } from '#data';
import { fmx, hashStr, sum } from '#kit';
import { xCreate, xDelete, xGet, xUpdate } from '#records';
import { isOver } from '../today.ts';

/** Customers who pay the courier in notes: "Наличные курьеру", but not "Безнал по счёту". */
const isCash = ({ pay = '' }: Order): boolean => /(?<!без)нал/i.test(pay);

/** Whether a delivery may still bring, or has brought, what it is for. */
const isGood = ({ st }: Delivery): boolean => st !== 'fail' && st !== 'return';

/** What changes for the courier where pickers haven't found all of an order, or have found it after all. */
function lackOf(order: Order, { cod, items, lack: before }: Delivery): Partial<Delivery> | undefined {
  const { id, lines: ordered = [], sum: total, items: all } = order;
  const picked = WTASKS.filter(({ kind, ref, st }) => kind === 'pick' && ref === id && st === 'done');
  const lines = picked.flatMap((task) => task.lines).filter(missing);
  if (!lines.length && !before) return;
  const price = (name: string) => ordered.find(({ n }) => n === name)?.p ?? 0;
  const paid = total - sum(lines.map((line) => missing(line) * price(line.n)));
  // Others may have changed what was due, but not what an earlier picking has left of it.
  const [due, places] = before ? [isCash(order) ? total : 0, all] : [cod, items];
  return {
    cod: Math.min(due, Math.max(0, TAX.r2(paid))),
    items: Math.max(1, Math.min(places, all - lines.filter(({ f }) => !f).length)),
    lack: lines.map((line) => `${line.n}, ${fmx(missing(line), 2)} шт.`).join('; '),
  };
}

/**
 * Hands a picked order over to the couriers, unless it is with the customer or has come back. It gets a delivery if none
 * was made for it before.
 */
export function sendOff(ref: string | undefined): { delivery: Delivery; isNew: boolean; undo(): void } | undefined {
  const order = xGet('order', ref);
  if (!order || order.st === 'done' || order.st === 'ret') return;
  const { st } = order;
  const known = DELIVS.find((delivery) => delivery.ord === ref && isGood(delivery));
  if (known?.st === 'done') return;
  xUpdate('order', ref, { st: 'ship' });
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
  const { id, cust, ph, addr, city, sum, items, note = '' } = order;
  const cash = isCash(order);
  return xCreate('delivery', {
    ord: id,
    cust,
    ph: ph || '+7 (900) 000-00-00',
    addr: addr || `${city}, адрес уточняется`,
    zone: ZONES[hashStr(id) % ZONES.length].id,
    ...expected(order),
    cod: cash ? sum : 0,
    pay: cash ? 'Только наличные' : order.pay === 'Безнал по счёту' ? 'По счёту' : 'Оплачено онлайн',
    items: items || 1,
    cour: '',
    cmt: note,
  });
}
