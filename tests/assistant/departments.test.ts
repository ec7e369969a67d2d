/*
 * Asks the assistant questions about the work of the departments and checks where its answers
 * lead, what they say and what they hold back. Questions go through ask(), which gives the
 * answer's text, its element and the actions of its buttons. Figures are compared with those on
 * the screens themselves and not with fixed numbers, so an answer has to be worked out from the
 * current records. The data and the role are put back after each test.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import { ROLES, VISITORS } from '#data';
import { $, $$, dateStr, element, FN, html, S, sameDay } from '#kit';
import { DB, ENT, XS, xCreate, xRows, xUpdate } from '#records';
import { go } from '#shell';
import { ask } from '../page/ask.ts';
import '../page/whole.ts';

// What the page consists of comes after the page itself.
const { aiAnswer } = await import('#assistant/answers/answer.ts');
const { forModel } = await import('#assistant/context/visible.ts');
const { lmTools } = await import('#assistant/tools/tools.ts');

beforeAll(() => {
  S.logged = true;
});
afterEach(() => {
  XS.asRole = null;
  DB.reset();
});

test.each([
  ['Где моя заявка?', 'go:desk.mine'],
  ['Какие заявки просрочены?', 'go:desk.all'],
  ['Кто придёт завтра?', 'go:guard.visitors'],
  ['Почему тревога?', 'go:guard.incidents'],
  ['Сколько доставок без курьера?', 'go:delivery.dispatch'],
  ['Сколько наличных у курьеров?', 'go:delivery.cash'],
  ['Что в кассе?', 'go:accounting.cash'],
  ['Когда сдавать НДС?', 'go:accounting.taxes'],
  ['Какие договоры истекают?', 'go:legal.contracts'],
  ['Свободна ли Ока в 15:00?', 'go:booking'],
  ['Сколько грузчиков не хватает?', 'go:outstaff.orders'],
  ['Кто из исполнителей свободен?', 'go:outstaff.workers'],
  ['Какие тендеры ждут решения?', 'go:procurement.rfq'],
  ['Какие заявки на закупку ждут согласования?', 'go:procurement.requests'],
  ['Какие машины пора на ТО?', 'go:logistics.fleet'],
  ['Сколько заказов ждут сборки?', 'go:erp.wtasks'],
  ['Сколько свободных ячеек?', 'go:erp.cells'],
  ['Сколько у меня дней отпуска?', 'go:portal.pay'],
  ['Кто из моих коллег в отпуске?', 'go:hr.leave'],
  ['Какие курсы мне пройти?', 'go:portal.learn'],
  ['Кто не прошёл обучение?', 'go:hr.learning'],
  ['Как заказать пропуск?', 'go:guard.visitors'],
  ['Что с моей заявкой?', 'go:desk.mine'],
  ['Мои брони', 'go:booking.list'],
  ['Есть свободная переговорка?', 'go:booking'],
  ['Какие машины свободны?', 'go:logistics.fleet'],
  ['Сколько людей на постах?', 'go:guard'],
  ['Какие посты опубликованы?', 'go:cms'],
  ['Курс доллара', 'go:trading'],
  // A business is more than the work that it does today.
  ['Вакансия курьера', 'go:hr.recruit'],
  ['Сколько людей в охране?', 'go:hr.recruit:security'],
  ['Выручка охраны', 'go:bi.dash:security:30'],
  ['Расскажи про аутстаффинг', 'go:dashboard:staff'],
  ['Расходы на доставку', 'go:finance'],
  // What isn't made by those who ask for it is bought.
  ['Закажи товар', 'do:createPO'],
])('"%s" leads to the department’s screen', async (question, act) => {
  // Other buttons may stand beside the expected one, and their order doesn't matter here.
  expect((await ask(question)).acts).toContain(act);
});

test.each([
  ['Кому пожаловаться на принтер?', 'IT', 'Поломка', ''],
  ['Не включается монитор', 'IT', 'Поломка', 'Не включается монитор'],
  ['Закажи машину в аэропорт', 'Логистика', 'Транспорт на мероприятие', 'Закажи машину в аэропорт'],
  ['Капает кондиционер', 'АХО', 'Ремонт', 'Капает кондиционер'],
  ['Закажи справку с места работы', 'HR', 'Справка с места работы', 'Закажи справку с места работы'],
])('"%s" is a request to a department', async (question, d, c, t) => {
  // The button carries the department, the kind of request and its text. A description or an order
  // is passed on as the text, while the mere question whom to complain to leaves it empty.
  expect($('[data-a=deskNew]', (await ask(question)).said)!.dataset).toMatchObject({ d, c, t });
});

// Each row has a question, the screen and tab, the label of the figure there, and a change of
// records that may move that figure.
test.each([
  ['Кто сегодня на постах?', 'guard.overview', 'На постах сейчас', () => xUpdate('gshift', 'СМ-902', { st: 'done' })],
  [
    'Сколько доставок без курьера?',
    'delivery.dispatch',
    'Ждут курьера',
    () => xUpdate('delivery', 'ДС-7718', { cour: 'K-18' }),
  ],
  [
    'Сколько наличных у курьеров?',
    'delivery.cash',
    'Наличные у курьеров',
    () => xUpdate('courier', 'K-07', { cash: 0 }),
  ],
  [
    'Каким клиентам нужны люди?',
    'outstaff.overview',
    'Идёт подбор',
    () => xUpdate('osorder', 'АЗ-305', { st: 'closed' }),
  ],
  [
    'Что в кассе?',
    'accounting.cash',
    'Остаток в кассе',
    () => xCreate('cashop', { kind: 'in', cp: 'Кафе', sum: 500 }, { silent: true }),
  ],
  [
    'Какие договоры истекают?',
    'legal.contracts',
    'Истекают в 30 дней',
    () => xUpdate('contract', 'ДГ-2026-118', { end: dateStr(5) }),
  ],
  [
    'Сколько у нас договоров?',
    'legal.contracts',
    'Действующих договоров',
    () => xUpdate('contract', 'ДГ-2026-118', { st: 'active' }),
  ],
  ['Сколько свободных ячеек?', 'erp.cells', 'Свободно', () => {}],
])('"%s" is answered with the figure on the screen, also after a change', async (question, screen, figure, change) => {
  const [route, tab] = screen.split('.');
  const expectSame = async () => {
    // Opened anew on each call, so that the figure is drawn from the records as they are now.
    go(route, tab);
    const shown = $$('.kpi').find((kpi) => kpi.textContent.includes(figure))!;
    const value = $('.value', shown)!.textContent;
    // The answer must begin with the figure, though more may follow, such as a unit. The lookahead
    // keeps 5 from matching the start of 50.
    expect($('b', (await ask(question)).said)!.textContent).toMatch(new RegExp(`^${value}(?!\\d)`));
    return value;
  };
  await expectSame();
  // The second comparison would fail if either side kept a figure from before the change.
  change();
  await expectSame();
});

test('an incident that is only watched is still open, in the answer and in the list', async () => {
  // Applies the filter of the list's own "open" view, so the expected number is what people see
  // there.
  const listed = () => xRows('incident').filter(ENT.incident!.views.find(({ id }) => id === 'open')!.f as never).length;
  // The answer has to follow the list in both states: a watched incident is counted and a solved
  // one is not.
  for (const st of ['Наблюдаем', 'Решён'] as const) {
    xUpdate('incident', 'INC-482', { st });
    expect($('b', (await ask('Сколько открытых инцидентов?')).said)!.textContent).toBe(String(listed()));
  }
});

test('whoever may not make a pass asks the guards for it', async () => {
  // This role gets a request to the guards in place of the pass itself, whether it orders one or
  // asks how to.
  XS.asRole = ROLES.indexOf('Менеджер');
  for (const question of ['Закажи пропуск Ивану Петрову на завтра', 'Как заказать пропуск?'])
    expect($('[data-a=deskNew]', (await ask(question)).said)!.dataset, question).toMatchObject({
      d: 'Охрана',
      c: 'Пропуск гостю',
    });
});

test('who is to stand on the posts another day is told for that day', async () => {
  // Takes a shift dated tomorrow from the data, so the test holds on whatever day it runs.
  const [shift] = xRows('gshift').filter(({ date }) => sameDay(date, dateStr(1)));
  const { text } = await ask('Кто завтра на постах?');
  expect(text).toContain(shift.who);
  expect(text).not.toContain('сейчас');
});

test('a contract is found by what it is about', async () => {
  const { text } = await ask('Когда заканчивается договор аренды?');
  // The question names the rent, not the title of the contract. The text starts with the find, so
  // no other record may come before it.
  expect(text).toMatch(/^Нашёл в системе:Помещение Tarvik Café №4 · Договор/);
});

test('a model hears no guest’s name while personal data stay here, and never what opens the door', async () => {
  const { html: answer } = await aiAnswer('Какие гости придут?');
  const { id, n, code, doc } = VISITORS.find(({ st }) => st === 'plan')!;
  // The person who asks sees the name; the version of the same answer that is made for a model
  // must not have it.
  expect(answer.text).toContain(n);
  expect(forModel(answer).text).not.toContain(n);
  const [, read] = lmTools(() => {}, 'copchat');
  // Reading the record directly is refused too, so the rule can't be got round with a tool.
  expect(() => read.execute({ type: 'visitor', id })).toThrow('тебе не видны');
  // Switches off the rule that keeps personal data here, after which the same call succeeds.
  FN.aiRule!(false, element(html`<i data-id="local"></i>`));
  const told = JSON.stringify(await read.execute({ type: 'visitor', id }));
  expect(told).toContain(n);
  // The name may now be told, but the code and the document stay out of the record even without
  // the rule.
  for (const secret of [code, doc]) expect(told).not.toContain(secret);
});
