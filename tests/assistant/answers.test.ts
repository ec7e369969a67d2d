/*
 * Puts Russian questions to the assistant's own answering code and checks what comes back. Each
 * question goes through `ask`, and its result is judged by the actions it offers, by the drawn
 * answer or by its plain text. Some tests also change the shared records or switch the role, then
 * ask again to see that the answer follows. The hooks here reset the role and nothing else, so
 * created and changed records stay for the tests further down. The page has to be loaded before
 * the two modules that are imported dynamically.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import { CONTACTS, LEAVE_REQ, ME, person, ROLES } from '#data';
import { $, $$, dateStr, html, parseRu, plainText, S, spokenDay } from '#kit';
import { XS, xCreate, xUpdate } from '#records';
import { go } from '#shell';
import { ask } from '../page/ask.ts';
import '../page/whole.ts';

// What the page consists of comes after the page itself.
const { aiAnswer } = await import('#assistant/answers/answer.ts');
/**
 * Static imports are evaluated before this module's body, so an awaited import here is sure to run
 * after the whole page has been set up. Moved up among the others, it would depend on their order.
 */
const { forModel, forPeople, HIDDEN } = await import('#assistant/context/visible.ts');

// Once is enough, as no test in this file signs out.
beforeAll(() => {
  S.logged = true;
});
// Runs after a failed test as well, so a role that the last test puts on can't spread to another
// one.
afterEach(() => {
  XS.asRole = null;
});

// The prefix tells the kind of action: `go:` opens a section or one of its tabs, `ask:` offers
// another question, and `do:` starts something. A plan carries the question along unchanged, as in
// "do:runPlan:Напиши пост про кафе". Where nothing fits, the offer is "Что важного сегодня?". Near
// misses stand beside real hits: "агентство" must not count as "агент", and "Останови работу" must
// not stop a bot.
test.each([
  ['Какой риск по ботам?', 'go:trading'],
  ['Сколько позиций на складе?', 'go:erp.inventory'],
  ['Кто сегодня в отпуске?', 'go:hr.leave'],
  ['Спасибо, а что со складом?', 'go:erp.inventory'],
  ['Оплата поставщикам', 'go:finance'],
  ['Что умеет агент поддержки?', 'go:ai.agents'],
  ['Охранное агентство', 'ask:Что важного сегодня?'],
  ['Как работать с разделом «Трейдинг»?', 'go:trading'],
  ['Как работать с финансами?', 'go:finance'],
  ['Место на дисках', 'go:infra'],
  ['Сколько стоят серверы?', 'go:infra.costs'],
  ['Где машины?', 'go:logistics'],
  ['Какие позиции закончатся?', 'go:erp.inventory'],
  ['Какие товары ниже минимума?', 'go:erp.inventory'],
  ['Какой NPS у клиентов?', 'go:dashboard'],
  ['Останови бота Сетка BTC', 'go:trading.bots'],
  ['Кто сегодня не на работе?', 'go:hr.leave'],
  ['Что горит?', 'go:projects.timeline'],
  // A few everyday words that stand in some record, too.
  ['Составь план переезда офиса', 'do:runPlan:Составь план переезда офиса'],
  // Words that only begin or end like those of a topic.
  ['Как начать работать?', 'ask:Что важного сегодня?'],
  ['Окно не открывается', 'ask:Что важного сегодня?'],
  ['Останови работу', 'do:runPlan:Останови работу'],
  // Nothing is made of what is neither a question nor a task.
  ['абракадабра шмурдяк', 'ask:Что важного сегодня?'],
  // A task may share a word with a record or name a business, and a supplier is no stock.
  ['Подготовь отчёт для совета директоров', 'do:runPlan:Подготовь отчёт для совета директоров'],
  ['Напиши пост про кафе', 'do:runPlan:Напиши пост про кафе'],
  ['Список поставщиков', 'go:procurement.suppliers'],
  ['Что нужно заказать?', 'do:createPO'],
  ['Когда придёт кофе?', 'go:procurement.po'],
  ['Что подписать?', 'go:finance.docs'],
  ['Сравни кафе и ритейл', 'go:holding.compare'],
  // What no record has is left out, unless it is a name.
  ['Последние заказы', 'go:erp.orders'],
])('"%s" gets what it asks for', async (question, act) => {
  // One matching action is enough; the answer may offer others next to it.
  expect((await ask(question)).acts).toContain(act);
});

// The columns are the question, the screen, a part of the tile's label there, and a change that
// has to lower the figure by exactly one. For the stock row, a quantity of 900 lifts the item
// above its minimum, so one item fewer is running out.
test.each([
  ['Что заканчивается на складе?', 'erp.inventory', 'Ниже минимума', () => xUpdate('sku', 'HM-2245', { qty: 900 })],
  [
    'Сколько обращений открыто?',
    'support.stats',
    'Открытых обращений',
    () => xUpdate('ticket', 'T-9920', { st: 'closed' }),
  ],
])('"%s" is answered with the figure on the screen, also after a change', async (question, screen, figure, change) => {
  const [route, tab] = screen.split('.');
  // Opens the screen anew on each call, so that the tile is drawn from the present records.
  // `parseInt` takes the leading digits of the first bold part of the answer and tolerates words
  // after them, whereas `Number` gives NaN if the tile holds anything but a number.
  const both = async () => {
    go(route, tab);
    const shown = $$('.kpi').find((kpi) => kpi.textContent.includes(figure))!;
    return [
      Number.parseInt((await ask(question)).said.querySelector('b')!.textContent, 10),
      Number($('.value', shown)!.textContent),
    ];
  };
  const [said, shown] = await both();
  expect(said).toBe(shown);
  change();
  // Comparing the two with each other would also pass if neither had noticed the change. If both
  // said 5 before, this wants 4 and 4.
  expect(await both()).toEqual([said - 1, shown - 1]);
});

test('records are found by the words that people use for them', async () => {
  // The name and the next step hold the words that the questions below look for. The record stays
  // after the test.
  const deal = xCreate('deal', { name: 'Кофейня в Ярославле', next: 'Позвонить Артёму' }, { silent: true })!;
  // Gives the type and id behind the first link in the answer's list, or undefined if there is no
  // such link, which then fails the match. So the record must come first, not merely be somewhere
  // in the list.
  const first = async (question: string) => (await ask(question)).said.querySelector<HTMLElement>('li .link')?.dataset;
  // The same deal is looked for by its exact name, by another case ending ("кофейней"), by its
  // next step with "е" typed for "ё" ("Артему"), and by its bare id.
  for (const question of [
    'Покажи сделку Кофейня в Ярославле',
    'Что с кофейней в Ярославле?',
    'Кому позвонить? Артему',
    deal.id,
  ])
    expect(await first(question), question).toMatchObject({ t: 'deal', id: deal.id });
  // Who names the type and a client means that record, not sales in general.
  expect(await first('Покажи сделку с Velmora')).toMatchObject({ t: 'deal', id: 'D-1042' });
  // The type's name narrows the search to what else is asked for.
  const orders = (await ask('Заказы из Самары')).said.querySelectorAll<HTMLElement>('li .link');
  expect([...orders].map(({ dataset }) => dataset.t)).toContain('order');
  // The deal created above has Yaroslavl in its name, so a search through all types would find
  // something. Since the question names orders, that deal must not turn up, and the exact text
  // leaves no room for a list of other finds.
  for (const question of ['Заказы из Ярославля', 'Заказы из Мурманска'])
    expect((await ask(question)).text, question).toBe('Заказы: ничего не нашлось.');
});

// The patterns run over plain text in which a heading and the first entry of a list touch, hence
// "На складе:Наушники" without a blank. A leading `^` demands that the named thing comes first,
// and a closing `$` that nothing follows, so the deal Tamara won is the only find. Negative
// lookaheads forbid a wrong part: who is responsible for the warehouse must not go on to list
// storekeepers.
test.each([
  ['Lenorra заплатила?', /^Долг Lenorra: .* просрочено/],
  ['телефон Невельского', /^Игорь Невельский, директор по логистике, \+7/],
  ['кто отвечает за склад', /^Николай Ступаков, начальник склада, (?!.*кладовщик)/],
  ['когда Velmora вернёт деньги', /^Долг Velmora Home: /],
  ['сколько наушников', /^На складе:Наушники/],
  ['остатки в Казани', /^На складе:Велотренажёр/],
  ['кто ведёт Velmora', /Velmora Home · Компания · ведёт Диана Кравцевич/],
  ['сколько задач у Чередовой', /^Юлия Чередова, открытых задач: 1\./],
  ['сколько кофе осталось', /^На складе:Кофе .* осталось 86/],
  ['сделки Тамары', /^Сделки, всего 3:/],
  ['сколько сделок выиграла Тамара', /^Нашёл в системе:Кейтеринг для офисов · Сделка · Выиграна$/],
  ['сделки Ступакова', /^Сделки: ничего не нашлось. Нашёл в системе:Николай Ступаков/],
  ['найди номер 201', /^Нашёл в системе:Номер 201, Делюкс · Номер · [А-Я][а-я]+$/],
  ['какие номера свободны', /^Номера, всего 4:.*103, Стандарт · Номер · Свободен/],
  ['сколько приёмов сегодня', /^Приёмы сегодня, всего 17:/],
  ['записи на завтра', /^Брони и записи завтра, всего 3:/],
  ['сколько записей в салоне сегодня', /^К мастерам сегодня: \d+ запис/],
  ['что просрочено в аптеке', /^Просрочено и ещё не списано: 1 партия\..*Ибупрофен/],
  ['забронируй номер на завтра', /^Номера бронируют в шахматке/],
  ['какая маржа у капучино', /^Нашёл в системе:Капучино 300 мл · Позиция меню/],
  ['какие модули подключены', /^Подключено модулей: /],
  ['открой кофейню по шаблону', /^Новый бизнес запускают по шаблону отрасли/],
  ['как открыть новый бизнес', /^Нажмите «Новый бизнес»/],
  ['приёмы послезавтра', /^Приёмы \d+ [а-я]+: ничего не нашлось/],
  ['какие обходы сегодня', /^(?!.*ничего).*Обход/],
  ['какие обходы завтра', /^Обходы завтра: ничего не нашлось/],
  ['отпуск Чередовой', /^Юлия Чередова, осталось \d+ д.* на согласовании/],
])('"%s" is about the one that is named', async (question, answer) => {
  expect((await ask(question)).text).toMatch(answer);
});

// Each pattern is tied to the start of the text, so a correct figure further down doesn't count.
// `[\d\s]+` lets a large number be grouped by blanks, non-breaking ones included. Questions about
// the weather or where to start must admit that they weren't understood instead of showing records
// that share a word with them.
test.each([
  ['Добрый день, сколько денег на счетах?', /^Деньги холдинга:/],
  ['Сколько человек в холдинге?', /^В холдинге [\d\s]+ сотрудник/],
  ['Сколько людей в логистике?', /^В Tarvik Logistics \d+ сотрудник/],
  ['Какие вакансии открыты?', /^Холдинг: \d+ открыт/],
  ['Новые лиды', /^У холдинга лидов: \d+ на/],
  ['Работает ли 1С?', /^1С:Предприятие: работает\./],
  ['Сколько налогов платить?', /^Ближайший налоговый платёж: /],
  // One word that many records have says nothing, a rare one does.
  ['Подробнее о Kubernetes', /^Нашёл в системе:Переезд в Kubernetes/],
  ['Погода в Москве', /^Не понял вопрос\./],
  ['С чего начать?', /^Не понял вопрос\./],
  ['Что продаётся лучше всего?', /^Больше всего валовой прибыли за месяц приносят: ?Робот-пылесос/],
  // A business is meant rather than the records that tell of it, and a colleague is also called by the first name.
  ['Расскажи про логистику', /^Tarvik Logistics, руководит /],
  ['Отпуск Тамары', /^Тамара Кежерадзе, осталось /],
  ['Сколько возвратов?', /^Оформлено возвратов: /],
  ['Задачи на завтра', /^Задач на завтра/],
  ['Какие платежи сегодня?', /^Предстоит оплатить:/],
  ['Сколько стоит биткоин?', /^BTC\/USDT: /],
])('the answer to "%s" begins with what was asked', async (question, answer) => {
  expect((await ask(question)).text).toMatch(answer);
});

// The task is due yesterday and belongs to the current user, so it has to appear both among one's
// own tasks and among the late ones.
test('tasks are those of who asks, or those that are late, as in their list', async () => {
  const task = xCreate('task', { t: 'Позвонить в банк', pr: 'pr1', who: ME.name, due: dateStr(-1) }, { silent: true })!;
  for (const question of ['Мои задачи', 'Какие задачи просрочены?'])
    expect((await ask(question)).text, question).toContain(task.t);
  // With this task done, the answer must say that none are open. That holds only while the demo
  // data gives this user no other open task.
  xUpdate('task', task.id, { st: 'done' });
  expect((await ask('Мои задачи')).text).toContain('открытых задач нет');
});

test('who is away beyond the end of the month is back on the day of the request', async () => {
  const { name } = person('u30');
  // Forty days are longer than any month, so the end falls into a later month on whatever day the
  // test runs. The 41 days of the request count both the first and the last.
  const span = { from: dateStr(0), to: dateStr(40) };
  LEAVE_REQ.push({ id: 'LV-90', who: name, type: 'vac', days: 41, st: 'ok', ...span });
  // Asked once without a day and once with today's date spelled out. Both must be answered as
  // "Сегодня", with the same day of return.
  for (const day of ['', ` ${spokenDay(parseRu(span.from)!)}`])
    expect((await ask(`Кто в отпуске${day}?`)).text).toMatch(
      new RegExp(`^Сегодня.*${name}: отпуск до ${spokenDay(parseRu(span.to)!)}`),
    );
  // Takes off the request pushed above, which works because it is still the last in the shared
  // list.
  LEAVE_REQ.pop();
});

test('what an answer says of private people, who is ill among them, the model doesn’t read later', async () => {
  // Passes the answer's markup through the same filter that prepares earlier answers for the
  // model, and gives the text that is left.
  const read = async (question: string) => forModel((await aiAnswer(question)).html).text;
  const { name } = person('u30');
  LEAVE_REQ.push({ id: 'LV-90', who: name, type: 'sick', days: 2, st: 'ok', from: dateStr(0), to: dateStr(1) });
  // People do see the name on the screen. Without this check, its absence below could simply mean
  // that the answer never had it.
  expect((await ask('Кто на больничном?')).text).toContain(name);
  // The last question joins sick leave with money, so the private part has to be hidden in a
  // combined answer too. Both names are looked for in every text, whichever one the question is
  // about.
  for (const question of [CONTACTS[0].n, `Отпуск ${name}`, 'Кто на больничном и сколько денег на счетах?']) {
    const text = await read(question);
    expect(text, question).toContain(HIDDEN);
    for (const one of [CONTACTS[0].n, name]) expect(text, question).not.toContain(one);
  }
  LEAVE_REQ.pop();
  // Also where a part for people stands in another.
  expect(plainText(forModel(forPeople(html`Оклад ${forPeople('300')}\u00a0000 ₽`)))).toBe(HIDDEN);
  // A plain string with a bare "<" must come through whole; read as markup, it could lose
  // everything after that sign.
  expect(plainText(forModel('2,4\u00a0млн < 3 млн'))).toBe('2,4\u00a0млн < 3 млн');
});

test('a role hears nothing of sections and records that are closed to it', async () => {
  // Asks again on each call, so the same question is answered under whichever role is set at that
  // moment. The invoice found before the switch proves that there is something to withhold.
  const found = async () =>
    $$<HTMLElement>('li .link', (await ask('Velmora Home')).said).map(({ dataset }) => dataset.t);
  expect(await found()).toContain('invoice');
  XS.asRole = ROLES.indexOf('Оператор');
  expect(await found()).toContain('company');
  expect(await found()).not.toContain('invoice');
  // One question asks for a figure, the other for help with the section. Both get the bare
  // refusal, and the exact comparison rules out any figure or hint beside it.
  for (const question of ['Сколько стоит портфель?', 'Как работать с разделом «Трейдинг»?'])
    expect((await ask(question)).text).toBe('Роль «Оператор» не имеет доступа к разделу «Трейдинг».');
});
