/*
 * Takes a client's order through confirmation, picking, delivery and payment, and checks records
 * and notifications on the way. ordered() makes the three linked records, the client's order, the
 * warehouse order and the invoice; pickedShort() closes the picking task with goods missing, after
 * which a delivery stands first in DELIVS. The tests keep references to these records and read
 * them again after each step, so they rely on updates and undo changing the objects in place.
 */
import { beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { B2B, B2B_PAY, CL, COURIERS, clDebt, DELIVS, owed, WTASKS } from '#data';
import { b2bConfirm } from '#record-types/client/confirmation.ts';
import { undo, xCreate, xGet, xSetStatus, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { ask } from '../page/ask.ts';
import { act } from '../record-types/by-hand.ts';
import { hearing } from './hearing.ts';

// One order goes from hand to hand, and each one hears of it who has something to do with it.

beforeEach(() => personaSet('owner', { silent: true }));

const LINES = [
  { n: 'Велотренажёр складной', q: 10, p: 83_690 },
  { n: 'Набор посуды, 12 предметов', q: 10, p: 32_540 },
];

/** The client has ordered ten of each, and pays so. */
function ordered(pay: string) {
  // The links wo and inv are followed after b2bConfirm, because the confirmation is what ties an
  // order and an invoice to the record.
  const { id } = xCreate('b2b', { lines: LINES, pay, addr: CL.addrs[0], slot: '09:00–12:00' });
  b2bConfirm(id, true);
  const r = xGet('b2b', id)!;
  return { r, order: xGet('order', r.wo)!, invoice: xGet('invoice', r.inv)! };
}

/** Three of the first are missing. */
function pickedShort(order: { id: string }): void {
  const task = WTASKS.find(({ ref }) => ref === order.id)!;
  // Index 0 is falsy, so the first line alone is changed: 10 asked for, 7 found, 3 missing. The
  // lines have to be in place before the task is done, since the delivery and the notices follow
  // from that status.
  xUpdate('wtask', task.id, { lines: task.lines.map((line, i) => (i ? line : { ...line, f: 7, short: true })) });
  xSetStatus('wtask', task.id, 'done');
}

test('whoever has to do something about an order hears of it, and no one else', () => {
  const { r, order } = ordered(B2B_PAY[0]);
  expect(hearing(`Заказ ${r.id} подтверждён`)).toEqual(['client']);
  expect(hearing(`Заказ ${order.id} из B2B-кабинета ждёт сборки`)).toEqual(['sales', 'wh']);

  act('order', order, 'Передать в сборку');
  expect(hearing('Срочное задание')).toEqual(['picker']);
  // Once the order is handed to picking, the call to do so is gone from the bells of sales and
  // warehouse.
  expect(hearing(`Заказ ${order.id} из B2B-кабинета ждёт сборки`)).toEqual([]);

  pickedShort(order);
  expect(hearing(`Заказ ${r.id} придёт не полностью`)).toEqual(['client']);
  expect(hearing(`${CL.co} получит не весь заказ ${r.id}`)).toEqual(['sales']);
  expect(hearing('Доставка ждёт курьера')).toEqual(['logist', 'dispatch']);

  // New deliveries come first, so this is the one the finished picking has just made. Taken
  // earlier, it would be some other delivery.
  const [delivery] = DELIVS;
  xSetStatus('delivery', delivery.id, 'assigned', { skipNeed: true, extra: { cour: 'K-07' } });
  expect(hearing('Новая доставка в вашем маршруте')).toEqual(['courier']);
  xSetStatus('delivery', delivery.id, 'picked');
  // The courier having picked the goods up doesn't yet change the client's order; that waits for
  // the delivery to be en route.
  expect(r.st).toBe('pick');
  xSetStatus('delivery', delivery.id, 'route');
  expect(hearing(`Заказ ${r.id} в пути`)).toEqual(['client']);
  xSetStatus('delivery', delivery.id, 'fail', { skipNeed: true, extra: { fail: 'Клиент не отвечает' } });
  expect([r.st, hearing(`Заказ ${r.id} не вручён`)]).toEqual(['pick', ['client']]);
  // It isn't on its way to the client when it comes back to the warehouse.
  xSetStatus('delivery', delivery.id, 'return');
  // The notice that the order was on its way is withdrawn as well. It would otherwise still be
  // heard, as hearing() looks back one minute.
  expect([r.st, hearing(`Заказ ${r.id} в пути`)]).toEqual(['pick', []]);
  // One update changes both the time and the status, and each has its own listener: the client
  // hears of the slot, the courier of the delivery.
  xUpdate('delivery', delivery.id, { slot: '20:00–22:00', st: 'assigned' });
  expect(hearing(`Заказ ${r.id}: новое время доставки`)).toEqual(['client']);
  expect(hearing('Новая доставка в вашем маршруте')).toEqual(['courier']);
  xSetStatus('delivery', delivery.id, 'done');
  expect(hearing(`Заказ ${r.id} доставлен`)).toEqual(['client']);
});

test('what the client pays at the door is worth the goods that come, and the invoice has it', () => {
  const { r, order, invoice } = ordered(B2B_PAY[2]);
  act('order', order, 'Передать в сборку');
  pickedShort(order);
  const [delivery] = DELIVS;
  // Three missing trainers at 83 690 take 251 070 off what is collected at the door. The sum of
  // the invoice itself stays as it was.
  const due = invoice.sum - 3 * 83_690;
  expect(delivery).toMatchObject({ cod: due, pay: 'Только QR по СБП', lack: 'Велотренажёр складной, 3 шт.' });

  // The client may pay a part before.
  xUpdate('invoice', r.inv, { payNow: invoice.sum - 1000 });
  // After a payment of all but 1000, the courier collects the smaller of two amounts: the worth of
  // the goods that come and what is still owed.
  expect(delivery.cod).toBe(1000);
  xUpdate('invoice', r.inv, { payAmt: undefined });
  expect([delivery.cod, owed(invoice)]).toEqual([due, invoice.sum]);

  // Both figures are taken beforehand to compare with later. The courier's cash must not grow,
  // because this client pays by QR.
  const [debt, { cash }] = [clDebt(), COURIERS.find(({ id }) => id === 'K-07')!];
  xUpdate('delivery', delivery.id, { cour: 'K-07', st: 'route' });
  xSetStatus('delivery', delivery.id, 'done');
  // The invoice is paid in part and not in full, as the 251 070 for the missing goods is still
  // open.
  expect([clDebt(), invoice.st, xGet('courier', 'K-07')!.cash]).toEqual([debt - due, 'part', cash]);
  // This takes back the last step alone, the delivery being done; the payment made with it goes
  // too, and the invoice waits again.
  undo();
  expect([clDebt(), invoice.st, delivery.cod]).toEqual([debt, 'wait', due]);

  // What the client has paid besides stays when the courier takes the delivery back.
  xSetStatus('delivery', delivery.id, 'done');
  xUpdate('invoice', r.inv, { payNow: 1000 });
  undo();
  // The 1000 paid separately survives the undo. The amount at the door is due again, since due is
  // 251 070 below the sum of the invoice and so less than the sum minus 1000.
  expect([owed(invoice), delivery.cod]).toEqual([invoice.sum - 1000, Math.min(due, invoice.sum - 1000)]);
});

test('an order is picked once, and no longer when it comes back; one that is sent off by hand has a delivery', () => {
  const { order } = ordered(B2B_PAY[0]);
  const tasks = () => WTASKS.filter(({ ref }) => ref === order.id).length;
  act('order', order, 'Передать в сборку');
  expect(tasks()).toBe(1);
  undo();
  expect([order.st, tasks()]).toEqual(['new', 0]);
  act('order', order, 'Передать в сборку');
  // A return from picking removes the open task, and the undo below must restore exactly one, not
  // add a second.
  xSetStatus('order', order.id, 'ret', { skipNeed: true, extra: { retWhy: 'Брак', retSum: 0 } });
  expect(tasks()).toBe(0);
  undo();
  expect([order.st, tasks()]).toEqual(['pick', 1]);
  // The order goes out here while its picking task is unfinished, so the delivery comes from this
  // action and not from the task.
  act('order', order, 'Отгрузить курьеру');
  expect(DELIVS[0]).toMatchObject({ ord: order.id, st: 'new' });
  undo();
  expect(DELIVS.some(({ ord }) => ord === order.id)).toBe(false);
});

test('a client asks Mirel who brings an order', async () => {
  const { r, order } = ordered(B2B_PAY[0]);
  act('order', order, 'Передать в сборку');
  act('order', order, 'Отгрузить курьеру');
  // The answer can name a driver and say the order is on its way because the delivery has both a
  // courier and the status route.
  xUpdate('delivery', DELIVS[0].id, { cour: 'K-07', st: 'route' });
  personaSet('client', { silent: true });
  const { text } = await ask(`Где заказ ${r.id}?`);
  expect(text).toContain(`${r.id}: в пути`);
  expect(text).toContain('водитель Азиз Юлдошев');
  expect(text).not.toContain('B2B-2042');
  // toContain compares array items by identity, so r must still be the very object in the list
  // while the client is the current persona.
  expect(B2B).toContain(r);
});
