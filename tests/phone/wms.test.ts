/*
 * Plays a storekeeper on the phone: picking, receiving, counting and moving goods, scanning,
 * searching and reporting a broken terminal. Before each test the messages are cleared and the
 * task list is opened as the picker. Most tests go through begin(), which opens and starts a task,
 * and enter(), which fills in a line's quantity and returns the last message. Finishing a task is
 * what writes its results to the stock, deliveries or orders, so those are checked after that
 * press.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { DELIVS, ME, NOTIFS, REQS, SKUS, type TaskLine, type WarehouseTask, WTASKS } from '#data';
import { $, $$, A, S, topModal } from '#kit';
import { mgo } from '#phone/shell/navigation.ts';
import { mRender } from '#phone/shell/render.ts';
import { ENT, xCreate, xDelete, xGet, xOpen, xSetStatus, xUpdate } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { drawn } from '../page/drawn.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { said } from '../record-types/by-hand.ts';

beforeEach(() => {
  // Messages left by an earlier test would otherwise turn up in what said() returns.
  for (const el of $$('.toast')) el.remove();
  personaSet('picker', { silent: true });
  start('dashboard', { device: 'mobile' });
  mgo('w_tasks');
});
// The persona outlives a single test, so the owner is put back once at the end.
afterAll(() => personaSet('owner', { silent: true }));

const click = (selector: string) => $(selector)!.click();
const task = (id: string): WarehouseTask => xGet('wtask', id)!;
const stockOf = (sku: string) => xGet('sku', sku)!.qty;
const next = () => text('.m-foot')!;
/**
 * Gives the label of each stop with the last of its class names, which is the one that tells its
 * state, such as "now", "off" or "full".
 */
const stops = () => $$('.w-stop').map((el) => [words($('.num', el)), el.className.split(' ').at(-1)]);

/** Goes to a task and begins it. */
async function begin(id: string): Promise<void> {
  mgo('w_task', id);
  // A task that is already under way has no start button and is merely opened, so this works for
  // either kind.
  if ($('[data-a=wStart]')) click('[data-a=wStart]');
  await drawn();
}

/** Says how many there are of the next line, or of that one, and what the program answers. */
async function enter(q?: number | string, button = 'wQtyOk', i?: number): Promise<string | undefined> {
  // Without an index the program itself picks the next line; with one, that stop is opened, even
  // if it has been entered before.
  click(i === undefined ? '[data-a=wScanNext]' : `.w-stop[data-i="${i}"]`);
  // Without a quantity the field keeps what the dialog proposes.
  if (q !== undefined) $<HTMLInputElement>('#wQty')!.value = String(q);
  click(`[data-a=${button}]`);
  await drawn();
  return said().at(-1);
}

test('the storekeeper has their own tasks alone, the most urgent first', async () => {
  // Collected before any status changes, because the loop below needs the tasks that were open at
  // the start.
  const own = WTASKS.filter(({ who, st }) => who === ME.name && st !== 'done');
  expect($$('.w-card').map(({ dataset }) => dataset.p)).toEqual(['СЗ-4102', 'СЗ-4101', 'СЗ-4105']);
  expect($$('.w-card .pill').map(words)).toEqual(['Срочно', 'В работе', 'Новое']);
  // Without an id the screen shows the most urgent task, the one for order ЗК-48207.
  mgo('w_task');
  expect(text('.m-body h3')).toBe('ЗК-48207');
  // A colleague's.
  mgo('w_task', 'СЗ-4103');
  expect([text('.m-body .empty b'), $('.m-foot button')]).toEqual(['Этого задания у вас нет', null]);
  // From wherever, a task opens where it is worked through, not where one press completes it.
  xOpen('wtask', 'СЗ-4105');
  expect([S.m.screen, S.m.p]).toEqual(['w_task', 'СЗ-4105']);
  for (const { id } of own) xSetStatus('wtask', id, 'done');
  mgo('w_tasks');
  expect(text('.m-body .empty b')).toBe('Все задания выполнены');
  expect($$('.m-few .value').map(words)).toEqual(['0', '14', '99,8%']);
});

test('a picking goes from cell to cell; what is missing stays so, and the head of the warehouse hears of it', async () => {
  mgo('w_task', 'СЗ-4102');
  click('.w-stop');
  expect(said()).toEqual(['Сначала нажмите «Начать задание»']);
  await begin('СЗ-4102');
  expect(said().at(-1)).toBe('Задание начато. Идите к первой ячейке по маршруту');
  expect(stops()[0]).toEqual(['Сейчас: 0/2', 'now']);

  // Nobody has found all of it and too little at once.
  await enter(undefined, 'wShort');
  // The dialog proposed the full plan of 2, which is no shortage, so the press is refused, the
  // dialog stays open and nothing is stored.
  expect([text('.modal .fh'), task('СЗ-4102').lines[0].f]).toEqual(['Укажите, сколько нашли: меньше 2', 0]);
  // One less than the proposed 2 gives 1, and now the shortage is accepted.
  click('[data-a=wQty][data-d="-1"]');
  click('[data-a=wShort]');
  await drawn();
  expect(said().at(-1)).toBe('Недостача отмечена. Начальник склада получил уведомление');
  expect(await enter(5)).toBe('Взято 5 шт. из ячейки B-02-2');
  await enter();
  expect(stops()).toEqual([
    ['Расхождение: 1/2', 'off'],
    ['Готово: 3/3', 'full'],
    ['Готово: 1/1', 'full'],
  ]);
  expect(next()).toBe('Завершить задание');

  // Whoever has confirmed too soon says it again.
  await enter(2, 'wShort', 1);
  // A stop that was already complete can be reopened, and the later entry replaces the earlier
  // one: 2 of 3 instead of 3 of 3.
  expect(stops()[1]).toEqual(['Расхождение: 2/3', 'off']);
  click('[data-a=wFinish]');
  const [{ id, lack, cod }] = DELIVS.filter(({ ord }) => ord === 'ЗК-48207');
  expect(said().at(-1)).toBe(
    `Заказ ЗК-48207 собран, не хватает 2 шт. Создана доставка ${id}, диспетчер назначит курьера`,
  );
  // The courier collects money only for what was picked, 1, 2 and 1 pieces: 24 990 + 5 980 + 18
  // 990 = 49 960. The two missing pieces are listed by name.
  expect([cod, lack]).toEqual([
    24_990 + 2 * 2990 + 18_990,
    'Наушники TWS Pro, чёрные, 1 шт.; Кабель USB-C 2 м, оплётка, 1 шт.',
  ]);
  // The stack is empty as well, so going back can't lead into the finished task.
  expect([S.m.screen, S.m.stack]).toEqual(['w_tasks', []]);
  // The notice isn't among those of the storekeeper who caused it; it appears once the persona is
  // the head of the warehouse.
  expect(NOTIFS.filter(({ rec }) => rec?.[1] === 'СЗ-4102')).toEqual([]);
  personaSet('wh', { silent: true });
  expect(NOTIFS.find(({ rec }) => rec?.[1] === 'СЗ-4102')).toMatchObject({
    t: 'Недостача в ячейке B-02-2',
    d: expect.stringMatching(/^Кабель USB-C 2 м, оплётка: взято 2 из 3, /),
  });
});

test('a receipt brings what was found of one line and the plan of the others, and the order awaits the rest', async () => {
  const cups = () => SKUS.filter(({ n }) => n.startsWith('Стакан')).map(({ qty }) => qty);
  const before = stockOf('CF-5001');
  await begin('СЗ-4101');
  click('.w-stop');
  // The field starts with the planned 40. Entering 10 as a shortage leaves 30 missing, the number
  // in the closing message, and keeps the order in transit.
  expect($<HTMLInputElement>('#wQty')!.value).toBe('40');
  $<HTMLInputElement>('#wQty')!.value = '10';
  click('[data-a=wShort]');
  await drawn();
  await enter();
  click('[data-a=wFinish]');
  expect(said().at(-1)).toBe('Приёмка завершена, не хватает 30 шт. Заказ ЗП-2206 ждёт остальное');
  expect([stockOf('CF-5001') - before, cups(), xGet('po', 'ЗП-2206')!.st]).toEqual([90, [40, 12], 'transit']);
});

test('a count says how far the books are off, and puts them right', async () => {
  await begin('СЗ-4105');
  // While counting, the stop shows a question mark in place of a planned number.
  expect([next(), stops()[0]]).toEqual(['Посчитать ячейку', ['Сейчас: ?', 'now']]);
  expect(await enter()).toBe('Совпадает с учётом');
  // Text without a number counts as 0, and the books have 18 of this article, hence -18.
  expect(await enter('много')).toBe('Расхождение -18 шт. Будет в акте');
  // Spaces between the digits are accepted: 1 241 against 1 240 in the books is +1.
  expect(await enter('1 241')).toBe('Расхождение +1 шт. Будет в акте');
  // The second line is counted again, and 16 - 18 = -2 takes the place of the earlier -18. On
  // finishing, its stock becomes 16.
  expect(await enter(16, 'wQtyOk', 1)).toBe('Расхождение -2 шт. Будет в акте');
  click('[data-a=wFinish]');
  expect(['EL-1042', 'EL-1188', 'EL-1420'].map(stockOf)).toEqual([42, 16, 1241]);
});

test('goods by weight are taken to the gram, and a move leads from one cell to another', async () => {
  const item = xCreate('sku', { sku: 'CF-7001', n: 'Какао', cat: 'Tarvik Café', wh: 'Москва', unit: 'кг', price: 900 });
  // A move keeps both places in the one cell field, joined by an arrow: where the goods are taken
  // from, then where they go.
  const line: TaskLine = { sku: item.sku, n: item.n, cell: 'D-01-1 → B-01-1', q: 2.5, f: 0 };
  const { id } = xCreate('wtask', { kind: 'move', wh: 'Москва', ref: 'Пополнение', who: ME.name, lines: [line] });
  await begin(id);
  expect(text('.w-stop code')).toBe('D-01-1→ B-01-1');
  // A decimal comma is understood. The line stays open with 2.25 of 2.5, so the next entry
  // proposes the remaining 0.25 and completes it.
  await enter('2,25');
  expect(await enter()).toBe('Взято 0,25 кг из ячейки D-01-1');
  expect(next()).toBe('Завершить задание');
});

const CHANGED = 'Задание изменилось: откройте его ещё раз';

// Each row changes the task while the quantity dialog is open. A row without a third element
// expects the general message, by way of the default parameter. Sorting matters because the dialog
// was opened for a line by its position, and that position now holds another article.
test.each<[string, () => unknown, string?]>([
  ['sorted', () => xUpdate('wtask', 'СЗ-4101', { lines: task('СЗ-4101').lines.toReversed() })],
  [
    'given to a colleague',
    () => xUpdate('wtask', 'СЗ-4101', { who: 'Бахтияр Норматов' }),
    'Роль «Кладовщик» работает только со своими записями раздела «Задания склада»',
  ],
  ['put back', () => xUpdate('wtask', 'СЗ-4101', { st: 'new' })],
  ['deleted', () => xDelete('wtask', 'СЗ-4101', { quiet: true })],
])('nothing is entered about a line of a task that others have %s meanwhile', async (_, change, message = CHANGED) => {
  await begin('СЗ-4101');
  click('.w-stop');
  change();
  const now = () => WTASKS.map(({ id, prog }) => `${id}: ${prog}`);
  // Taken after the change, which itself alters the list when the task is deleted; only what the
  // press adds would make a difference.
  const before = now();
  click('[data-a=wQtyOk]');
  expect([said().at(-1), topModal(), now()]).toEqual([message, undefined, before]);
  // No other task has taken its place beneath the thumb.
  await drawn();
  // If the start button of another task appeared here, the next tap of a hurried thumb would begin
  // that one.
  expect($('.m-foot [data-a=wStart]:not([data-id="СЗ-4101"])')).toBeNull();
});

test('a count compares with what the books say when the cell is counted, not when the task was made', async () => {
  await begin('СЗ-4105');
  xUpdate('sku', 'EL-1042', { qty: 45 });
  expect(await enter()).toBe('Совпадает с учётом');
  xUpdate('sku', 'EL-1042', { qty: 40 });
  // Compared with the 40 that the books have now, not with the earlier 45.
  expect(await enter(41, 'wQtyOk', 0)).toBe('Расхождение +1 шт. Будет в акте');
  xUpdate('sku', 'EL-1042', { qty: 30 });
  await enter();
  await enter();
  click('[data-a=wFinish]');
  // The difference is what gets booked, not the number counted: +1 on the 30 that the books have
  // by then gives 31, so changes made since the count aren't lost.
  expect(stockOf('EL-1042')).toBe(31);
});

test('a barcode that was scanned into the quantity is none', async () => {
  await begin('СЗ-4105');
  await enter('460016787');
  // The dialog stays open with its error and no line is marked as done.
  expect([text('.modal .fh'), task('СЗ-4105').prog]).toEqual(['Это штрихкод: укажите количество', '0 из 3']);
});

/** Presses a button again and again, in haste. */
function hammer(selector: string, times: number): void {
  // A browser numbers rapid clicks in `detail`, so 1, 2, 3 looks like haste, whereas click() alone
  // would not. The button is looked up anew each time, in case the screen was redrawn in between.
  for (let detail = 1; detail <= times; detail++)
    $(selector)!.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail }));
}

test('each press on "+", "−" and the scanner counts, while a task is begun once', () => {
  const all = A as Record<string, () => void>;
  // The spies replace the entries of the shared table A, so they count the presses that really
  // reach an action.
  const [scan, begun] = [vi.spyOn(all, 'wScanGo'), vi.spyOn(all, 'wStart')];
  mgo('w_scan');
  hammer('[data-a=wScanGo]', 3);
  mgo('w_task', 'СЗ-4102');
  hammer('[data-a=wStart]', 3);
  expect([scan, begun].map(({ mock }) => mock.calls.length)).toEqual([3, 1]);
  // Draws at once, without waiting for the scheduled redraw, so that the begun task offers its
  // next line.
  mRender();
  click('[data-a=wScanNext]');
  hammer('[data-d="1"]', 5);
  hammer('[data-d="-1"]', 2);
  // The proposed 2, plus 5, minus 2.
  expect($<HTMLInputElement>('#wQty')!.value).toBe('5');
  // The thumb is at the next line already, whose quantity nobody has seen yet.
  click('[data-a=wQtyOk]');
  mRender();
  hammer('[data-a=wScanNext]', 3);
  // Three quick presses open one dialog, that of the second line, and don't enter its proposed
  // quantity.
  expect($$('.modal h2').map(words)).toEqual(['Кабель USB-C 2 м, оплётка']);
});

// Codes are matched regardless of case against the article number, part of the name, the cell and
// the barcode. The last row finds nothing and expects a message instead.
test.each([
  ['hm-2245', 'HM-2245'],
  ['кабель', 'EL-1420'],
  // The article of Saint Petersburg has the same cell.
  ['C-02-2', 'HM-2245'],
  [SKUS[1].bar!, 'EL-1188'],
  ['power', 'EL-1301'],
  ['нет такого', ''],
])('the scanner finds by "%s" the article "%s"', async (code, sku) => {
  mgo('w_scan');
  $<HTMLInputElement>('#wCode')!.value = code;
  click('[data-a=wScanGo]');
  await drawn();
  expect(S.wScan).toBe(sku);
  if (sku) expect(text('.m-body .name small')).toContain(sku);
  else expect(said()).toEqual(['Штрихкод не найден в справочнике']);
});

test('a move that was begun at the scanner keeps its goods', () => {
  mgo('w_find');
  click('[data-s=HM-2245]');
  click('[data-a=wMove]');
  click('.modal [data-a=xSubmit].pri');
  // A new task is put at the front of the list, which is why the first one is the one just made.
  const [made] = WTASKS;
  expect(made).toMatchObject({ kind: 'move', wh: 'Москва', ref: 'Перемещение HM-2245', who: ME.name, st: 'new' });
  expect(made.lines).toEqual([{ sku: 'HM-2245', n: 'Увлажнитель воздуха Aura', cell: 'C-02-2 → B-01-1', q: 7, f: 0 }]);
});

test('goods that several warehouses keep are found with the stock and the cell of each, the own one first', async () => {
  // A copy of a Saint Petersburg article with 3 pieces in Moscow, the storekeeper's own warehouse,
  // so that one search finds both.
  const own = xCreate('sku', { ...xGet('sku', 'HM-2201')!, sku: 'HM-2999', wh: 'Москва', qty: 3 });
  mgo('w_find');
  const input = $<HTMLInputElement>('.find input')!;
  input.value = 'РОБОТ ';
  // Setting the value from code fires no event, so the search has to be told. Capitals and the
  // trailing space must not matter.
  input.dispatchEvent(new Event('input', { bubbles: true }));
  expect($$('.m-body .item .end').map(words)).toEqual(['3Москва', '64Санкт-Петербург']);
  expect($$('.m-body .item').map(({ dataset }) => dataset.s)).toEqual([own.sku, 'HM-2201']);
});

test('IT hears of a broken terminal once, and the storekeeper when it does not', async () => {
  mgo('w_me');
  const { prep } = ENT.req!;
  // Makes creating a request fail, as the storekeeper might meet it.
  ENT.req!.prep = () => {
    throw new Error('no');
  };
  click('[data-a=wBroken]');
  // Put back before anything is asserted, so that a failing expectation can't leave requests
  // broken for later tests.
  ENT.req!.prep = prep;
  expect(said()).toEqual(['Заявка не отправлена. Позвоните в IT']);
  click('[data-a=wBroken]');
  const [{ id, dept, cat, pri, who }] = REQS;
  expect(said().at(-1)).toBe(`Заявка ${id} в IT. Возьмите запасной ТСД у начальника смены`);
  expect([dept, cat, pri, who]).toEqual(['IT', 'Поломка', 'high', ME.name]);
  click('[data-a=wBroken]');
  // The third press answers with the number of the existing request, and no newer one stands in
  // front of it.
  expect([said().at(-1), REQS[0].id]).toEqual([`Заявка ${id} уже в IT`, id]);
});
