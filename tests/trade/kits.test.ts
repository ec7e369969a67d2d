/*
 * Carries out kit records through the actions a user has, then reads the quantities in the stock
 * list and the last message shown. Status and stock move together: doing a kit takes or brings
 * goods, and undoing or deleting it reverses just what was moved. СБ-19 comes with the demo data,
 * while the other kits are made by a helper with a single line.
 */
import { expect, test } from 'vitest';
import '#record-types/stock/stock-item.ts';
import { ENT, undo, xCheckOne, xCreate, xDelete, xGet, xSetStatus } from '#records';
import '#trade/warehouse/kit.ts';
import { act, said } from '../record-types/by-hand.ts';
import '../records/anew.ts';
import { restart } from '../records/restart.ts';

const COFFEE = 'CF-5001';
const stock = (...items: string[]) => items.map((sku) => xGet('sku', sku)!.qty);
const kit = (kind: 'Сборка' | 'Разборка', sku: string, q: number) =>
  xCreate('kit', { kind, n: 'Набор', wh: 'Москва', qty: 1, st: 'new', lines: [{ n: xGet('sku', sku)!.n, q, p: 1 }] });

test('an assembly takes its lines from the stock, whatever the number of kits', async () => {
  const r = xGet('kit', 'СБ-19')!;
  act('kit', r, 'Выполнить');
  expect([r.st, stock(COFFEE, 'CF-5002')]).toEqual(['done', [46, 11]]);
  expect(said().at(-1)).toBe('Комплекты собраны и доступны к продаже');
  await restart();
  expect(stock(COFFEE, 'CF-5002')).toEqual([46, 11]);
  // The 40 and the 1 that were taken come back even after a restart, so the kit has to keep what
  // it took.
  xDelete('kit', 'СБ-19');
  expect(stock(COFFEE, 'CF-5002')).toEqual([86, 12]);
});

test('what is missing is neither taken nor given back', () => {
  const r = kit('Сборка', COFFEE, 100);
  act('kit', r, 'Выполнить');
  expect(stock(COFFEE)).toEqual([0]);
  expect(said().at(-1)).toBe('Списано не всё: на складе было меньше. Кофе в зёрнах, эфиопия 1 кг: 86 из 100');

  const next = kit('Сборка', COFFEE, 1);
  act('kit', next, 'Выполнить');
  expect([next.st, said().at(-1)]).toEqual(['new', 'Склад Москва: ни одной из позиций нет в наличии']);
  // The refused second kit left nothing to undo, so this reverts the first one. It gives back the
  // 86 taken, not the 100 asked for.
  undo();
  expect([r.st, stock(COFFEE)]).toEqual(['new', [86]]);
});

test('what a kit was made of comes into the warehouse where it is taken apart', () => {
  const cups = xGet('sku', 'CF-5002')!;
  const before = ENT.sku!.rows().length;
  act('kit', kit('Разборка', cups.sku, 3), 'Выполнить');
  // Found by name, since the parts get a row of their own in Москва while the twelve in
  // Санкт-Петербург stay untouched.
  const there = ENT.sku!.rows().filter(({ n }) => n === cups.n);
  expect(there.map(({ wh, qty }) => [wh, qty])).toEqual([
    ['Москва', 3],
    ['Санкт-Петербург', 12],
  ]);
  expect(ENT.sku!.rows()).toHaveLength(before + 1);
  expect(said().at(-1)).toBe('Комплект разобран, комплектующие вернулись на склад');
});

test('a kit that is done stands still, and none consists of nothing', () => {
  // Works on a copy of the record, so nothing is changed; an empty message means that the value is
  // accepted.
  const wrong = (k: string, value: unknown) => xCheckOne('kit', { ...xGet('kit', 'СБ-19')! }, ENT.kit!.F[k]!, value);
  expect([wrong('qty', 0), wrong('qty', 5)]).toEqual(['Не меньше 1', '']);
  act('kit', xGet('kit', 'СБ-19')!, 'Выполнить');
  for (const k of ['kind', 'n', 'qty', 'wh', 'date', 'lines'])
    expect(wrong(k, 5), k).toBe('Это поле уже нельзя изменить');
  xSetStatus('kit', 'СБ-19', 'new', { byHand: true });
  expect(stock(COFFEE)).toEqual([46]);
});
