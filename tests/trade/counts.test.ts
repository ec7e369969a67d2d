/*
 * Drives stock counts and the write-offs that come of them, by keys, by buttons and by direct
 * changes of status. A count holds for an item what was expected (`exp`) and what was found
 * (`fact`); finishing it drafts documents for the differences, and stock moves when such a
 * document is approved and then posted. `written` finds these documents by their `basis`, and
 * `post` takes them through both steps. The keyboard helpers work on whatever has the focus now,
 * so a test has to open the count before it types.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { INVS, PERMS, SKUS, type StockCount, WOFFS, type WriteOff } from '#data';
import { $, $$, addDays, dDiff, today0, topModal } from '#kit';
import '#kit/styles.css';
import '#modules/erp/erp.ts';
import '#modules/styles.css';
import '#record-types/stock/stock-item.ts';
import '#record-types/warehouse/task.ts';
import { DB, undo, XS, xCreate, xGet, xMeta, xOpen, xSetStatus, xUpdate } from '#records';
import '#records/styles.css';
import '#shell/styles.css';
import '#trade/styles.css';
import '#trade/warehouse/counts/stock-count.ts';
import '#trade/warehouse/whdocs.ts';
import '#trade/warehouse/write-off.ts';
import { drawn } from '../page/drawn.ts';
import { words } from '../page/read.ts';
import { start } from '../page/start.ts';
import { act, offered, said } from '../record-types/by-hand.ts';
import '../records/anew.ts';
import { restart } from '../records/restart.ts';

beforeEach(() => start('erp', { wh: 'all' }));

const stock = (sku: string) => xGet('sku', sku)!.qty;
const item = ({ items }: StockCount, sku: string) => items.find((one) => one.sku === sku)!;
/**
 * The newest document comes first in `WOFFS`, so reversing gives the order of making: the shortage
 * before the surplus.
 */
const written = ({ id }: StockCount): WriteOff[] => WOFFS.filter(({ basis }) => basis === id).reverse();

/** A count of a whole warehouse. */
const count = (values: Partial<StockCount>): StockCount =>
  xCreate('invent', { date: 'сегодня', wh: 'Москва', zone: 'Весь склад', who: 'Гузель Мингазова', ...values });

/** Approves and posts what a count has drafted. */
function post(documents: readonly WriteOff[]): void {
  // A draft is not offered 'Провести', so the approval has to come first.
  for (const doc of documents) for (const label of ['Утвердить', 'Провести']) act('woff', doc, label);
}

/** Types as people and scanners do. */
const type = (text: string) => userEvent.keyboard(text);
const field = () => document.activeElement as HTMLInputElement;
/**
 * Gives undefined when the focus is outside a row, as on the button that finishes the count.
 */
const at = () => field().closest('tr')?.dataset.id;

test('five hundred items are counted by keys alone, and nothing of it gets lost', async () => {
  const [{ sup }] = SKUS;
  for (let i = 0; i < 500; i++)
    xCreate(
      'sku',
      {
        sku: `ZZ-${1000 + i}`,
        n: `Товар ${i}`,
        cat: 'Дом',
        wh: 'Казань',
        qty: 10,
        min: 0,
        price: 100,
        cost: 50,
        sup,
        bar: `${46_000_000 + i}`,
      },
      { silent: true, end: true },
    );
  const r = count({ wh: 'Казань', st: 'count' });
  xOpen('invent', r.id);
  const history = xMeta('invent', r.id).h.length;

  // A scanner needs no field, and leaves the quantity before it as it was.
  await type('46000250{Enter}');
  expect([at(), field().value]).toEqual(['ZZ-1250', '']);
  await type('12{Enter}');
  expect(at()).toBe('ZZ-1251');
  // The arrow saves 7 for ZZ-1251 and goes back with the whole 12 selected, so the next key would
  // replace it.
  await type('7{ArrowUp}');
  expect([at(), field().selectionStart, field().selectionEnd]).toEqual(['ZZ-1250', 0, 2]);
  // The scanned digits overwrite the selected 12 in the field, but Enter takes them for the code
  // of ZZ-1498, and the 12 comes back.
  await type('46000498{Enter}');
  expect([at(), item(r, 'ZZ-1250').fact]).toEqual(['ZZ-1498', 12]);
  expect($<HTMLInputElement>('[data-id=ZZ-1250] input')!.value).toBe('12');
  await type('zz-1499{Enter}9{Enter}');
  expect([item(r, 'ZZ-1498').fact, item(r, 'ZZ-1499').fact]).toEqual([undefined, 9]);
  // The last one leads back to the first.
  expect(at()).toBe(r.items[0].sku);

  // What is typed changes its own line alone, whatever else happens meanwhile.
  await type('46000300{Enter}1');
  // The pauses let the sheet be drawn between the keys of 105; a field that was replaced meanwhile
  // would lose its digits or the focus.
  await drawn();
  await type('0');
  const changed = new Set<HTMLElement | null>();
  const watch = new MutationObserver((all) => {
    // A change of text has a text node as its target, which has no `closest`, so its parent is
    // asked. A change outside the rows would show up as undefined in the list.
    for (const { target } of all)
      changed.add((target instanceof Element ? target : target.parentElement)!.closest('tr'));
  });
  watch.observe($('count-sheet tbody')!.parentElement!, { subtree: true, childList: true, characterData: true });
  await type('5');
  await drawn();
  expect([...changed].map((row) => row?.dataset.id)).toEqual(['ZZ-1300']);
  watch.disconnect();
  xUpdate('sku', 'ZZ-1301', { qty: 4 });
  await drawn();
  expect([at(), field().value]).toEqual(['ZZ-1300', '105']);
  expect($$('count-sheet tbody tr').length).toBeLessThan(200);
  expect(xMeta('invent', r.id).h).toHaveLength(history);

  // No Enter follows the 105 of ZZ-1300, yet it is expected after the restart, so a quantity has
  // to be kept while it is typed.
  await restart();
  expect(INVS[0].items.filter(({ fact }) => fact !== undefined)).toEqual([
    { sku: 'ZZ-1250', exp: 10, fact: 12 },
    { sku: 'ZZ-1251', exp: 10, fact: 7 },
    { sku: 'ZZ-1300', exp: 10, fact: 105 },
    { sku: 'ZZ-1499', exp: 10, fact: 9 },
  ]);
});

test('what is sold before an item is counted is no shortage, and what is sold later stays sold', async () => {
  const r = count({ st: 'plan' });
  expect(r.items).toHaveLength(7);
  act('invent', r, 'Начать пересчёт');
  // Stock goes from 42 to 40 before the item is counted, so 39 found is a shortage of 1. The later
  // fall to 35 leaves that alone: posting takes 1 from 35 and gives 34, not 39.
  xUpdate('sku', 'EL-1042', { qty: stock('EL-1042') - 2 });
  xOpen('invent', r.id);
  await type('el-1042{Enter}39{Enter}');
  expect(item(r, 'EL-1042')).toMatchObject({ exp: 40, fact: 39 });
  xUpdate('sku', 'EL-1042', { qty: 35 });

  act('invent', r, 'Завершить пересчёт');
  expect(said().at(-1)).toBe('Найдено расхождений: 1. Проверьте и оформите результаты. Не посчитано позиций: 6');
  act('invent', r, 'Оформить результаты');
  const [missing] = written(r);
  expect(written(r)).toHaveLength(1);
  expect(missing).toMatchObject({ kind: 'Списание недостач', st: 'draft', lines: [{ sku: 'EL-1042', q: 1 }] });
  expect(stock('EL-1042')).toBe(35);
  post([missing]);
  expect(stock('EL-1042')).toBe(34);
});

test.each([
  ['task', 'count'],
  ['count', 'task'],
] as const)('a warehouse task and a count write off the same shortage once: the %s before the %s', (...order) => {
  const r = xGet('invent', 'ИН-77')!;
  // The count finds the same 40 that the task leaves in stock, so whichever step comes second must
  // not move the item again. EL-1188 ends at 17 in both orders.
  Object.assign(item(r, 'EL-1042'), { fact: 40 });
  const steps = {
    task: () => xSetStatus('wtask', 'СЗ-4105', 'done'),
    count() {
      for (const st of ['check', 'done']) xSetStatus('invent', r.id, st);
      post(written(r));
    },
  };
  for (const step of order) {
    steps[step]();
    expect(stock('EL-1042')).toBe(40);
  }
  expect(stock('EL-1188')).toBe(17);
});

test('the results of a count are one document of shortages and one of surpluses, until they are taken back', () => {
  const r = xGet('invent', 'ИН-77')!;
  act('invent', r, 'Завершить пересчёт');
  expect(said().at(-1)).toBe('Найдено расхождений: 2. Проверьте и оформите результаты');
  act('invent', r, 'Оформить результаты');
  expect(said().at(-1)).toBe('Оформлено: списание СП-206, оприходование СП-207. Утвердит начальник склада');
  expect(written(r).map(({ kind, lines }) => [kind, lines[0].sku, lines[0].q])).toEqual([
    ['Списание недостач', 'EL-1188', 1],
    ['Оприходование излишков', 'EL-1420', 3],
  ]);
  undo();
  expect([r.st, written(r)]).toEqual(['check', []]);

  act('invent', r, 'Оформить результаты');
  // The button is fetched while the documents are still drafts. Once one of them is approved,
  // pressing it changes nothing: the count stays done and both documents stay.
  const takeBack = $$('.toast button').find((button) => words(button) === 'Отменить')!;
  xSetStatus('woff', written(r)[0].id, 'appr');
  takeBack.click();
  expect([r.st, written(r).length]).toEqual(['done', 2]);
});

// With 7 in stock, a write-off of 10 moves 7 and says so, one of 3 moves all of it, and a surplus
// of 3 is added.
test.each([
  ['Порча', 10, -7, 'Списано не всё: на складе было меньше. Увлажнитель воздуха Aura: 7 из 10'],
  ['Пересортица', 3, -3, 'Проведено: остатки изменены, проводка уйдёт в 1С'],
  ['Оприходование излишков', 3, 3, 'Проведено: остатки изменены, проводка уйдёт в 1С'],
] as const)('%s of %i moves %i when it is posted, and only then', (kind, q, moved, message) => {
  const { n } = xGet('sku', 'HM-2245')!;
  const r = xCreate('woff', {
    date: 'сегодня',
    kind,
    wh: 'Москва',
    basis: 'Акт',
    lines: [{ n, q, p: 100 }],
    st: 'draft',
  });
  expect(offered('woff', r)).not.toContain('Провести');
  act('woff', r, 'Утвердить');
  expect([r.sum, stock('HM-2245')]).toEqual([q * 100, 7]);
  act('woff', r, 'Провести');
  expect([stock('HM-2245'), said().at(-1)]).toEqual([7 + moved, message]);
  undo();
  expect([r.st, stock('HM-2245')]).toEqual(['appr', 7]);
});

test('what was counted stays what it was on that day', async () => {
  xOpen('invent', 'ИН-77');
  // No Enter follows, so the 11 has to outlast the change of day just as it was typed.
  await type('el-1188{Enter}11');
  // Just `Date` is faked, so timers go on. The clock has to move before `DB.newDay`, and the
  // second call after `useRealTimers` brings the records back to today for later tests.
  vi.useFakeTimers({ toFake: ['Date'], now: addDays(today0(), 1) });
  DB.newDay();
  const r = xGet('invent', 'ИН-77')!;
  expect([dDiff(r.date), item(r, 'EL-1188')]).toEqual([-1, { sku: 'EL-1188', exp: 18, fact: 11 }]);
  vi.useRealTimers();
  DB.newDay();
});

test('while a count goes on, others read it', () => {
  XS.asRole = PERMS.ERP.indexOf('read');
  xOpen('invent', 'ИН-77');
  expect(words($('count-sheet [data-id=EL-1188]'))).toBe('Смарт-часы Fit 5EL-1188 18 17 −1');
  expect($('count-sheet input')).toBeNull();
  // The role is shared state and would leave later tests without the right to count.
  XS.asRole = null;
});

test('the warehouse starts a count of what it has chosen', async () => {
  await page.getByRole('button', { name: 'Инвентаризация' }).click();
  await page.getByLabelText('Категории').selectOptions('Красота');
  await page.getByLabelText('Склад', { exact: true }).last().selectOptions('Казань');
  await page.getByRole('button', { name: 'Начать инвентаризацию' }).click();
  expect(words(topModal())).toContain('На этом складе таких товаров нет');
  await page.getByLabelText('Категории').selectOptions('Дом');
  await page.getByLabelText('Склад', { exact: true }).last().selectOptions('Москва');
  await page.getByRole('button', { name: 'Начать инвентаризацию' }).click();
  expect(INVS[0]).toMatchObject({
    id: 'ИН-78',
    wh: 'Москва',
    zone: 'Дом',
    st: 'count',
    items: [{ sku: 'HM-2245' }, { sku: 'HM-2290' }],
  });
  expect(words($('.drawer'))).toContain('Посчитано 0 из 2');
});

test('a code that is scanned behind a quantity neither changes it nor gets lost', async () => {
  const r = xGet('invent', 'ИН-77')!;
  const { bar } = xGet('sku', 'EL-1420')!;
  xUpdate('sku', 'BT-4120', { bar: '00123457' });
  xOpen('invent', r.id);
  // The quantity and the code arrive as one string of digits in the field of HM-2245: the 5 stays
  // there and the rest leads to EL-1420.
  await type(`hm-2245{Enter}5${bar}{Enter}`);
  expect([at(), item(r, 'HM-2245').fact]).toEqual(['EL-1420', 5]);
  // With its leading zeros this is the code of BT-4120, not the quantity 123457, and EL-1420 keeps
  // its 1243.
  await type('00123457{Enter}');
  expect([at(), item(r, 'EL-1420').fact]).toEqual(['BT-4120', 1243]);
  await type('74600{Tab}');
  expect(item(r, 'BT-4120').fact).toBe(74_600);
  // What the count doesn't have leaves the quantity as it was.
  await type(`el-1188{Enter}12${bar}0{Enter}{Tab}`);
  expect(item(r, 'EL-1188')).toMatchObject({ exp: 18, fact: 17 });
  expect($<HTMLInputElement>('count-sheet [data-id=EL-1188] input')!.value).toBe('17');
});

test('what lies where nobody has expected it belongs to the count, and the last quantity leads to its end', async () => {
  const r = xGet('invent', 'ИН-77')!;
  xOpen('invent', r.id);
  // Another warehouse keeps it.
  await type('sp-6107{Enter}');
  expect(at()).toBeUndefined();
  // The count did not have this item, so it is added at the end, with the 140 in stock as the
  // expected quantity.
  await type('hm-2290{Enter}141{Enter}');
  expect(r.items.at(-1)).toMatchObject({ sku: 'HM-2290', exp: 140, fact: 141 });
  expect(words(field())).toBe('Завершить пересчёт');
});

test.each([
  ['drafted', false],
  ['posted', true],
])('a shortage that two counts have found is written off once, also when the first document is %s', (_, isPosted) => {
  const [one, other] = [0, 1].map(() =>
    count({
      items: [
        { sku: 'CF-5001', exp: 86, fact: 80 },
        { sku: 'HM-2290', exp: 140, fact: 141 },
      ],
      st: 'check',
    }),
  );
  // The first count is short of 86 − 80 = 6 and this one of 86 − 78 = 8, so its document may take
  // just 2 more. The surplus of 1 is in both and comes in once: 140 + 1 = 141.
  other.items[0].fact = 78;
  act('invent', one, 'Оформить результаты');
  if (isPosted) post(written(one));
  act('invent', other, 'Оформить результаты');
  expect(said().at(-1)).toBe(
    'Оформлено: списание СП-208, уже было оформлено расхождений: 1. Утвердит начальник склада',
  );
  post([...written(one), ...written(other)].filter(({ st }) => st === 'draft'));
  expect([stock('CF-5001'), stock('HM-2290')]).toEqual([78, 141]);
});
