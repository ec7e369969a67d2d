import { afterEach, beforeAll, expect, test } from 'vitest';
import { ROLES } from '#data';
import { $, $$, element, html, S } from '#kit';
import { XS, xCreate, xUpdate } from '#records';
import { go } from '#shell';
import '../page/whole.ts';

// What the page consists of comes after the page itself.
const { aiAnswer } = await import('#assistant/answers/answer.ts');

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
  // Words that only begin or end like those of a topic.
  ['Как начать работать?', 'do:runPlan'],
  ['Окно не открывается', 'do:runPlan'],
  ['Останови работу', 'do:runPlan'],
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
  const first = async (question: string) => (await ask(question)).said.querySelector<HTMLElement>('li button')?.dataset;
  for (const question of ['Что с кофейней в Ярославле?', 'Кому позвонить? Артему', deal.id])
    expect(await first(question), question).toMatchObject({ t: 'deal', id: deal.id });
  // Who names the type and a client means that record, not sales in general.
  expect(await first('Покажи сделку с Velmora')).toMatchObject({ t: 'deal', id: 'D-1042' });
  // The type's name narrows the search to what else is asked for.
  const orders = (await ask('Заказы из Самары')).said.querySelectorAll<HTMLElement>('li button');
  expect([...orders].map(({ dataset }) => dataset.t)).toContain('order');
  expect((await ask('Заказы из Ярославля')).text).toMatch(/^Понял задачу/);
});

test('a role hears nothing of sections and records that are closed to it', async () => {
  const found = async () =>
    $$<HTMLElement>('li button', (await ask('Velmora Home')).said).map(({ dataset }) => dataset.t);
  expect(await found()).toContain('invoice');
  XS.asRole = ROLES.indexOf('Оператор');
  expect(await found()).toContain('company');
  expect(await found()).not.toContain('invoice');
  for (const question of ['Сколько стоит портфель?', 'Как работать с разделом «Трейдинг»?'])
    expect((await ask(question)).text).toBe('Роль «Оператор» не имеет доступа к разделу «Трейдинг».');
});
