/*
 * Checks how the assistant answers questions about taxes and pay. The first table tests how a sum
 * and a year are read from the wording; the others put whole questions to `ask` and look at the
 * text and at the action offered with it. The date is held at 10 November 2026, since answers name
 * the month and fall back on the current year.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { S } from '#kit';
import { personaApply } from '#roles/switching/apply.ts';
import { txSalOf, txYearOf } from '#russia/rates/question.ts';
import { ask } from '../page/ask.ts';

// No test here opens a screen with `start`, so being logged in is set by hand, once for the file.
S.logged = true;
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-11-10T12:00') }));
afterEach(() => {
  vi.useRealTimers();
  personaApply();
});

// Zero stands for "not named". A dot or comma before three digits separates thousands, while in
// "1,5 млн" it is a decimal. The "к" means thousands only when attached to the number, not as the
// word in "к концу года". A year must not pass for a pay, yet 2050 тыс is one, and of two sums the
// one called оклад wins.
test.each([
  ['на руки с 500к', 500_000, 0],
  ['зарплата 1,5 млн', 1_500_000, 0],
  ['оклад 2 030 000', 2_030_000, 0],
  ['оклад 2050 тыс', 2_050_000, 0],
  ['оклад 2030к', 2_030_000, 0],
  ['зарплата 150.000 или 150,000', 150_000, 0],
  ['зарплата 500 000 к концу года', 500_000, 0],
  ['в 2027 году 150 000', 150_000, 2027],
  ['за 2025', 0, 2025],
  ['НДФЛ в 2027.', 0, 2027],
  ['премия 40 000, оклад 120 000', 120_000, 0],
  ['НДФЛ 13% со 100 рублей', 0, 0],
])('"%s" names a pay of %i and the year %i', (question, salary, year) => {
  expect([txSalOf(question), txYearOf(question)]).toEqual([salary, year]);
});

const RATES = 'go:accounting.rates';

// For 150,000 the tax is 13%, 19,500, which leaves 130,500; the employer adds 30% and 0.2%, 45,000
// and 300, for a cost of 195,300. A question about 2025 is answered with the norms of 2026 and
// says so. Kazakh taxes are recognised by the country or by the name of the tax.
test.each<[string, string[]]>([
  [
    'Сколько на руки с зарплаты 150 000?',
    ['С зарплаты 150 000 ₽ за ноябрь 2026: НДФЛ 19 500 ₽', 'На руки 130 500 ₽.', 'всего сотрудник стоит 195 300 ₽.'],
  ],
  [
    'НДФЛ с зарплаты 500к в 2027 году',
    ['С зарплаты 500 000 ₽ за январь 2027: НДФЛ 65 000 ₽', 'Предельная база и МРОТ 2027 года — по проекту закона.'],
  ],
  [
    'Сколько взносов платить за сотрудника с окладом 100 тыс, мы МСП?',
    ['взносы 21 096 ₽', '15% с части зарплаты сверх 1,5 МРОТ для МСП', 'Пониженный тариф МСП'],
  ],
  [
    'На руки с 30 000 за 2025 год',
    [
      'за ноябрь 2026',
      'не может быть ниже 39 730 ₽',
      'Нормы РФ до 2026 года здесь не ведутся — расчёт по нормам 2026 года.',
    ],
  ],
  ['НДФЛ с зарплаты 910 000', ['С зарплаты 910 000 ₽']],
  ['НДФЛ с дивидендов', ['13% с суммы до 2,4 млн ₽ за год и 15% сверх', 'ставки 18%, 20%, 22% к ним не применяются']],
  ['Какая ставка НДС?', ['Налоги РФ 2026', 'НДС 22%, 10% на продукты', 'Нормы проверены 09.11.2026.']],
  ['Какие налоги платит ООО?', ['Налог на прибыль 25%', 'С 1 января 2027: лимит УСН 518,85 млн ₽']],
  ['Ставка НДС на 2025 год', ['Налоги РФ 2026', 'расчёт по нормам 2026 года']],
  [
    'Какие налоги в Казахстане?',
    ['Налоги РК 2026', 'НДС 16%', 'Наши ООО и ИП в Москве платят налоги по Налоговому кодексу РФ.'],
  ],
  ['ставка ИПН на 2027 год', ['Налоги РК 2027']],
  ['Налог с дивидендов в Казахстане', ['облагаются ИПН по ставке 5% (2026 год)', 'Налоги РК 2026']],
])('"%s" is answered with the norms', async (question, parts) => {
  const { text, acts } = await ask(question);
  // Each part is looked for separately, so the wording between them is free to change; the offered
  // action has to match exactly.
  for (const part of parts) expect(text).toContain(part);
  expect(acts).toEqual([RATES]);
});

// These share words with the questions above, such as a tax, a salary or "на руки", but ask for
// something else. Only the missing link to the rates is checked, not who answers instead.
test.each([
  'Какой лимит УСН?',
  'Когда платить НДФЛ?',
  'Сколько налогов мы заплатили?',
  'Сколько НДС к уплате?',
  'Сколько стоят лицензии?',
  'Какой НДС при импорте из Казахстана?',
  'Сколько стоит сотрудник с окладом 100 тыс для МСП?',
  'Выдай ноутбук на руки',
  'Что в счёте с НДС?',
])('"%s" is for others', async (question) => {
  expect((await ask(question)).acts).not.toContain(RATES);
});

test('the norms are for those who have to do with taxes, and the way to their screen for those who may open it', async () => {
  const question = 'Какая ставка НДС?';
  // Three cases are kept apart: a courier doesn't get the norms, while this second role gets the
  // text but no action, as the screen isn't open to it.
  personaApply('courier');
  expect((await ask(question)).text).not.toContain('НДС 22%');
  personaApply('hrd');
  const { text, acts } = await ask(question);
  expect([text, acts]).toEqual([expect.stringContaining('НДС 22%'), []]);
});
