/*
 * Asks the assistant about money, deals and payments and compares its answers with the screens of
 * finance, sales and analytics. The business on show, S.biz, is shared by the answers and the
 * screens, so most checks depend on setting it before a question is asked. Some questions name a
 * business, a client or a period of their own, which has to win over what is selected. S.biz and
 * the role are put back after each test, but changes of records are not undone here.
 */
import { afterEach, expect, test } from 'vitest';
import { BIZ_BY, ROLES } from '#data';
import { $, $$, dateStr, element, html, monthName, S } from '#kit';
import { XS, xCreate, xUpdate } from '#records';
import { copWelcome, DO, go, readHash } from '#shell';
import { ask } from '../page/ask.ts';
import { words } from '../page/read.ts';
import '../page/whole.ts';

S.logged = true;
afterEach(() => {
  S.biz = 'all';
  XS.asRole = null;
});

/** The screens to which the buttons of an answer lead. */
const leads = ({ acts }: { acts: string[] }) => acts.flatMap((use) => /^go:([^:]*)/.exec(use)?.[1] ?? []);

// After the question come the screens on which its figures may be found; some answers draw on more
// than one.
test.each([
  ['Сколько денег на счетах?', 'finance.overview', 'dashboard'],
  ['Сколько налогов платить?', 'finance.taxes', 'finance.overview'],
  ['Сколько мы должны поставщикам?', 'finance.payments', 'finance.overview'],
  ['Кто нам должен?', 'finance.invoices'],
  ['Какие платежи ждут согласования?', 'finance.payments'],
  ['Какие сделки в работе?', 'crm.pipeline'],
  ['Выручка по бизнесам', 'bi.dash', 'holding.compare'],
  ['Выручка по городам', 'bi.dash'],
  ['Прогноз прибыли', 'finance.overview'],
  ['Где сократить расходы?', 'finance.overview'],
  ['Сравни маржу бизнесов', 'holding.compare'],
  ['Сколько мы тратим в месяц?', 'finance.overview'],
  ['Сколько тратим на аренду?', 'finance.overview'],
  [`Выручка за ${monthName()}`, 'dashboard'],
  ['Сколько продали в Казани?', 'bi.dash'],
  ['Средний чек', 'bi.dash'],
])('the figures of "%s" are those of the screens', async (question, ...screens) => {
  // Run for the whole holding and for one business, because answer and screen must narrow down in
  // the same way.
  for (const biz of ['all', 'logistics']) {
    S.biz = biz;
    const { said } = await ask(question);
    const figures = $$('li b, dd b, td.num', said).map(words);
    // Without this an answer with no figures at all would pass, as there would be nothing to look
    // for on the screens.
    expect(figures.join()).toMatch(/\d/);
    const shown = screens.map((screen) => {
      const { route, tab } = readHash(screen);
      go(route, tab);
      return words($('#view'));
    });
    // Leaves the figures that none of the screens shows. The list is compared, not its length, so
    // a failure names them.
    expect(figures.filter((figure) => !shown.join().includes(figure))).toEqual([]);
  }
});

test.each([
  ['Сколько нам должны клиенты?', 'finance.invoices'],
  ['Какие счета не оплачены?', 'finance.invoices'],
  ['Сколько оплатили за неделю?', 'finance'],
  ['Остаток на счетах', 'finance'],
  ['Почему упала маржа Tarvik Logistics?', 'bi.dash'],
  ['Почему упала маржа Tarvik Café?', 'holding.compare'],
  ['сравни маржу бизнесов', 'holding.compare'],
  ['Прогноз выручки', 'finance'],
  ['Прогноз по сделкам', 'crm.pipeline'],
  ['Какой риск по ботам?', 'trading.bots'],
  ['Что важного на складе?', 'erp.inventory'],
  ['Какая платформа у приложения?', 'apps'],
  ['Какая зарплата у бухгалтера?', 'ai.policy'],
  ['Что я должен сделать сегодня?', 'finance.payments'],
  ['Кредиторская задолженность', 'finance.payments'],
  ['Какие счета надо оплатить?', 'finance.payments'],
  ['Какие решения ждут меня?', 'finance.payments'],
  ['Что предлагают агенты?', 'ai.decisions'],
  ['Просроченные сделки', 'crm.pipeline'],
  ['Когда платить НДС?', 'finance.taxes'],
  ['Выручка за прошлый месяц', 'finance'],
  [`Выручка за ${monthName(-1)}`, 'finance'],
  [`Выручка за ${monthName(-5)}`, 'dashboard'],
  ['Продажи на маркетплейсах', 'bi.dash'],
  ['Статьи расходов', 'finance'],
  ['Себестоимость продаж', 'finance'],
  ['Какая ставка УСН?', 'finance.taxes'],
  ['Сколько счетов выставили?', 'finance.invoices'],
  ['Бюджет отделов', 'finance.budgets'],
  ['Бюджет на рекламу', 'marketing'],
  ['Сколько у нас клиентов?', 'crm.companies'],
  ['Какой бизнес убыточный?', 'holding.compare'],
])('"%s" leads to %s', async (question, screen) => {
  // Just the first button that leads to a screen counts, as the best match for the question;
  // others may follow.
  expect(leads(await ask(question))[0]).toBe(screen);
});

test('a lost deal is neither open nor waiting for anybody', async () => {
  const before = await ask('Какие сделки в работе?');
  expect(before.text).toMatch(/13 сделок.*VoltBazar/);
  xUpdate('deal', 'D-1049', { stage: 'lost' });
  const { text } = await ask('Какие сделки в работе?');
  expect(text).toContain('12 сделок');
  expect(text).not.toContain('VoltBazar');
});

test('a business that is named in the question is the one that the answer and its buttons are about', async () => {
  const cafe = BIZ_BY.cafe!;
  // The business in the question is neither the one on show nor the whole, so an answer that
  // follows the selection would fail.
  for (const shown of ['all', 'logistics'])
    for (const question of [
      'Сколько денег в кафе?',
      'Выручка кафе за год',
      'Дебиторка по кафе',
      'Как дела у кафе?',
      'Почему упала маржа кафе?',
      'Прибыль кафе',
      'Кто отвечает за кафе?',
      'Как дела у кафе и кто там должен?',
    ]) {
      S.biz = shown;
      const { text, acts } = await ask(question);
      expect(text, question).toContain(cafe.name);
      // Words that belong to the other businesses and would show that their data got in.
      expect(text, question).not.toMatch(/топлив|Lenorra/);
      expect(
        acts.some((use) => /^go:.*:cafe(:|$)/.test(use)),
        question,
      ).toBe(true);
      // Answering must not switch what the user has on show.
      expect(S.biz).toBe(shown);
    }
  // Without a name in the question the selected business applies, while naming the holding widens
  // it again.
  S.biz = 'cafe';
  expect((await ask('Кто нам должен?')).text).toContain(cafe.name);
  expect((await ask('Кто должен холдингу?')).text).toContain('Lenorra');
  expect((await ask('Сравни маржу ритейла и логистики')).text).toMatch(/Retail.*Logistics/);
});

test('an offer is for the client who is named, and for nobody else', async () => {
  // Gives the first button that does something, or undefined if the answer offers none.
  const send = async (question: string) => (await ask(question)).acts.find((use) => use.startsWith('do:'));
  // A deal is found by its client or number even while another business is on show.
  S.biz = 'cafe';
  expect(await send('подготовь кп для Velmora Home')).toBe('do:sendKp:D-1042');
  expect(await send('Коммерческое предложение по сделке D-1046')).toBe('do:sendKp:D-1046');
  // A name that is misspelt, unknown or without a suitable deal must give no offer, since a guess
  // would send it to the wrong client.
  for (const question of ['подготовь кп для Вельморы', 'КП Romashka', 'КП для Lenorra'])
    expect(await send(question), question).toBeUndefined();
});

test('revenue is that of the time that is asked for', async () => {
  S.biRange = 7;
  // Cuts the period out of the answer, from "за" up to the colon: "за 7 дней" is left of a text
  // that goes on with the sum.
  const revenue = async (question: string) => (await ask(question)).text.replace(/.*?(за .*?):.*/, '$1');
  // With no period in the question, the range set in S.biRange applies.
  expect(await revenue('Выручка')).toBe('за 7 дней');
  expect(await revenue('Выручка за год')).toBe('за год');
  expect(await revenue('Выручка за квартал')).toBe('за 90 дней');
  expect((await ask('Выручка сегодня')).text).toContain('Выручка сегодня');
  // The range is now 30 days, and the answers below must admit that the period is missing and not
  // pass off the figures of this range as those asked for.
  S.biRange = 30;
  for (const question of [
    'Выручка вчера',
    'Выручка за 15 мая',
    'Продажи за 2 квартал',
    'Прибыль за год',
    'Расходы за 2020',
  ])
    expect((await ask(question)).text, question).toMatch(/^Отдельно за это время данных нет/);
});

test('what one client owes, or one supplier gets, comes with its sum', async () => {
  // Anchored at the start: the sum comes first, before any details.
  expect((await ask('Сколько должна Lenorra?')).text).toMatch(/^Долг Lenorra: 44 млн/);
  expect((await ask('Knigolet заплатил?')).text).toMatch(/^Неоплаченных счетов у Knigolet нет, оплачено 12,2 млн/);
  expect((await ask('Сколько мы должны Shenzhen Vorael?')).text).toMatch(
    /Vorael: 28,6 млн.*У Shenzhen Vorael заказано/,
  );
});

test('with one business on show, requests are counted as on their screen, and advertising is its own', async () => {
  S.biz = 'cafe';
  // The total covers all businesses, as on the screen of requests, and the share of the selected
  // one is told separately: 1 of the 5, 7.2 of the 44.2 million.
  const waiting = '5 запросов на 44,2 млн ₽, из них Tarvik Café 1 запрос на 7,2 млн ₽';
  // White space is evened out before comparing, as formatted sums may contain non-breaking spaces.
  for (const question of ['Что важного сегодня?', 'Какие платежи ждут?'])
    expect((await ask(question)).text.replace(/\s/g, ' '), question).toContain(waiting);
  const { text, acts } = await ask('Реклама');
  expect(text).toMatch(/приносит 3,6.*в 3,6 раза/);
  // The whole list is compared, so advertising gets this one button and no other.
  expect(acts).toEqual(['go:marketing']);
});

test('deals that were lost are told with their sum', async () => {
  xUpdate('deal', 'D-1048', { stage: 'lost' });
  expect((await ask('Сколько сделок проиграли?')).text).toContain('Склад ответственного хранения, Motoriva: 57 млн');
  // A lost deal can't be the largest, however high its sum.
  expect((await ask('Самая крупная сделка')).text).not.toContain('Motoriva');
});

test('deals won this month are those of the pipeline', async () => {
  const said = () => ask('Сколько сделок выиграно в этом месяце?').then(({ said }) => $$('p b', said).map(words));
  // A date 40 days back always falls outside the current month and today's always within, so the
  // deal is left out once and counted once.
  for (const since of [dateStr(-40), dateStr(0)]) {
    xUpdate('deal', 'D-1045', { stage: 'won' });
    // Written after the stage, so this date replaces whatever the change of stage has left there.
    xUpdate('deal', 'D-1045', { since });
    go('crm', 'pipeline');
    const shown = $$('.kpi').find((kpi) => kpi.textContent.includes('Выиграно в'))!;
    const [number, total] = await said();
    expect(words(shown)).toContain(total);
    // The lookbehind keeps a count of 1 from being found inside 11.
    expect(words(shown)).toMatch(new RegExp(`(?<!\\d)${number} сдел`));
  }
});

test('several questions at once are all answered', async () => {
  // Each part of the question adds its screen; their order is free and further ones may be there.
  expect(leads(await ask('Сколько денег, кто должен и что на складе?'))).toEqual(
    expect.arrayContaining(['finance', 'finance.invoices', 'erp.inventory']),
  );
});

test('what has been done is not offered again', async () => {
  expect((await ask('Что важного сегодня?')).text).toContain('предлагаю вторую реплику');
  expect((await ask('подготовь КП')).text).toContain('нужно ваше подтверждение');
  // Both deeds are called directly, without the buttons, so the answers have to notice it from the
  // state and not from a click.
  DO.scaleGpu!();
  DO.sendKp!('D-1044');
  expect((await ask('Что важного сегодня?')).text).not.toContain('реплику');
  expect((await ask('подготовь КП для Hvostoteka')).text).toContain('уже отправлено');
  // With no client named, the offer moves on to the next deal that still needs one.
  expect((await ask('подготовь КП')).text).toContain('UralGastro');
});

test('nobody hears of modules that are closed to them', async () => {
  // Role values are positions in ROLES, so the name is looked up and not the number written down.
  XS.asRole = ROLES.indexOf('Оператор');
  const [day, risks, debts] = [
    await ask('Что важного сегодня?'),
    await ask('Какие риски на этой неделе?'),
    await ask('Кто нам должен?'),
  ];
  expect(words(element(html`<div>${copWelcome()}</div>`))).not.toMatch(/все данные|ботов|маржу/);
  // The answer isn't simply emptied: what this role may see is still told, and just the closed
  // modules are left out.
  expect(day.text).toContain('Lenorra');
  expect(day.text).not.toMatch(/Выручка|согласовании|память/);
  expect(risks.text).toContain('Café');
  expect(risks.text).not.toMatch(/просроч|просадки|не отвечает/);
  expect(debts.text).toContain('не имеет доступа');
  // Buttons count too: none of the three answers may lead to a screen of finance.
  expect([day, risks, debts].flatMap(leads).filter((screen) => screen.startsWith('finance'))).toEqual([]);
});

test('what clients may owe beyond their limit is no payment', async () => {
  const asked = { type: 'Платёж', who: '', sum: 44e6, biz: 'retail', why: '', due: 'сегодня' } as const;
  // The two requests differ in nothing but the title, so it is the title that has to tell a raised
  // credit limit from a payment.
  for (const t of ['Отгрузка сверх кредитного лимита: Lenorra', 'Отгрузка мебели'])
    xCreate('approval', { ...asked, t });
  const { text } = await ask('Что предстоит оплатить?');
  // Takes "Отгрузка" with the word after it. If the request about the limit were listed as well,
  // "Отгрузка сверх" would be a second match.
  expect(text.match(/Отгрузка \S+/g)).toEqual(['Отгрузка мебели:']);
});
