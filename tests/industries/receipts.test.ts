import { afterEach, beforeEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { KS_PTS, POS_RC, type Receipt, ruOrg } from '#data';
import { posReceipt } from '#industries/pos/receipts/receipt.ts';
import { $, $$, run, topModal } from '#kit';
import { text, words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import { start } from '../page/start.ts';

const seeds = structuredClone(POS_RC);
const sums = () => $$('.receipt dl > div').map((row) => [...row.children].map(words).join(': '));

function use(action: string, id: string): unknown {
  const button = document.createElement('button');
  button.dataset.id = id;
  return run(action, button);
}

/** Cash for a coffee in Saint Petersburg, with a club card. */
const sale = (more: Partial<Receipt> = {}): Receipt => ({
  id: 'Ч-002323',
  at: new Date(2027, 0, 5, 9, 7).getTime(),
  pt: KS_PTS[2],
  vat: '5',
  lines: [{ n: 'Капучино 300 мл', q: 2, p: 500 }],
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
  POS_RC.splice(0, POS_RC.length, ...structuredClone(seeds));
  start('pos');
});

const seeded = { ...ruOrg('ЮЛ-02') };
afterEach(() => Object.assign(ruOrg('ЮЛ-02'), seeded));

test('who has paid in cash sees what comes back, and which branch has sold', () => {
  posReceipt(sale(), true);
  expect([text('.modal h2'), text('.modal header p')]).toEqual(['Оплачено', 'Наличные · сдача 70 ₽']);
  const [seller, about] = $$('.receipt header').map((part) => $$('p', part).map(words));
  expect(seller).toEqual([
    'ООО «Тарвик Кофе Москва»',
    'ИНН 7710482136 · КПП 780145001',
    KS_PTS[2],
    'Обособленное подразделение в Санкт-Петербурге',
    'РН ККТ 0006100231847042 · ФН 7380440700123456',
  ]);
  expect(about).toEqual(['Кассовый чек · приход', '№ Ч-002323 · 05.01.2027, 09:07']);
  expect($$('.receipt li').map(words)).toEqual(['Капучино 300 мл2 × 500 ₽1 000 ₽']);
  expect(sums()).toEqual([
    'Скидка · Гордей Вельяминов: −70 ₽',
    'Итого: 930 ₽',
    'в т. ч. НДС 5%: 44,29 ₽',
    'Наличные: 1 000 ₽',
    'Сдача: 70 ₽',
  ]);
  expect(document.activeElement).toBe($('.modal footer .pri'));

  posReceipt(sale({ pay: 'Карта', got: 0, disc: 0, vat: '0', ret: 'КС-5118' }));
  expect([words($('h2', topModal())), $('header p', topModal()!.firstElementChild!)]).toEqual(['Чек Ч-002323', null]);
  expect(words($('.receipt', topModal()))).toMatch(/приход · возвращён.*Без НДС0 ₽Карта930 ₽ ФП/);
});

test('a receipt keeps the VAT rate that it was first shown with', () => {
  const [{ id }] = POS_RC;
  Object.assign(ruOrg('ЮЛ-02'), { vat: '0' });
  use('posShow', id);
  expect(sums()).toContain('Без НДС: 0 ₽');
  Object.assign(ruOrg('ЮЛ-02'), { vat: '5' });
  expect(POS_RC.map(({ vat }) => vat)).toEqual([0, 0, 0, 0]);
  POS_RC.unshift(sale({ vat: undefined }));
  use('posShow', 'Ч-002323');
  expect(POS_RC.map(({ vat }) => vat)).toEqual(['5', 0, 0, 0, 0]);
});

test('a registered seller is named with its regime, and the cashier', () => {
  Object.assign(ruOrg('ЮЛ-02'), { n: 'ООО «Зерно»', inn: '7710000000', reg: 'ausn' });
  use('posShow', POS_RC[0].id);
  expect(words($('.receipt header'))).toContain(
    `ООО «Зерно»ИНН 7710000000 · КПП 771001001${KS_PTS[0]}СНО: АУСН · Кассир: ${POS_RC[0].cashier}`,
  );
});

test('the printed receipt comes to what was paid; one that is not there prints nothing', async () => {
  POS_RC.unshift(sale());
  use('posShow', 'Ч-002323');
  const file = await saved(() => $('[data-a=posPrint]')!.click());
  const paper = words(new DOMParser().parseFromString(file, 'text/html').body);
  expect(paper).toMatch(/Скидка Tarvik Club1−70 ₽−70 ₽ ?Итого: 930 ₽в т. ч. НДС 5%: 44,29 ₽/);
  expect(paper).toContain('ПодразделениеОбособленное подразделение в Санкт-Петербурге');
  expect(await saved(() => use('posPrint', 'Ч-000000'))).toBe('');
});
