import { afterEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { element, FN, html, plainText, S } from '#kit';
import { DB } from '#records';
import { personaApply } from '#roles/switching/apply.ts';

// What the page consists of comes after the page itself.
const { aiAnswer } = await import('#assistant/answers/answer.ts');
const { lmRules } = await import('#assistant/context/rules.ts');

S.logged = true;
afterEach(() => {
  personaApply();
  DB.reset();
});

async function ask(question: string) {
  const { html: said, acts = [] } = await aiAnswer(question);
  return { text: plainText(said), acts: acts.map(([, use]) => use) };
}

test.each([
  ['Кому нельзя отгружать?', 'Lenorra: долг 44', 'go:trade.settle'],
  ['Почему не отгружается Velmora Home?', 'Отгружать можно', 'go:trade.settle'],
  ['Какие условия у Knigolet?', 'предоплата 50%', 'go:trade.agree'],
  ['Акт сверки с Lugovina Foods', 'Lugovina Foods: долг 7,9', 'go:trade.settle'],
  ['Какие реализации ждут отгрузки?', 'Ждут отгрузки 2 реализации', 'go:trade.sales'],
  ['Кто не подписал УПД?', 'неверный адрес доставки', 'go:trade.sales'],
  ['Какие возвраты от клиентов?', 'В работе 2 возврата', 'go:trade.returns'],
  ['Какие товары заказать у поставщиков?', 'Заказ покроет срок поставки', 'go:trade.needs'],
  ['Сколько подарочных сертификатов не погашено?', 'ещё не погашено 124', 'go:trade.promo'],
  ['Сколько бонусов у клиентов?', 'участников', 'go:trade.promo'],
  ['Что не сошлось при приёмке?', 'ПТ-2211', 'go:whdocs.rcpt'],
  ['Что в пути между складами?', 'В работе 2 перемещения', 'go:whdocs.move'],
  ['Возвраты поставщикам', 'CleanTech Ltd', 'go:whdocs.retsp'],
  ['Когда был последний обмен с бухгалтерией?', 'последний пакет', 'go:onec.sync'],
  ['Сколько сертификатов ждут гашения?', 'Гашения ждут ВСД: 1', 'go:gov.merc'],
  ['Что мне подписать?', 'В ЭДО подписи ждут ещё 3 документа', 'go:gov.edo'],
  ['Какие сроки отчётности в Москве?', 'Ближайшие сроки юрлиц в Москве', 'go:gov.msk'],
  ['Будет ли кассовый разрыв?', 'Кассового разрыва нет', 'go:finance.calendar'],
])('"%s" is answered from its screen', async (question, said, leads) => {
  const { text, acts } = await ask(question);
  expect(text.replace(/\s+/g, ' ')).toContain(said);
  expect(acts).toContain(leads);
});

test.each([
  // Debts are those of invoices, and what has to be ordered follows from the stock.
  ['Финансы и банки', 'Какие клиенты заблокированы?', 'Lenorra'],
  ['ERP и склад', 'Что дозаказать?', 'Смарт-часы'],
  ['CRM и продажи', 'Какие реализации ждут отгрузки?', 'РТ-3305'],
  ['Документы и почта', 'Какие накладные в пути?', 'ЭТрН-0411'],
  ['Финансы и банки', 'Как идёт обмен с 1С?', 'последний пакет'],
])('with the source «%s» switched off, nobody hears: "%s"', async (source, question, said) => {
  expect((await ask(question)).text).toContain(said);
  FN.aiSource!(false, element(html`<i data-id="${source}"></i>`));
  expect((await ask(question)).text).not.toContain(said);
});

test.each([
  ['Финансы и банки', 'Отгрузка заблокирована', 'Обмен с 1С'],
  ['CRM и продажи', 'Отгрузка заблокирована', 'Реализации [sale]'],
  ['ERP и склад', 'Поступления [rcpt]'],
  ['Документы и почта', 'ЭДО: ждут подписи', 'Документы ЭДО [edoc]'],
])('with the source «%s» switched off, the language model isn’t told either', async (source, ...told) => {
  const isTold = async () => {
    const rules = await lmRules(false);
    return told.map((line) => rules.includes(line));
  };
  expect(await isTold()).toEqual(told.map(() => true));
  FN.aiSource!(false, element(html`<i data-id="${source}"></i>`));
  expect(await isTold()).toEqual(told.map(() => false));
});

test('who may open the settlements hears of debts, although finance is closed', async () => {
  personaApply('wh');
  expect((await ask('Какая у нас дебиторка?')).text).toContain('Lenorra: долг 44');
  personaApply('employee');
  expect((await ask('Какая у нас дебиторка?')).text).not.toContain('Lenorra');
});
