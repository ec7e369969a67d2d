/*
 * Receipts are opened in a modal and what it says is compared word for word. A test either hands a
 * receipt straight to showReceipt or runs the posShow action with an id, which picks the receipt
 * out of POS_RC. That array and the company ЮЛ-02 are shared by the tests and changed by them, so
 * one hook refills the array before each test and another gives the company its fields back
 * afterwards.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { KS_PTS, POS_RC, type Receipt, ruOrg } from '#data';
import { showReceipt } from '#industries/pos/receipts/receipt.ts';
import { $, $$, run, topModal } from '#kit';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';

/**
 * Cloned while the module loads, before a test has changed anything in POS_RC.
 */
const seeds = structuredClone(POS_RC);
const sums = () => $$('.receipt dl > div').map((row) => [...row.children].map(words).join(': '));

function use(action: string, id: string): unknown {
  const button = document.createElement('button');
  button.dataset.id = id;
  return run(action, button);
}

/** Cash for a coffee in Saint Petersburg, with a club card. */
const sale = (more: Partial<Receipt> = {}): Receipt => ({
  id: 'Ч-М-034184',
  shift: 'КС-5118',
  no: 132,
  at: new Date(2027, 0, 5, 9, 7).getTime(),
  pt: KS_PTS[2],
  vat: '5',
  lines: [
    { n: 'Капучино 300 мл', q: 2, p: 250 },
    { n: 'Пиво', q: 1, p: 500, mark: true, vol: 0.5 },
  ],
  sum: 930,
  disc: 70,
  pay: 'Наличные',
  by: 'cash',
  got: 1000,
  fp: '1234567890',
  card: 'Гордей Вельяминов',
  cashier: 'Артём Гусельников',
  ...more,
});

beforeEach(() => {
  // The array is refilled in place, because importers share this one array. Cloning the seeds
  // again keeps a rate that is written into a receipt from reaching the next test.
  POS_RC.splice(0, POS_RC.length, ...structuredClone(seeds));
  start('pos');
});

const seeded = { ...ruOrg('ЮЛ-02') };
afterEach(() => Object.assign(ruOrg('ЮЛ-02'), seeded));

test('who has paid in cash sees what comes back, and which branch has sold', () => {
  showReceipt(sale(), true);
  expect([text('.modal h2'), text('.modal header p')]).toEqual(['Оплачено', 'Наличные · сдача 70 ₽']);
  expect($$('.receipt header p').map(words)).toEqual([
    'КАССОВЫЙ ЧЕК · ПРИХОД',
    'ООО «Тарвик Кофе Москва», ИНН 7710482136',
    'Обособленное подразделение в Санкт-Петербурге, КПП 780145001',
    KS_PTS[2],
    'СНО: УСН «доходы минус расходы» 15%',
    'Смена КС-5118 · Чек № 132 · 05.01.2027, 09:07',
  ]);
  expect($$('.receipt li').map(words)).toEqual([
    'Капучино 300 мл2 × 250 ₽ · НДС 5%500 ₽',
    '[М+] Пиво1 × 500 ₽ · НДС 5% · ЕГАИС500 ₽',
  ]);
  // The lines come to 2 × 250 + 500 = 1000, less 70 makes 930, and 1000 in cash leaves 70 to give
  // back. VAT is contained in the sum, not added to it: 930 × 5 / 105 = 44.29.
  expect(sums()).toEqual([
    'Скидка · Гордей Вельяминов: −70 ₽',
    'ИТОГ: 930 ₽',
    'Сумма НДС 5%: 44,29 ₽',
    'НАЛИЧНЫМИ: 1 000 ₽',
    'Сдача: 70 ₽',
  ]);
  // The number after ФД is the tail of the id without its leading zeros: 034184 gives 34184, as
  // 002323 gives 2323 below.
  expect(words($('.receipt footer'))).toMatch(/ФД 34184ФП 1234567890.*коды выведены из оборота$/);
  expect(document.activeElement).toBe($('.modal footer .pri'));

  // One of an older version, which knew of no shift, and named a business in place of its company.
  const old = { id: 'Ч-002323', shift: undefined, no: undefined, pt: 'Склад, Подольск', org: 'logistics' };
  showReceipt(sale({ ...old, pay: 'Карта', by: 'card', got: 0, disc: 0, vat: '0', ret: 'КС-5118' }));
  expect([words($('h2', topModal())), $('header p', topModal()!.firstElementChild!)]).toEqual(['Чек Ч-002323', null]);
  expect(words($('.receipt', topModal()))).toMatch(
    /ПРИХОД · возвращёнООО «Тарвик Логистик Рус».* · без НДС.*ИТОГ930 ₽ ?БЕЗНАЛИЧНЫМИ · Карта930 ₽ ?Кассир.*ФД 2323/,
  );
});

test('a receipt keeps the VAT rate that it was first shown with', () => {
  const [{ id }] = POS_RC;
  Object.assign(ruOrg('ЮЛ-02'), { vat: '0' });
  use('posShow', id);
  expect(sums()).not.toContainEqual(expect.stringContaining('НДС'));
  Object.assign(ruOrg('ЮЛ-02'), { vat: '5' });
  // The company is at 5 by now, yet the receipts from before keep 0. Only the one added next,
  // which brings no rate, takes 5.
  expect(POS_RC.map(({ vat }) => vat)).toEqual([0, 0, 0, 0]);
  POS_RC.unshift(sale({ vat: undefined }));
  use('posShow', 'Ч-М-034184');
  expect(POS_RC.map(({ vat }) => vat)).toEqual([5, 0, 0, 0, 0]);
});
