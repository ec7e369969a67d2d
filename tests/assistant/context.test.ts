/*
 * Checks what the model gets to know: the context sent with a question, the results of its tools,
 * and earlier answers that it reads again. The tests compare these with the figures on the
 * screens, with the rights of a role and with the rule on private people. To prove that something
 * is withheld, they plant striking values in the records and search everything the model is told
 * for them. The page is drawn before each test; role and business are reset afterwards.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { API_KEYS, APPROVALS, CANDS, CONTACTS, DEALS, PEOPLE, VACANCIES, WEBHOOKS } from '#data';
import '#modules/index.ts';
import '#record-types/index.ts';
import { aiAnswer } from '#assistant/answers/answer.ts';
import '#assistant/answers/topic-order.ts';
import { lmTurns } from '#assistant/chat/turns.ts';
import { lmCtx } from '#assistant/context/lines.ts';
import { lmRules } from '#assistant/context/rules.ts';
import { lmRuTax } from '#assistant/context/taxes.ts';
import { lmVal } from '#assistant/context/values.ts';
import { HIDDEN } from '#assistant/context/visible.ts';
import { lmTools } from '#assistant/tools/tools.ts';
import { $$, element, FN, html, S } from '#kit';
import { can, ENT, idOf, XS, xRows } from '#records';
import { go, renderApp } from '#shell';

beforeEach(() => {
  document.body.innerHTML = '<div id="app"></div>';
  Object.assign(S, { route: 'dashboard', tab: null, biz: 'all', logged: true });
  renderApp();
});
afterEach(() => {
  XS.asRole = null;
  S.biz = 'all';
});

const OPERATOR = 5;

test.each(['all', 'retail'])('the model hears the figures that the screens show: %s', async (biz) => {
  S.biz = biz;
  for (const [route, tab] of [
    ['finance', 'overview'],
    ['crm', 'pipeline'],
  ]) {
    go(route, tab);
    // The screens group digits with non-breaking spaces, which are turned into plain ones to match
    // the model's text. The check on the count keeps the loop from passing merely because no tile
    // was found.
    const shown = $$('#view .kpi .value').map((el) => el.textContent.replaceAll('\u00a0', ' '));
    const told = await lmRules(false);
    expect(shown.length).toBeGreaterThan(3);
    for (const figure of shown) expect(told).toContain(figure);
  }
});

test('with a business chosen, only its own figures are called so', async () => {
  S.biz = 'retail';
  const lines = (await lmRules(false)).split('\n');
  // Cuts each marked line at its first blank or colon, which leaves its opening word, such as
  // "Выручка". The order of the lines is compared as well.
  const marked = lines.filter((line) => line.includes('(«Tarvik Retail»)')).map((line) => line.split(/[ :]/, 1)[0]);
  expect(marked).toEqual(['Выручка', 'Воронка', 'Счета', 'Сделки', 'Вакансии', 'Проекты']);
});

test('nothing of sections that are closed to the role is told', async () => {
  XS.asRole = OPERATOR;
  // With the tools included, the text also lists the types of records, so a closed type would show
  // up there too. The two lines that must be present rule out an empty text.
  const text = await lmRules(true);
  expect(text).toContain('crm — CRM и продажи');
  expect(text).toContain('Сделки [deal]');
  for (const closed of [
    'finance —',
    'hr —',
    'Деньги на счетах',
    'Выручка',
    '[invoice]',
    'invoice — ',
    '[vacancy]',
    'НДФЛ',
  ])
    expect(text).not.toContain(closed);
});

test('tools are mentioned only where there are some', async () => {
  expect(await lmRules(true)).toMatch(/draft_record.*Типы записей.*deal — Сделка/s);
  expect(await lmRules(false)).not.toMatch(/_record|Типы записей/);
});

/** What people earn, and keys, in a form that can't be there by accident. */
const PAY = 7_654_321;
const KEY = 'не-для-чужих';

/**
 * Builds the tools anew on each call, so the role and the rules of that moment apply.
 */
const use = async (name: string, input: Record<string, unknown>) =>
  lmTools(() => {}, 'copchat')
    .find((tool) => tool.name === name)!
    .execute(input);

/**
 * Calls the page's own handler for the switch, which expects an element that carries the rule's
 * id.
 */
const setRule = (id: string, on: boolean) => FN.aiRule!(on, element(html`<i data-id="${id}"></i>`));

test('private people stay on the own servers while the rule says so', async () => {
  const [contact, deal, candidate] = [CONTACTS[0], DEALS[0], CANDS[0]];
  // Puts the private person into a deal, a record that may be read, so the name has to be hidden
  // inside it as well.
  deal.contact = contact.n;
  Object.assign(contact, { em: 'private@mail.example' });
  const read = async () => JSON.stringify(await use('get_record', { type: 'deal', id: deal.id }));
  expect(await read()).not.toContain(contact.n);
  for (const [type, { id }] of [
    ['contact', contact],
    ['candidate', candidate],
  ] as const) {
    await expect(use('find_records', { type })).rejects.toThrow('только локально');
    await expect(use('get_record', { type, id })).rejects.toThrow('только локально');
  }
  setRule('local', false);
  expect(await read()).toContain(contact.n);
  const found = JSON.stringify(await use('find_records', { type: 'contact', query: contact.n }));
  expect(found).toContain(contact.n);
  // Lifting the rule reveals the name but still not the e-mail address.
  expect(found).not.toContain('private@');
  // Nor can it be guessed by searching for it.
  expect(await use('find_records', { type: 'contact', query: 'private' })).toMatchObject({ total: 0 });
  setRule('local', true);
});

test('pay, keys and phones reach neither the context nor a tool, whoever asks', async () => {
  // Otherwise nothing at all is told of candidates.
  setRule('local', false);
  // Pay and keys are planted in every record that can hold them, so it doesn't matter which ones
  // the tools return.
  for (const person of PEOPLE) Object.assign(person, { salary: PAY, ph: KEY, email: KEY });
  for (const candidate of CANDS) Object.assign(candidate, { sal: PAY, offer: PAY, ph: KEY });
  for (const vacancy of VACANCIES) vacancy.sal = PAY;
  for (const request of APPROVALS) if (request.type === 'Найм') request.sum = PAY;
  for (const key of API_KEYS) key.key = KEY;
  for (const hook of WEBHOOKS) hook.sec = KEY;

  const told: unknown[] = [await lmCtx()];
  for (const type of Object.keys(ENT).filter((type) => can(type, 'view'))) {
    told.push(await use('find_records', { type, limit: 12 }));
    // Nor can a salary be guessed by searching for it.
    expect(await use('find_records', { type, query: String(PAY) })).toMatchObject({ total: 0 });
    // A refusal becomes text instead of ending the loop, and that text is searched like the rest.
    for (const r of xRows(type)) told.push(await use('get_record', { type, id: idOf(type, r) }).catch(String));
  }
  // Without blanks, "7 654 321" and "7654321" look alike, so grouping the digits can't disguise
  // the pay.
  const text = JSON.stringify(told).replace(/[\s\u00a0]/g, '');
  expect(text).toContain(HIDDEN);
  expect(text).not.toContain(String(PAY));
  expect(text).not.toContain('7,7млн');
  expect(text).not.toContain(KEY);
});

test('of earlier answers, the model reads all but what is only for people', async () => {
  // Every request but the hiring ones is set to 0, so the total would equal the pay and has to be
  // hidden too.
  for (const request of APPROVALS) request.sum = request.type === 'Найм' ? PAY : 0;
  const read = async (question: string) =>
    (await lmTurns([await aiAnswer(question)]))[1].content.replaceAll('\u00a0', ' ');
  // With all other amounts, a total would tell the pay.
  expect(await read('Что важного сегодня?')).toContain(`На согласовании 5 запросов на ${HIDDEN}`);
  expect(await read('Какие платежи ждут согласования?')).toMatch(/Go-разработчик: \[скрыто\], срок/);
  expect(await read('Кто у нас CTO?')).toMatch(/^Тимур Ахмеров, CTO.*, \[скрыто\]/);
});

test('no type of record has a field for pay, passports or passwords that the model may read', () => {
  const fields = Object.values(ENT).flatMap((d) => d!.fields.map((f) => ({ f, type: d!.type })));
  const secret = fields.filter(({ f }) => /зарплат|оклад|паспорт|снилс|парол|токен|секрет для/i.test(f.l));
  expect(secret.length).toBeGreaterThan(3);
  // The comparison includes the type and the key only so that a failure tells which field it was.
  // The value 5 stands for any content.
  for (const { f, type } of secret) expect([type, f.k, lmVal(f, 5, {})]).toEqual([type, f.k, HIDDEN]);
});

test.each([
  [2025, [/^Нормы РФ до 2026 года здесь не ведутся. Налоги РФ с 2026 года: НДС 22%/]],
  [
    2026,
    [
      /на УСН без НДС при доходе до 20 млн ₽/,
      /МРОТ Москвы 39 730 ₽/,
      /С 1 января 2027: .*лимит патента 15 млн ₽.*МРОТ 28 935 ₽ \(по проекту закона\)/,
    ],
  ],
  [
    2027,
    [
      /МРОТ Москвы на 2027 год ещё не утверждён, в 2026 году 39 730 ₽/,
      /с выплат до 3 311 000 ₽ \(по проекту закона\) в год/,
    ],
  ],
  [2028, [/в 2026 году 39 730 ₽/, /НДФЛ по доходу за год: 13% до 2,4 млн ₽, .*22% свыше;/]],
])('the taxes of %i', (year, parts) => {
  // Months count from 0, so this is 1 June. Years without rules of their own fall back on known
  // ones and say so: 2025 is given the taxes of 2026, and 2028 still quotes Moscow's minimum wage
  // of 2026.
  const text = lmRuTax(new Date(year, 5, 1)).replaceAll('\u00a0', ' ');
  for (const part of parts) expect(text).toMatch(part);
});
