/*
 * Checks how goods receipts put goods into the stock and close their orders, and how shortages
 * become claims. An order can be filled by a receipt, by a warehouse task or by its own status,
 * and the central rule is that the same goods are counted only once. Most tests therefore compare
 * the stock of a product before and after. Undo, deletion and restarts must keep receipt, order,
 * task and stock in step.
 */
import { expect, test } from 'vitest';
import { type GoodsReceipt, NOTIFS, PO, type PurchaseOrder, RCPTS, SKUS, VD_CLAIMS, vdClaims, WTASKS } from '#data';
import { $, MODALS, sum } from '#kit';
import '#record-types/stock/stock-item.ts';
import '#record-types/supply/purchase-order.ts';
import '#record-types/supply/supplier.ts';
import '#record-types/warehouse/task.ts';
import { undo, xAskDelete, xCreate, xDelete, xDup, xGet, xNew, xRead, xSetStatus, xUpdate } from '#records';
import { accept } from '#trade/warehouse/receipts/accept.ts';
import '#trade/warehouse/receipts/receipt.ts';
import { act, answer, offered, said } from '../record-types/by-hand.ts';
import '../records/anew.ts';
import { restart } from '../records/restart.ts';

const COFFEE = 'Кофе в зёрнах, эфиопия 1 кг';
const CABLE = 'Кабель USB-C 2 м, оплётка';

/**
 * Adds up all rows with this name, so it does not matter which warehouse or sku the goods went to.
 */
const stockOf = (name: string) => sum(SKUS.filter(({ n }) => n === name).map(({ qty }) => qty));
const receipt = (id = 'ПТ-2213') => xGet('rcpt', id)!;
const order = (id = 'ЗП-2206') => xGet('po', id)!;

test('a receipt is accepted once its certificate is redeemed; it closes its order, and an undo takes all of that back', async () => {
  const before = stockOf(COFFEE);
  const task = WTASKS.find(({ ref }) => ref === 'ЗП-2206')!;
  // A copy, because the task itself is changed by the acceptance and is compared with its former
  // state after the undo.
  const { lines, st } = structuredClone(task);
  act('rcpt', receipt(), 'Принять на склад');
  expect([receipt().st, said().at(-1)]).toEqual(['check', expect.stringContaining('Сначала погасите')]);

  act('rcpt', receipt(), 'Сканировать коды маркировки');
  expect([receipt().mk, offered('rcpt', receipt()).includes('Сканировать коды маркировки')]).toEqual([
    'Проверено 780 из 780',
    false,
  ]);
  act('rcpt', receipt(), 'Погасить ВСД в Меркурии');
  // Two rounds: the first is undone and followed by a restart, the second shows that the receipt
  // can then be accepted again with the same result and without counting anything twice.
  for (let i = 0; i < 2; i++) {
    act('rcpt', receipt(), 'Принять на склад');
    expect([receipt().st, order().st, task.st, stockOf(COFFEE)]).toEqual(['done', 'recv', 'done', before + 300]);
    expect(said().join()).not.toContain('Остатки обновлены по');
    if (i) break;
    undo();
    expect([receipt().st, order().st, stockOf(COFFEE)]).toEqual(['check', 'transit', before]);
    expect(task).toMatchObject({ lines, st });
    await restart();
  }
  await restart();
  expect([order().st, order().goods, stockOf(COFFEE)]).toEqual(['recv', [], before + 300]);
  xAskDelete('rcpt', 'ПТ-2213');
  xAskDelete('po', 'ЗП-2206');
  // No window asking for confirmation has opened: both deletions are refused at once, with a
  // message.
  expect([MODALS.length, said().at(-2)]).toEqual([0, expect.stringContaining('закрыт заказ')]);
});

/** An order for ten cables on its way, of which a warehouse task has taken in some. */
function orderCables(byTask: number): PurchaseOrder {
  const { id } = xCreate('po', {
    sup: 'PackPro',
    wh: 'Москва',
    eta: '5 мар',
    st: 'sent',
    lines: [{ n: CABLE, q: 10, p: 100 }],
  });
  xSetStatus('po', id, 'transit');
  if (byTask) {
    // Sending the order on its way has put its task at the front of the list. Its quantity is cut
    // to what the task is meant to bring.
    const [{ id: task, lines }] = WTASKS;
    xUpdate('wtask', task, { lines: [{ ...lines[0], q: byTask }] });
    xSetStatus('wtask', task, 'done');
  }
  return order(id);
}

const bring = (po: string, q: number): GoodsReceipt => {
  const made = xCreate('rcpt', { po, sup: 'PackPro', wh: 'Москва', lines: [{ n: CABLE, q, p: 100 }] });
  // Accepts directly, without the action and its conditions, as only the quantities matter here.
  accept(made);
  return made;
};

// The columns are what the task brought, what the receipts say and what the stock gains. With 4 of
// 10 brought, a receipt for 6 fits the rest and adds 6. One for 10 is more than the rest, so it is
// taken as the whole delivery and also adds only 6. After 10 from the task, a receipt for 12 adds
// 2.
test.each([
  ['all of it', 0, [10], 10],
  ['less, and the rest later', 0, [7, 3], 10],
  ['more than was ordered', 0, [12], 12],
  ['what a task has brought in part', 4, [10], 10],
  ['the rest of what a task has brought', 4, [6], 10],
  ['the rest in two parts', 4, [5, 1], 10],
  ['all that a task has brought, and more', 10, [12], 12],
  ['what a task has brought', 10, [10], 10],
])('receipts bring %s, whatever else has come for the order', (_, byTask, receipts, stock) => {
  const before = stockOf(CABLE);
  const { id } = orderCables(byTask);
  for (const q of receipts) bring(id, q);
  expect([order(id).st, stockOf(CABLE) - before]).toEqual(['recv', stock]);
});

test.each([0, 4, 10])(
  'a task that has brought %i before the receipt brings as much when it is done again',
  (byTask) => {
    const before = stockOf(CABLE);
    const { id } = orderCables(byTask);
    const [task] = WTASKS;
    bring(id, 10);
    xSetStatus('wtask', task.id, 'work');
    // Reopening the task takes back only its own share: with 4 from the task, the 6 from the
    // receipt stay. Doing it again must bring those 4 and not the full order.
    expect([order(id).st, stockOf(CABLE) - before]).toEqual(['recv', 10 - byTask]);
    xSetStatus('wtask', task.id, 'done');
    expect(stockOf(CABLE) - before).toBe(10);
  },
);

test('an order that was received by itself has brought its goods, and its receipt may be deleted with them gone', () => {
  const before = stockOf(CABLE);
  const { id } = orderCables(0);
  // The order's own status has already brought the ten cables, so the receipt below is accepted
  // but adds nothing.
  xSetStatus('po', id, 'recv');
  bring(id, 10);
  expect([stockOf(CABLE), said().at(-1)]).toEqual([
    before + 10,
    `Поступление принято. Товары по ${id} уже были на складе`,
  ]);

  const free = bring('', 5);
  xUpdate('sku', 'EL-1420', { qty: 3 });
  // An empty list means that nothing was deleted. The receipt brought 5 and only 3 are left, so
  // they cannot be taken out; with 8 it works and leaves 3.
  expect(xDelete('rcpt', free.id)).toEqual([]);
  xUpdate('sku', 'EL-1420', { qty: 8 });
  expect([xDelete('rcpt', free.id).length, stockOf(CABLE)]).toEqual([1, 3]);
});

test('goods that lie in the trash are back with their receipt', () => {
  const before = stockOf(CABLE);
  xDelete('sku', 'EL-1420');
  bring('', 5);
  // The deleted row comes back with its old quantity, and the 5 are added to it instead of
  // starting from nothing.
  expect(stockOf(CABLE)).toBe(before + 5);
});

test('a copy of a receipt brings nothing for the order of the first one', () => {
  expect(xDup('rcpt', 'ПТ-2212')).toMatchObject({ po: '', st: 'new', lines: receipt('ПТ-2212').lines });
});

test('only acceptance leads to "Принято", and what was accepted stays as it was', () => {
  for (const [from, to, st] of [
    ['new', 'done', 'new'],
    ['check', 'done', 'check'],
    ['diff', 'done', 'diff'],
    ['diff', 'check', 'check'],
    ['done', 'check', 'done'],
  ] as const) {
    const { id } = xCreate('rcpt', { sup: 'PackPro', wh: 'Москва', lines: [{ n: CABLE, q: 1, p: 1 }] });
    // An update sets the starting status without the checks that apply to a choice by hand, which
    // is what is tested next.
    xUpdate('rcpt', id, { st: from });
    xSetStatus('rcpt', id, to, { byHand: true });
    expect(receipt(id).st, `${from} → ${to}`).toBe(st);
  }
});

test('what has not come is claimed from its supplier alone, and does not get into the stock', async () => {
  const before = stockOf(COFFEE);
  act('rcpt', receipt(), 'Акт о расхождениях');
  answer();
  // Two of the 300 ordered are missing, so the line now has 298 and the claim is for 2 × 9800.
  expect(receipt()).toMatchObject({ st: 'diff', diff: 'Недостача 2 шт. CF-5001', lines: [{ q: 298 }, { q: 480 }] });
  expect(vdClaims()[0]).toMatchObject({ id: 'ПР-17', po: 'ЗП-2206', sum: 19_600, st: 'open' });

  act('rcpt', receipt('ПТ-2211'), 'Акт о расхождениях');
  // Neither too large a number nor a fraction is accepted, so the form is still open for the right
  // answer.
  for (const q of [59, 1.5]) answer({ at: '1', q });
  expect(MODALS).toHaveLength(1);
  answer({ q: 3, t: 'Разбиты 3 шт.' });
  expect(VD_CLAIMS.find(({ rcpt }) => rcpt === 'ПТ-2211')).toMatchObject({
    id: 'ПР-18',
    t: 'Разбиты 3 шт.',
    sum: 31_890,
  });
  expect(NOTIFS.filter(({ tab }) => tab === 'claims').map(({ t }) => t)).toEqual([
    'Претензия ПР-17: Недостача 2 шт. CF-5001',
  ]);
  await restart();
  // ПР-18 was made and stored, yet it belongs to another supplier, so it appears neither in this
  // list nor among the notifications.
  expect(vdClaims().map(({ id }) => id)).toEqual(['ПР-17', 'ПР-14', 'ПР-11']);

  xSetStatus('rcpt', 'ПТ-2213', 'check', { byHand: true });
  xUpdate('rcpt', 'ПТ-2213', { vsd: 'Погашен' });
  act('rcpt', receipt(), 'Принять на склад');
  // Only the 298 that came are added, and the order is closed all the same.
  expect([order().st, stockOf(COFFEE)]).toEqual(['recv', before + 298]);
});

test('choosing an order fills in what it has yet to bring', () => {
  const { id } = orderCables(4);
  const form = xNew('rcpt', {})!;
  $('[data-fk=po] .pick', form.root)!.click();
  const choice = [...document.querySelectorAll<HTMLElement>('.pop [role=option]')].find((el) =>
    el.textContent.includes(id),
  );
  choice!.click();
  // Of the 10 ordered, the task has brought 4, so the form proposes 6.
  expect(xRead(form)).toMatchObject({ po: id, sup: 'PackPro', wh: 'Москва', lines: [{ n: CABLE, q: 6, p: 100 }] });
});

test('receipts and claims follow a supplier that is renamed', () => {
  const [count, claims] = [RCPTS.filter(({ sup }) => sup === 'Arvelo Coffee').length, vdClaims().length];
  xUpdate('supplier', 'sp303', { n: 'Арвело' });
  // Equal counts show that no receipt or claim has lost its supplier through the new name.
  expect([RCPTS.filter(({ sup }) => sup === 'Арвело').length, vdClaims().length]).toEqual([count, claims]);
  expect(PO.some(({ sup }) => sup === 'Арвело')).toBe(true);
});
