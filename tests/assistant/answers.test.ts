import { afterEach, beforeAll, expect, test } from 'vitest';
import { CONTACTS, LEAVE_REQ, person, ROLES } from '#data';
import { $, $$, dateStr, element, html, parseRu, S, spokenDay } from '#kit';
import { XS, xCreate, xUpdate } from '#records';
import { go } from '#shell';
import '../page/whole.ts';

// What the page consists of comes after the page itself.
const { aiAnswer } = await import('#assistant/answers/answer.ts');
const { HIDDEN } = await import('#assistant/context/visible.ts');

beforeAll(() => {
  S.logged = true;
});
afterEach(() => {
  XS.asRole = null;
});

async function ask(question: string) {
  const { html: answer, acts = [] } = await aiAnswer(question);
  const said = element(html`<div>${answer}</div>`);
  return { said, text: said.textContent.replace(/\s+/g, ' ').trim(), acts: acts.map(([, does]) => does) };
}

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
  ['Где машины?', 'go:erp.logistics'],
  ['Кто сегодня не на работе?', 'go:hr.leave'],
  ['Что горит?', 'go:projects.timeline'],
  // A few everyday words that stand in some record, too.
  ['Составь план переезда офиса', 'do:runPlan:Составь план переезда офиса'],
  // Words that only begin or end like those of a topic.
  ['Как начать работать?', 'ask:Что важного сегодня?'],
  ['Окно не открывается', 'do:runPlan:Окно не открывается'],
  ['Останови работу', 'do:runPlan:Останови работу'],
])('"%s" gets what it asks for', async (question, act) => {
  expect((await ask(question)).acts).toContain(act);
});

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
  expect(await both()).toEqual([said - 1, shown - 1]);
});

test('records are found by the words that people use for them', async () => {
  const deal = xCreate('deal', { name: 'Кофейня в Ярославле', next: 'Позвонить Артёму' }, { silent: true })!;
  const first = async (question: string) => (await ask(question)).said.querySelector<HTMLElement>('li .link')?.dataset;
  for (const question of ['Что с кофейней в Ярославле?', 'Кому позвонить? Артему', deal.id])
    expect(await first(question), question).toMatchObject({ t: 'deal', id: deal.id });
  // Who names the type and a client means that record, not sales in general.
  expect(await first('Покажи сделку с Velmora')).toMatchObject({ t: 'deal', id: 'D-1042' });
  // The type's name narrows the search to what else is asked for.
  const orders = (await ask('Заказы из Самары')).said.querySelectorAll<HTMLElement>('li .link');
  expect([...orders].map(({ dataset }) => dataset.t)).toContain('order');
  expect((await ask('Заказы из Ярославля')).text).toMatch(/^Понял задачу/);
});

test.each([
  ['Lenorra заплатила?', /^Долг Lenorra: .* просрочено/],
  ['телефон Невельского', /^Нашёл в системе:Игорь Невельский/],
  ['сколько кофе осталось', /^На складе:Кофе .* осталось 86/],
  ['сделки Тамары', /^Сделки, всего 3:/],
  ['сколько сделок выиграла Тамара', /^Нашёл в системе:Кейтеринг для офисов · Сделка · Выиграна$/],
  ['сделки Ступакова', /^Сделки: ничего не нашлось. Нашёл в системе:Николай Ступаков/],
  ['отпуск Чередовой', /^Юлия Чередова, осталось \d+ д.* на согласовании/],
])('"%s" is about the one that is named', async (question, answer) => {
  expect((await ask(question)).text).toMatch(answer);
});

test('who is away beyond the end of the month is back on the day of the request', async () => {
  const { name } = person('u30');
  const span = { from: dateStr(0), to: dateStr(40) };
  LEAVE_REQ.push({ id: 'LV-90', who: name, type: 'vac', days: 41, st: 'ok', ...span });
  expect((await ask('Кто в отпуске?')).text).toContain(`${name}: отпуск до ${spokenDay(parseRu(span.to)!)}`);
  LEAVE_REQ.pop();
});

test('what an answer says of private people, who is ill among them, the model doesn’t read later', async () => {
  const raw = async (question: string) => (await aiAnswer(question)).raw;
  for (const question of [CONTACTS[0].n, 'Кто на больничном?', 'Кто на больничном и сколько денег на счетах?'])
    expect(await raw(question), question).toBe(HIDDEN);
  expect(await raw('Сколько денег на счетах?')).toBeUndefined();
});

test('a role hears nothing of sections and records that are closed to it', async () => {
  const found = async () =>
    $$<HTMLElement>('li .link', (await ask('Velmora Home')).said).map(({ dataset }) => dataset.t);
  expect(await found()).toContain('invoice');
  XS.asRole = ROLES.indexOf('Оператор');
  expect(await found()).toContain('company');
  expect(await found()).not.toContain('invoice');
  for (const question of ['Сколько стоит портфель?', 'Как работать с разделом «Трейдинг»?'])
    expect((await ask(question)).text).toBe('Роль «Оператор» не имеет доступа к разделу «Трейдинг».');
});
