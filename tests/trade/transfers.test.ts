/*
 * Checks how stock follows goods that move between warehouses or go back to a supplier. Records
 * are moved on by the labels of their actions and read back by id, while quantities come straight
 * from the stock list. The sums count from an opening stock of 140 sets of dishes and 42
 * headphones in Moscow, and each step builds on the one before.
 */
import { expect, test } from 'vitest';
import { MOVES, SKUS, type SupplierReturn, type Transfer } from '#data';
import '#record-types/stock/stock-item.ts';
import '#record-types/supply/supplier.ts';
import { undo, xCreate, xDelete, xGet, xSetField, xSetStatus, xUpdate } from '#records';
import '#trade/warehouse/supplier-return.ts';
import '#trade/warehouse/transfer.ts';
import { act, said } from '../record-types/by-hand.ts';
import '../records/anew.ts';
import { restart } from '../records/restart.ts';

const DISHES = 'Набор посуды, 12 предметов';
const HEADPHONES = 'Наушники TWS Pro, чёрные';

/**
 * An item that a warehouse doesn't list gives undefined, which the tests tell apart from 0, an
 * item listed with nothing left.
 */
const stock = (name: string, ...cities: string[]) =>
  cities.map((city) => SKUS.find(({ n, wh }) => n === name && wh === city)?.qty);

const transfer = (values: Partial<Transfer> = {}): Transfer =>
  xCreate('move', { from: 'Москва', to: 'Казань', lines: [{ n: DISHES, q: 40, p: 1 }], ...values });
const now = (type: 'move' | 'retsp', { id }: { id: string }) => xGet(type, id)!;

test('goods leave the one warehouse when they are sent and reach the other when they are accepted; an undo brings them back', async () => {
  const r = transfer();
  const both = () => stock(DISHES, 'Москва', 'Казань');
  expect(both()).toEqual([140, undefined]);
  act('move', r, 'Отправить');
  expect([both(), now('move', r).st]).toEqual([[100, undefined], 'transit']);
  undo();
  expect([both(), now('move', r)]).toEqual([[140, undefined], expect.objectContaining({ st: 'new', snt: '' })]);
  act('move', r, 'Отправить');
  await restart();
  act('move', now('move', r), 'Принять на складе');
  expect(both()).toEqual([100, 40]);
  // Undoing the acceptance takes back that step alone: the 40 sets are on their way again, and
  // Kazan keeps its item at 0.
  undo();
  expect(both()).toEqual([100, 0]);
  act('move', now('move', r), 'Принять на складе');
  // Deleting an accepted transfer reverses both ends: 100 + 40 in Moscow, 40 - 40 in Kazan.
  xDelete('move', r.id);
  expect(both()).toEqual([140, 0]);
});

test('goods that come to a warehouse bring its item back from the trash', () => {
  const send = () => {
    const r = transfer();
    for (const label of ['Отправить', 'Принять на складе']) act('move', now('move', r), label);
  };
  send();
  xDelete('sku', SKUS.find(({ n, wh }) => n === DISHES && wh === 'Казань')!.sku);
  expect(stock(DISHES, 'Москва', 'Казань')).toEqual([100, undefined]);
  send();
  // 80 is the 40 that the deleted item held plus 40 new ones; an item made afresh would show 40.
  expect(stock(DISHES, 'Москва', 'Казань')).toEqual([60, 80]);
});

// Each line alone would fit, but 100 + 41 = 141 exceeds 140, so lines of the same item have to be
// added up. In the second row one bad line holds back the whole transfer.
test.each([
  ['more than there is, in two lines', [DISHES, 100], [DISHES, 41], `${DISHES}: на складе только 140`],
  [
    'what another warehouse keeps',
    [DISHES, 1],
    ['Велотренажёр складной', 1],
    'Велотренажёр складной: на складе Москва этого товара нет',
  ],
] as const)('nobody sends %s', (_, one, other, message) => {
  const r = transfer({ lines: [one, other].map(([n, q]) => ({ n, q, p: 1 })) });
  act('move', r, 'Отправить');
  expect([now('move', r).st, said().at(-1), ...stock(DISHES, 'Москва')]).toEqual(['new', message, 140]);
});

test('each transfer has a waybill of its own, also when others are deleted', () => {
  act('move', xGet('move', 'ПМ-512')!, 'Отправить');
  const [one, other] = [transfer(), transfer()];
  act('move', one, 'Отправить');
  xDelete('move', one.id);
  act('move', other, 'Отправить');
  // The deleted transfer is added by hand, so that its number, if given out again, would show as a
  // duplicate.
  const numbers = [...MOVES, one].map(({ snt }) => snt);
  expect(xGet('move', 'ПМ-512')!.snt).toBe('ЭТрН 2032003');
  expect(new Set(numbers).size).toBe(numbers.length);
  expect(xSetField('move', transfer().id, 'to', 'Москва')).toBe('Склад получения совпадает со складом отправки');
});

test('what goes back to a supplier leaves the stock once it is sent, and no other way leads there', () => {
  const back = (q: number): SupplierReturn =>
    xCreate('retsp', { sup: 'Shenzhen Vorael', wh: 'Москва', lines: [{ n: HEADPHONES, q, p: 1 }] });
  const r = back(40);
  // The status can't be set to sent by hand: the return stays a draft and all 42 remain.
  xSetStatus('retsp', r.id, 'sent', { byHand: true });
  expect([now('retsp', r).st, ...stock(HEADPHONES, 'Москва')]).toEqual(['draft', 42]);
  act('retsp', r, 'Отправить поставщику');
  expect([now('retsp', r).st, ...stock(HEADPHONES, 'Москва')]).toEqual(['sent', 2]);
  // Only 2 are left, so a return of 3 is refused and stays a draft.
  const second = back(3);
  act('retsp', second, 'Отправить поставщику');
  expect([now('retsp', second).st, ...stock(HEADPHONES, 'Москва')]).toEqual(['draft', 2]);
  xSetStatus('retsp', r.id, 'done', { byHand: true });
  expect(stock(HEADPHONES, 'Москва')).toEqual([2]);
  xUpdate('supplier', 'sp301', { n: 'Vorael' });
  expect(now('retsp', r)).toMatchObject({ st: 'done', sup: 'Vorael' });
});
