import { afterEach, beforeAll, expect, test } from 'vitest';
import { INVOICES, ME, ROLES, TAX } from '#data';
import { $, closeModal, dateStr, dStore, element, MODALS, monthDay, parseRu, S, today0 } from '#kit';
import { formOf, XS, xRead } from '#records';
import '../page/whole.ts';

// What the page consists of comes after the page itself.
const { aiAnswer } = await import('#assistant/answers/answer.ts');

beforeAll(() => {
  S.logged = true;
});
afterEach(() => {
  closeModal(true);
  XS.asRole = null;
});

const ask = async (question: string) => element((await aiAnswer(question)).html).textContent;
const day = (text: string) => dStore(parseRu(text)!);

test.each([
  [
    'поставь задачу Невельскому проверить склад до завтра',
    { t: 'Проверить склад', who: 'Игорь Невельский', due: dateStr(1) },
  ],
  ['Поставь мне задачу: сверить 12 актов через две недели', { t: 'Сверить 12 актов', who: ME.name, due: dateStr(14) }],
  ['Поставь задачу вернуть 500 тыс ₽ к пятнице', { t: 'Вернуть 500 тыс ₽' }],
  ['Создай задачу Заказать бумагу, срок завтра', { t: 'Заказать бумагу', due: dateStr(1) }],
  ['Поставь задачу позвонить Тамаре', { t: 'Позвонить Тамаре', who: ME.name }],
  ['Создай задачу Петрову на завтра', { t: '', who: '', due: dateStr(1) }],
  ['Новая сделка с Velmora Home на 2,4 млн ₽', { name: '', co: 'Velmora Home', amt: 2_400_000 }],
  ['Новая сделка с Velmora Home на 300 000', { name: '', co: 'Velmora Home', amt: 300_000 }],
  ['Новая сделка с Velmora Home на 12 магазинов', { name: 'На 12 магазинов', amt: undefined }],
  ['Новая сделка с Velmora Home на минус 5 млн', { name: '', amt: undefined }],
  ['Новая сделка с Velmora Home на 2-3 млн', { name: 'На 2-3 млн', amt: undefined }],
  [
    'Новая сделка с Velmora на полтора миллиона до конца месяца',
    { name: '', co: 'Velmora Home', amt: 1_500_000, close: dStore(monthDay(today0(), 1, 0)) },
  ],
  ['Новая активность: созвон завтра в 15:00', { subj: 'Созвон', when: dateStr(1), time: '15:00' }],
  ['Новая встреча с Тамарой завтра в 15:00', { type: 'meet', subj: 'Встреча с Тамарой', time: '15:00' }],
  ['Оформи отпуск с 10 по 20 февраля', { type: 'vac', from: day('10 февраля'), to: day('20 февраля') }],
  ['хочу в отпуск на 5 дней с завтра', { type: 'vac', from: dateStr(1), to: dateStr(5) }],
  ['Создай заявку на больничный с завтра', { type: 'sick', from: dateStr(1), to: '' }],
  ['Добавь товар Чайник за 3000 ₽', { n: 'Чайник', price: 3000 }],
  ['Добавь контакт Пётр Иванов из Velmora Home', { n: 'Пётр Иванов', co: 'Velmora Home' }],
  ['Создай платёж Arvelo Coffee 150 000 ₽', { to: 'Arvelo Coffee', sum: 150_000 }],
  ['Новое обращение от Данияр Т.: не пришёл заказ', { cust: 'Данияр Т.', subj: 'Не пришёл заказ' }],
])('"%s" opens a form that is filled in', async (question, entered) => {
  expect(await ask(question)).toMatch(/^Открыл форму /);
  const form = MODALS[0];
  expect(xRead(formOf(form)!)).toMatchObject(entered);
  expect(await ask(question), 'the form stays as it is').toMatch(/^Форму .* не открыл/);
  expect(MODALS).toEqual([form]);
});

test.each([
  ['выстави счёт Velmora Home на 500 тыс', 500_000],
  ['выстави счёт Lenorra 2,4 млн ₽ без НДС', 2_400_000],
  ['Выстави счёт Lenorra на 110 000 с НДС 10% за рекламу', 110_000],
  ['Выстави счёт Lenorra на 100 000 плюс НДС 10%', 110_000],
  ['Выстави счёт Lenorra на 100 тыс, НДС сверху', TAX.gross(100_000, TAX.docVat())],
])('"%s" bills no more and no less', async (question, total) => {
  await ask(question);
  const before = INVOICES.length;
  $('.pri[data-a=xSubmit]', MODALS[0])!.click();
  expect(INVOICES).toHaveLength(before + 1);
  expect(INVOICES[0].sum).toBe(total);
});

test('the answer says what has to be filled in', async () => {
  expect(await ask('Новая сделка с Velmora Home на 12 магазинов')).toContain('Осталось заполнить: Сумма.');
});

test('whoever may not create such a record is told so', async () => {
  XS.asRole = ROLES.indexOf('Аналитик');
  expect(await ask('новая сделка с Velmora Home на 2,4 млн ₽')).toBe(
    'Роль «Аналитик» может только просматривать раздел «CRM».',
  );
  expect(MODALS).toEqual([]);
});

test.each(['Поставь сервер на паузу', 'Добавь Невельского в проект', 'Новые сделки'])(
  '"%s" doesn’t ask for a new record',
  async (question) => {
    await ask(question);
    expect(MODALS).toEqual([]);
  },
);
