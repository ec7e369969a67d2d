/*
 * Puts customer orders through the record API and checks what is derived from their fields. The
 * demo store is loaded once and reset before each test, with only Date faked so that the day can
 * be moved by hand. The return test drives the real form in the page, so dialogs left over from an
 * earlier test have to be closed first.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { NOTIFS, ORDERS, type Order } from '#data';
import { $, addDays, sum, topModal } from '#kit';
import { ordPayOpts } from '#record-types/supply/order.ts';
import { DB, formOf, undo, xCreate, xDup, xGet, xSet, xSetStatus, xUpdate } from '#records';
import { closeAll } from '#shell';
import { restart } from '../records/restart.ts';

beforeAll(() => {
  vi.useFakeTimers({ toFake: ['Date'] });
  return DB.init();
});
beforeEach(async () => {
  closeAll();
  DB.reset();
  await DB.flush();
});
afterAll(() => void vi.useRealTimers());

test('the goods of the demo orders come to their amounts', () => {
  for (const { id, lines, sum: total, items } of ORDERS) {
    expect([sum(lines.map(({ q, p }) => q * p)), lines.length], id).toEqual([total, items]);
  }
});

test('an order is worth its goods, whenever they change', () => {
  // 3 × 99.9 is 299.7, stored as 300; items counts lines, not pieces. The second line makes 749.7,
  // stored as 750.
  const r = xCreate('order', { cust: 'Анна', lines: [{ n: 'Чай', q: 3, p: 99.9 }] });
  expect(r).toMatchObject({ id: 'ЗК-48211', sum: 300, items: 1 });
  xUpdate('order', r.id, { lines: [...r.lines, { n: 'Кружка', q: 1, p: 450 }] });
  expect(r).toMatchObject({ sum: 750, items: 2 });
});

test('a return asks why and how much first; taken back, it keeps the answers', () => {
  const { id, st, sum: total } = ORDERS[0];
  const before = NOTIFS.length;
  xSetStatus('order', id, 'ret');
  expect(xGet('order', id)?.st).toBe(st);
  const form = topModal()!;
  $('[data-a=xAskOk]', form)!.click();
  expect(form.textContent).toContain('Заполните поле');
  xSet(formOf(form)!, 'retSum', total + 1);
  $('[data-a=xAskOk]', form)!.click();
  expect(form.textContent).toContain('Не больше суммы заказа');
  // Zero counts as an answer, unlike the blank field that was refused above. The reason is never
  // set here, so 'Брак' comes from the form itself.
  xSet(formOf(form)!, 'retSum', 0);
  $('[data-a=xAskOk]', form)!.click();
  expect(xGet('order', id)).toMatchObject({ st: 'ret', retWhy: 'Брак', retSum: 0 });
  expect([NOTIFS.length, NOTIFS[0].t]).toEqual([before + 1, `Возврат по заказу ${id}`]);
  expect(NOTIFS[0].d).toContain(String(Math.round(total / 1000)));

  const copy = xDup('order', id) as unknown as Order;
  expect([copy.st, copy.retWhy]).toEqual(['new', undefined]);
  // Even after the copy, this takes back the return: the old status is there again while retWhy
  // stays.
  undo();
  expect(xGet('order', id)).toMatchObject({ st, retWhy: 'Брак' });
});

test('an order says on the next day that it was made yesterday', async () => {
  const { id, t } = xCreate('order', { cust: 'Анна', note: 'Позвонить за час' });
  await restart(() => vi.setSystemTime(addDays(new Date(), 1)));
  expect(xGet('order', id)).toMatchObject({ t: t.replace('сегодня', 'вчера'), note: 'Позвонить за час' });
});

test('an order keeps a way to pay that is no longer offered', () => {
  // Five ways are offered, so slice(4) shows the last of them and the unknown one added behind it.
  expect(ordPayOpts({ pay: 'Баллы' }).slice(4)).toEqual(['Безнал по счёту', 'Баллы']);
  expect(ordPayOpts({ pay: 'СБП' })).toHaveLength(5);
});
