/*
 * Asks the assistant questions in Russian and checks the text of the answer together with the
 * actions it offers. One table of questions serves twice: for a user who may open the sections,
 * and for an employee who must learn nothing from them. A second table holds questions with
 * similar words about other subjects. The last test looks at the context prepared for the language
 * model, which has to respect a switched-off source and the persona as well.
 */
import { afterEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { element, FN, html, S } from '#kit';
import { DB } from '#records';
import { personaApply } from '#roles/switching/apply.ts';
import { ask } from '../page/ask.ts';

// What the page consists of comes after the page itself.
const { lmCtx } = await import('#assistant/context/lines.ts');

S.logged = true;
// A persona left over from one test would narrow what the next one may see.
afterEach(() => {
  personaApply('');
  DB.reset();
});

/**
 * The key is the action that has to be offered. The first string of the value is a fragment
 * expected in the answer to each question after it, so 'Тарвик' is looked for in four answers
 * about taxes.
 */
const ANSWERS: Record<string, [said: string, ...questions: string[]]> = {
  'go:ru.legal': [
    'Порог НДС на УСН в',
    'Какие пороги по НДС на УСН мы превысим?',
    'Какой лимит УСН?',
    'Лимит доходов на УСН',
    'Кто у нас на патенте?',
    'На каких режимах наши юрлица?',
    'Какой режим налогообложения у кофеен?',
  ],
  'go:ru.tax': [
    'Тарвик',
    'Какое сальдо ЕНС?',
    'Что на едином налоговом счёте?',
    'Когда декларация по УСН?',
    'Транспортный налог',
  ],
  'go:ru.hr': [
    'Далер Мирзоев (Таджикистан): Патент истёк',
    'Что нужно сделать по иностранным сотрудникам?',
    'У кого из сотрудников истёк патент?',
    'Какие самозанятые с рисками?',
    'Нужно ли уведомить МВД?',
  ],
  'go:ru.permits': [
    'Медкнижки бариста, 14 человек — просрочено',
    'Какие лицензии истекают?',
    'Есть ли у нас лицензия на алкоголь?',
    'Какие разрешения просрочены?',
    'Согласована ли вывеска на Мясницкой?',
    'Есть ли пропуск в центр для грузовика?',
  ],
  'go:gov.egais': ['Ждут ответа 1 ТТН', 'Как дела с ЕГАИС?', 'Сколько пива продали сегодня?', 'Сколько кег вскрыто?'],
  'go:ru.pd': [
    'в течение 24 часов',
    'Где хранятся персональные данные?',
    'Всё ли в порядке с 152-ФЗ?',
    'Что делать при утечке данных?',
  ],
  'go:ru.ads': [
    'Без ERID нельзя размещать: Открытие кофейни на Мясницкой.',
    'У каких креативов нет ERID?',
    'Какую рекламу нельзя размещать?',
    'Маркировка рекламы',
  ],
  'go:ru.consumer': [
    'в течение 14 дней',
    'Можно ли вернуть наушники?',
    'Клиент хочет вернуть товар',
    'Можно ли обменять товар без чека?',
    'Сколько дней на возврат?',
    'Какие права у покупателя?',
  ],
  'go:ru.eaeu': [
    'ИМ-14 — НДС 291 456 ₽, заявление: не отправлено',
    'Какие поставки из ЕАЭС открыты?',
    'Импорт из Казахстана',
    'Когда платить НДС за импорт?',
    'Какие валютные контракты?',
  ],
  'go:pos.pos': [
    'ООО «Тарвик Кофе Москва»:',
    'Цифровой рубль',
    'Какие оплаты принимает касса?',
    'Принимаем ли мы СБП?',
  ],
};

/**
 * Turns each entry into one case per question: 'go:gov.egais' has one fragment and three
 * questions, which makes three cases.
 */
const cases = Object.entries(ANSWERS).flatMap(([leads, [said, ...questions]]) =>
  questions.map((question) => [question, leads, said] as const),
);

test.each(cases)('"%s" leads to %s', async (question, leads, said) => {
  const { text, acts } = await ask(question);
  expect(text).toContain(said);
  expect(acts).toContain(leads);
});

// These guard against a section of Russia answering too eagerly. 'Какие лицензии истекают?'
// belongs to the permits, but 'Сколько стоят лицензии?' is about subscriptions. Whoever widens the
// words that a section reacts to will see here which neighbour it has swallowed.
test.each([
  ['Какая ставка УСН?', 'УСН 6% с доходов'],
  ['Что такое упрощёнка?', 'УСН 6% с доходов'],
  ['Режим работы кофейни', 'Tarvik Café, руководит'],
  ['Кто превысил кредитный лимит?', 'Отгрузка заблокирована'],
  ['Сколько стоят лицензии?', 'Подписки стоят'],
  ['Какие лицензии не используются?', 'Подписки стоят'],
  ['Как заказать пропуск?', 'Новый пропуск'],
  ['Какие пропуска на сегодня?', 'Сейчас на объектах'],
  ['Какая реклама окупается лучше?', 'Лучше всех окупается'],
  ['Как дела с маркировкой?', 'Маркировка подключена'],
  ['Какие накладные в пути?', 'электронные накладные'],
  ['Возврат от клиента', 'В работе 2 возврата'],
  ['Как оформить возврат?', 'Возврат оформляют в карточке заказа'],
  ['Возвраты поставщикам', 'В работе 1 возврат'],
  ['Обмен с 1С', 'Обмен с 1С:Бухгалтерией'],
  ['Сколько денег на валютных счетах?', 'Деньги холдинга'],
  ['Кто сдаёт смену на кассе?', 'В кассе'],
  ['Выручка касс в Москве', 'Сегодня открыты'],
  ['График отпусков', 'в отпуске'],
])('"%s" is about something else', async (question, said) => {
  expect((await ask(question)).text).toContain(said);
});

// The prefix leaves out the questions about ЕГАИС and the cash desk, which lead to other sections.
// Text and actions are both checked, because an answer without the link could still give the
// content away.
test.each(cases.filter(([, leads]) => leads.startsWith('go:ru')))(
  'who may not open the section hears nothing of it: "%s"',
  async (question, leads, said) => {
    personaApply('employee');
    const { text, acts } = await ask(question);
    expect(text).not.toContain(said);
    expect(acts).not.toContain(leads);
  },
);

test('the language model is told what has to be done, but not what the user may not see', async () => {
  // The fragments stop before the figures and names that follow, so demo data can change without
  // breaking the test.
  const told = [
    'Россия (ООО и ИП в Москве): ООО «Тарвик Ритейл Рус» — ',
    'Лицензии и разрешения, требующие действий: ',
    'Кадры РФ, требуют действий: ',
    'Продажа заблокирована из-за документов о соответствии: ',
    'Импорт из ЕАЭС: НДС к уплате ',
    'Реклама без ERID: ',
    'цифровой рубль обязателен: ',
  ];
  // Fetches the context anew and gives one boolean per line, so a failure shows which line is
  // missing or has slipped through.
  const isTold = async () => {
    const context = await lmCtx();
    return told.map((line) => context.includes(line));
  };
  expect(await isTold()).toEqual(told.map(() => true));
  FN.aiSource!(false, element(html`<i data-id="Финансы и банки"></i>`));
  expect(await isTold()).toEqual(told.map(() => false));
  // Turned on again before the persona changes. Otherwise the last expectation would hold because
  // of the source, whatever the employee may see.
  FN.aiSource!(true, element(html`<i data-id="Финансы и банки"></i>`));
  personaApply('employee');
  expect(await isTold()).toEqual(told.map(() => false));
});
