/*
 * Puts questions in plain Russian to the assistant of the whole page and checks the text of the
 * answer together with the actions offered beneath it. The large table shows which area answers
 * which wording; the tests after it check that switched-off sources and roles without access keep
 * their data out of the answer and out of the rules for the language model. Role, sources and
 * records are shared state, so they are set back after each test. The expected figures are those
 * of the data the program starts with.
 */
import { afterEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { element, FN, html, S } from '#kit';
import { DB } from '#records';
import { personaApply } from '#roles/switching/apply.ts';
import { ask } from '../page/ask.ts';

// What the page consists of comes after the page itself.
const { lmRules } = await import('#assistant/context/rules.ts');

S.logged = true;
// The role goes back to the default and the records to their initial state. Otherwise a restricted
// role or a switched-off source would change the answers of the tests that follow.
afterEach(() => {
  personaApply();
  DB.reset();
});

// Each row has the question, what the answer must say and an action that must be offered. A plain
// string may stand anywhere in the answer; a pattern with ^ demands that the answer begins so,
// which rules out another area speaking first. The optional space after a colon is there because
// the text of neighbouring elements may be joined without one. Several rows ask the same thing in
// other words, and near misses such as coffee, wages and wholesale prices must go to different
// areas.
test.each<[string, string | RegExp, string]>([
  [
    'Кто из клиентов превысил кредитный лимит?',
    /^Отгрузка заблокирована: ?Lenorra: долг 44 млн ₽, просрочено 44 млн ₽, лимит 40 млн ₽ ?Lugovina/,
    'go:trade.settle',
  ],
  [
    'Какой кредитный лимит у Velmora Home?',
    /^Velmora Home: долг 18,4 млн ₽, лимит 60 млн ₽\. Отгружать можно\.$/,
    'go:trade.settle',
  ],
  ['Можно ли отгрузить Lenorra?', /^Lenorra: долг 44 млн ₽, просрочено 44 млн ₽/, 'go:trade.settle'],
  [
    'Почему заблокирована отгрузка клиенту Lugovina Foods?',
    /^Lugovina Foods: долг 7,9 млн ₽, просрочено 7,9 млн ₽/,
    'go:trade.settle',
  ],
  ['Кому нельзя отгружать?', 'Lenorra: долг 44', 'go:trade.settle'],
  ['Каким покупателям нельзя отгружать?', /^Отгрузка заблокирована: ?Lenorra/, 'go:trade.settle'],
  ['Почему не отгружается Velmora Home?', 'Отгружать можно', 'go:trade.settle'],
  ['Какие условия у Knigolet?', 'предоплата 50%', 'go:trade.agree'],
  ['Какие условия у розничных покупателей?', 'вид цены «Розничная», предоплата 100%', 'go:trade.agree'],
  ['Акт сверки с Lugovina Foods', 'Lugovina Foods: долг 7,9', 'go:trade.settle'],
  ['Какие реализации ждут отгрузки?', 'Ждут отгрузки 2 реализации', 'go:trade.sales'],
  ['Кто не подписал УПД?', 'неверный адрес доставки', 'go:trade.sales'],
  ['Какие возвраты от клиентов?', 'В работе 2 возврата', 'go:trade.returns'],
  ['Какие возвраты на проверке?', 'В работе 2 возврата', 'go:trade.returns'],
  ['Какая валовая прибыль по клиентам?', /^Валовая прибыль по отгрузкам:.*маржа \d/, 'go:trade.reports'],
  [
    'Что нужно дозаказать на неделю?',
    /^Заказ покроет срок поставки и месяц продаж:.*Смарт-часы Fit 5: заказать 60 шт., запаса хватит меньше чем на день/,
    'go:trade.needs',
  ],
  ['Какие товары заказать у поставщиков?', /^Заказ покроет/, 'go:trade.needs'],
  ['Что скоро закончится?', /^Заказ покроет/, 'go:trade.needs'],
  // How long certain goods last, the warehouse tells; the rest is about something else.
  ['На сколько хватит кофе?', /^На складе:/, 'go:erp.inventory'],
  ['Хватит ли денег на зарплату?', /^Деньги холдинга/, 'go:finance'],
  ['Сколько стоят смарт-часы?', /^Смарт-часы Fit 5: 39 990 ₽/, 'go:erp.inventory'],
  ['Сколько стоят смарт-часы оптом?', /^Вид цены «Оптовая»: ?Смарт-часы Fit 5: 35 190 ₽/, 'go:erp.inventory'],
  ['Какие заказы поставщикам в пути?', 'ЗП-2209', 'go:procurement.po'],
  ['Сколько подарочных сертификатов не погашено?', 'ещё не погашено 124', 'go:trade.promo'],
  ['Сколько бонусов у клиентов?', 'участников', 'go:trade.promo'],
  ['Что не сошлось при приёмке?', 'ПТ-2211', 'go:whdocs.rcpt'],
  ['Что в пути между складами?', 'В работе 2 перемещения', 'go:whdocs.move'],
  ['Возвраты поставщикам', 'CleanTech Ltd', 'go:whdocs.retsp'],
  [
    'Что списали за месяц?',
    /списано на 12 тыс ₽, оприходовано излишков на 0 ₽\. Списание недостач СП-205.*Ждут проведения: 2/,
    'go:whdocs.woff',
  ],
  ['Какие инвентаризации идут?', 'ИН-77, Москва: идёт пересчёт. Посчитано 5 из 5, расхождений 2', 'go:whdocs.inv'],
  ['Когда был последний обмен с бухгалтерией?', 'последний пакет', 'go:onec.sync'],
  ['Почему обмен с 1С с ошибками?', '3 ошибки', 'go:onec.sync'],
  ['Что ещё не выгружено в 1С?', 'Счёт СЧ-2026-0914', 'do:ocRun'],
  ['Запусти обмен с бухгалтерией', 'каждые 15 минут', 'do:ocRun'],
  ['Сравни нас с 1С:УТ', 'Tarvik Mirel: 61, из них 28', 'go:onec.ut'],
  ['Есть ли непогашенные ВСД?', 'Гашения ждут ВСД: 1', 'go:gov.merc'],
  ['Сколько сертификатов ждут гашения?', 'Гашения ждут ВСД: 1', 'go:gov.merc'],
  ['Какие документы ждут подписи в ЭДО?', 'Подписи ждут 3 документа ЭДО', 'go:gov.edo'],
  ['Что мне подписать?', 'В ЭДО подписи ждут ещё 3 документа', 'go:gov.edo'],
  ['Какие накладные в пути?', 'В пути 3 электронные накладные', 'go:gov.epd'],
  ['Как дела с маркировкой?', 'Сегодня кассы вывели из оборота', 'go:gov.mark'],
  ['Что нужно для новой точки в Москве?', 'НДС 22%', 'do:branchRu'],
  ['Когда платить торговый сбор?', 'Торговый сбор за квартал платят до', 'go:gov.msk'],
  ['Какие сроки отчётности в Москве?', 'Ближайшие сроки юрлиц в Москве', 'go:gov.msk'],
  ['Будет ли кассовый разрыв?', 'Кассового разрыва нет', 'go:finance.calendar'],
])('"%s" is answered by who knows it', async (question, said, leads) => {
  const { text, acts } = await ask(question);
  expect(text).toMatch(said);
  // The action is looked for among all that are offered, so further suggestions don't disturb the
  // test.
  expect(acts).toContain(leads);
});

// The sources named here are not always the obvious ones: what a client owes follows from
// invoices, so it disappears with finance and not with sales, and the list of goods to order
// disappears with the stock.
test.each([
  // Debts are those of invoices, and what has to be ordered follows from the stock.
  ['Финансы и банки', 'Какие клиенты заблокированы?', 'Lenorra'],
  ['Финансы и банки', 'Почему нельзя отгрузить Lenorra?', 'долг 44'],
  ['ERP и склад', 'Что дозаказать?', 'Смарт-часы'],
  ['CRM и продажи', 'Какие реализации ждут отгрузки?', 'РТ-3305'],
  ['Документы и почта', 'Какие накладные в пути?', 'ЭТрН-0411'],
  ['Финансы и банки', 'Как идёт обмен с 1С?', 'последний пакет'],
])('with the source «%s» switched off, nobody hears: "%s"', async (source, question, said) => {
  // Asked once with the source on. Without this, the missing words below could just as well mean
  // that the question was never understood.
  expect((await ask(question)).text).toContain(said);
  // The action reads the name of the source from the element it is given, so a bare element with
  // that data-id takes the place of the switch in the settings.
  FN.aiSource!(false, element(html`<i data-id="${source}"></i>`));
  expect((await ask(question)).text).not.toContain(said);
});

// The first column is the source; whatever follows is gathered in told, so a row may name one line
// or several.
test.each([
  ['Финансы и банки', 'Отгрузка заблокирована', 'Ошибок: 3 — Контрагент «Orbifit»'],
  ['CRM и продажи', 'Отгрузка заблокирована', 'Реализации [sale]'],
  ['ERP и склад', 'Поступления [rcpt]'],
  ['Документы и почта', 'ЭДО: ждут подписи', 'Документы ЭДО [edoc]'],
])('with the source «%s» switched off, the language model isn’t told either', async (source, ...told) => {
  // Fetches the rules anew on each call, because the text has to reflect the sources as they are
  // now. The result is one truth value for each line, so a failure shows which line was or wasn't
  // told.
  const isTold = async () => {
    const rules = await lmRules(false);
    return told.map((line) => rules.includes(line));
  };
  expect(await isTold()).toEqual(told.map(() => true));
  FN.aiSource!(false, element(html`<i data-id="${source}"></i>`));
  // Every line has to be gone, not just one of them. The block on shipments appears under both
  // finance and sales, so switching off either is enough to silence it.
  expect(await isTold()).toEqual(told.map(() => false));
});

test('who may not see the stock list hears neither what goods bring nor what has to be ordered', async () => {
  personaApply('lawyer');
  // The three questions reach the same figures by different ways: best sellers, gross profit and
  // reordering. The pattern names goods and a client that would give the figures away, and the
  // question is passed as the message to tell which one failed.
  for (const question of ['Какие товары продаются лучше всего?', 'Валовая прибыль по клиентам', 'Что дозаказать?'])
    expect((await ask(question)).text, question).not.toMatch(/Робот|Velmora|Смарт/);
});

test('who may open the settlements hears of debts, although finance is closed', async () => {
  personaApply('wh');
  // The same question is put to two roles. The first hears the debtor by name, the second must
  // not, so it is the role and not the wording that decides.
  expect((await ask('Какая у нас дебиторка?')).text).toContain('Lenorra: долг 44');
  personaApply('employee');
  expect((await ask('Какая у нас дебиторка?')).text).not.toContain('Lenorra');
});
