/*
 * Checks that a request typed in Russian opens the right form with the right fields already
 * entered, and that other sentences open none. A question goes through aiAnswer, whose lasting
 * effect is a form in MODALS; the tests read that form back with xRead(formOf(...)). The invoice
 * cases go on to submit it, so INVOICES grows from row to row. MODALS and the assumed role are
 * shared between the tests and are put back after each.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import { INVOICES, ME, ROLES, TAX } from '#data';
import { $, closeModal, dateStr, dStore, element, MODALS, MONTHS_G, monthDay, S, today0 } from '#kit';
import { formOf, XS, xRead } from '#records';
import '../page/whole.ts';

// What the page consists of comes after the page itself.
const { aiAnswer } = await import('#assistant/answers/answer.ts');

beforeAll(() => {
  S.logged = true;
});
// A form left open would keep the next question from opening its own, as the second question in
// the big table below shows.
afterEach(() => {
  closeModal(true);
  XS.asRole = null;
});

/**
 * The answer's html is rendered first, so that the patterns match plain text and not markup.
 */
const ask = async (question: string) => element((await aiAnswer(question)).html).textContent;
/** A day that many months from now, and the name of its month. */
const day = (months: number, date: number) => dStore(monthDay(today0(), months, date));
/**
 * Built with the same monthDay as the expected dates, so question and result agree on whatever day
 * the test runs. A month named by month(-3) is over, and its next return is nine months ahead,
 * hence day(9, 1).
 */
const month = (months: number) => MONTHS_G[monthDay(today0(), months).getMonth()];

// An amount is entered when it can be read in one way: «2,4 млн ₽» becomes 2 400 000 and the
// deal's name stays empty. With «2-3 млн», «минус 5 млн», dollars or a second amount, amt is
// undefined and the words go into the name, so that they aren't lost. The day 0 in day(1, 0)
// stands for the last day of the current month. «На 5 дней с завтра» counts its first day, so it
// runs from dateStr(1) to dateStr(5).
test.each([
  [
    'поставь задачу Невельскому проверить склад до завтра',
    { t: 'Проверить склад', who: 'Игорь Невельский', due: dateStr(1) },
  ],
  ['Поставь мне задачу: сверить 12 актов через две недели', { t: 'Сверить 12 актов', who: ME.name, due: dateStr(14) }],
  ['Поставь задачу вернуть 500 тыс ₽ к пятнице', { t: 'Вернуть 500 тыс ₽' }],
  ['Создай задачу Заказать бумагу, срок завтра', { t: 'Заказать бумагу', due: dateStr(1) }],
  ['Поставь задачу позвонить Тамаре', { t: 'Позвонить Тамаре', who: ME.name }],
  ['Поставь задачу согласовать бюджет до завтра', { t: 'Согласовать бюджет', due: dateStr(1) }],
  ['Напомни мне завтра оплатить счёт от 12 января', { t: 'Оплатить счёт от 12 января', due: dateStr(1) }],
  ['Напомни завтра позвонить Тамаре', { t: 'Позвонить Тамаре', who: ME.name, due: dateStr(1) }],
  ['Создай проект Запуск сайта', { n: 'Запуск сайта' }],
  ['Создай задачу Петрову на завтра', { t: '', who: '', due: dateStr(1) }],
  ['Новая сделка с Velmora Home на 2,4 млн ₽', { name: '', co: 'Velmora Home', amt: 2_400_000 }],
  ['Новая сделка с Velmora Home на 300 000', { name: '', co: 'Velmora Home', amt: 300_000 }],
  ['Новая сделка с Velmora Home на 12 магазинов', { name: 'Сделка на 12 магазинов', amt: undefined }],
  ['Новая сделка с Velmora Home на минус 5 млн', { name: 'Сделка на минус 5 млн', amt: undefined }],
  ['Новая сделка с Velmora Home на 2-3 млн', { name: 'Сделка на 2-3 млн', amt: undefined }],
  [
    'Новая сделка с Velmora на полтора миллиона до конца месяца',
    { name: '', co: 'Velmora Home', amt: 1_500_000, close: day(1, 0) },
  ],
  // A month that is over comes again next year.
  [
    `Заведи сделку с Велморой на 2 млн 400 тыс до 1 ${month(-3)}`,
    { co: 'Velmora Home', amt: 2_400_000, close: day(9, 1) },
  ],
  ['Lenorra: создай сделку «Новый склад», 300к', { name: 'Новый склад', co: 'Lenorra', amt: 300_000 }],
  ['Новая сделка с ООО «Velmora Home», контакт Ирина', { name: '', co: 'Velmora Home', contact: 'Ирина' }],
  ['Новая сделка с Lenorra на $5000', { name: 'Сделка на $5000', amt: undefined }],
  ['Новая сделка с Lenorra на 5 млн, аванс 1 млн', { name: 'Сделка на 5 млн, аванс 1 млн', amt: undefined }],
  ['Новая активность: созвон завтра в 15:00', { subj: 'Созвон', when: dateStr(1), time: '15:00' }],
  ['Назначь встречу с Lenorra завтра в 11', { subj: 'Встреча с Lenorra', co: 'Lenorra', time: '11:00' }],
  ['Новая встреча с Тамарой завтра в 15:00', { type: 'meet', subj: 'Встреча с Тамарой', time: '15:00' }],
  [`Оформи отпуск с 10 по 20 ${month(1)}`, { type: 'vac', from: day(1, 10), to: day(1, 20) }],
  ['Хочу в отпуск летом', { type: 'vac', from: '', to: '', note: 'Отпуск летом' }],
  ['хочу в отпуск на 5 дней с завтра', { type: 'vac', from: dateStr(1), to: dateStr(5) }],
  ['Создай заявку на больничный с завтра', { type: 'sick', from: dateStr(1), to: '' }],
  ['Добавь товар Чайник за 3000 ₽', { n: 'Чайник', price: 3000 }],
  [
    'Добавь контакт Пётр Иванов из Velmora Home, 8 916 204-81-35',
    { n: 'Пётр Иванов', co: 'Velmora Home', ph: '+7 (916) 204-81-35' },
  ],
  [
    'Создай закупку у Arvelo Coffee на 122 000',
    { sup: 'Arvelo Coffee', lines: [{ n: '', p: TAX.net(122_000, TAX.docVat()) }] },
  ],
  ['Создай платёж Arvelo Coffee 150 000 ₽', { to: 'Arvelo Coffee', sum: 150_000 }],
  [
    'Закажи пропуск Ивану Петрову на завтра',
    { n: 'Иван Петров', host: ME.name, date: dateStr(1), from: '10:00', to: '12:00' },
  ],
  [
    'Закажи пропуск для Анны Орловой из Orbifit на завтра с 15 до 17',
    { n: 'Анна Орлова', co: 'Orbifit', date: dateStr(1), from: '15:00', to: '17:00' },
  ],
  ['Закажи пропуск на машину А018КХ 77 на завтра', { n: '', kind: 'Автомобиль', car: 'А018КХ 77', date: dateStr(1) }],
  ['Пригласи гостя Ивана Петрова на завтра', { n: 'Иван Петров', kind: 'Разовый', date: dateStr(1) }],
  ['Забронируй машину на завтра с 10 до 12', { res: 'R8', t: '', from: '10:00', to: '12:00' }],
  ['Забронируй Оку на 15:00', { res: 'R1', t: '', date: dateStr(0), from: '15:00', to: '16:00' }],
  // In the first of the rooms, somebody sits then.
  ['Забронируй переговорную через 3 дня в 11 для интервью', { res: 'R2', t: 'Бронь для интервью', from: '11:00' }],
  ['Создай приём: Анна Орлова, послезавтра в 15:00', { pt: 'Анна Орлова', date: dateStr(2), tm: '15:00' }],
  ['Запиши пациента на завтра', { pt: '', date: dateStr(1) }],
  ['Запиши клиента на стрижку завтра в 15:00', { cl: '', date: dateStr(1), tm: '15:00' }],
  ['Создай заявку на ремонт кондиционера', { dept: 'АХО', c_aho: 'Ремонт', t: 'Заявка на ремонт кондиционера' }],
  ['Новая заявка в IT: не работает VPN', { dept: 'IT', t: 'Не работает VPN' }],
  ['Создай заявку на закупку ноутбуков на 500 тыс', { t: 'Ноутбуков', sum: 500_000 }],
  ['Закажи доставку на ул. Льва Толстого, 5', { addr: 'ул. Льва Толстого, 5' }],
  ['Создай договор аренды на 300 000 ₽', { t: 'Договор аренды', kind: 'Аренда', sum: 300_000 }],
  ['Новое обращение от Данияр Т.: не пришёл заказ', { cust: 'Данияр Т.', subj: 'Не пришёл заказ' }],
])('"%s" opens a form that is filled in', async (question, entered) => {
  expect(await ask(question)).toMatch(/^Открыл форму /);
  const form = MODALS[0];
  // Fields that a row doesn't list may hold anything, but an empty string or undefined in it is a
  // demand too: that field must have been left blank.
  expect(xRead(formOf(form)!)).toMatchObject(entered);
  expect(await ask(question), 'the form stays as it is').toMatch(/^Форму .* не открыл/);
  expect(MODALS).toEqual([form]);
});

// The right column is the sum with tax. Tax named as part of the price leaves the sum alone, so
// «110 000 с НДС 10%» stays 110 000, while tax on top is added: 100 000 plus 10% gives 110 000.
// Where no rate is stated, TAX.docVat() supplies it.
test.each([
  ['выстави счёт Velmora Home на 500 тыс', 500_000],
  ['выстави счёт Lenorra 2,4 млн ₽ без НДС', 2_400_000],
  ['Выстави счёт Lenorra на 110 000 с НДС 10% за рекламу', 110_000],
  ['Выстави счёт Lenorra на 100 000 плюс НДС 10%', 110_000],
  ['Выстави счёт Lenorra на 100 тыс, НДС сверху', TAX.gross(100_000, TAX.docVat())],
])('"%s" bills no more and no less', async (question, total) => {
  await ask(question);
  // Invoices of earlier rows are still in the list, so the count is compared with the one just
  // before the click.
  const before = INVOICES.length;
  // The form must be complete as it was filled in, since nothing is entered by hand before it is
  // submitted.
  $('.pri[data-a=xSubmit]', MODALS[0])!.click();
  expect(INVOICES).toHaveLength(before + 1);
  expect(INVOICES[0].sum).toBe(total);
});

test('the answer says what has to be filled in', async () => {
  // The number 12 counts shops here, so it went into the name and the sum is still open.
  expect(await ask('Новая сделка с Velmora Home на 12 магазинов')).toContain('Осталось заполнить: Сумма.');
});

test('whoever may not create such a record is told so', async () => {
  XS.asRole = ROLES.indexOf('Аналитик');
  expect(await ask('новая сделка с Velmora Home на 2,4 млн ₽')).toBe(
    'Роль «Аналитик» может только просматривать раздел «CRM».',
  );
  // The refusal has to come instead of the form, not beside it.
  expect(MODALS).toEqual([]);
});

// Near misses: they begin with verbs that also start a request for a record, or name a kind of
// record, yet ask for something else. The plural «Новые сделки» opens nothing, while «Новая
// сделка» does.
test.each([
  'Поставь сервер на паузу',
  'Добавь комментарий клиенту Lenorra',
  'Сделай анализ сделки с Lenorra',
  'Добавь Невельского в проект',
  'Новые сделки',
])('"%s" doesn’t ask for a new record', async (question) => {
  await ask(question);
  expect(MODALS).toEqual([]);
});
