/*
 * Checks that answers, rules and tools follow the data sources that are switched on, and what the
 * assistant says about itself. Questions are asked of the whole page, and the same state is then
 * read from lmRules and lmTools, which serve the model.
 */
import { afterEach, expect, test } from 'vitest';
import { element, FN, html, S } from '#kit';
import { DB } from '#records';
import { ask } from '../page/ask.ts';
import '../page/whole.ts';

// What the page consists of comes after the page itself.
const { lmRules } = await import('#assistant/context/rules.ts');
const { lmTools } = await import('#assistant/tools/tools.ts');

S.logged = true;
afterEach(() => DB.reset());

/**
 * Calls the handler of the switch directly, with a bare element that carries the source's name in
 * data-id.
 */
const switchSource = (name: string, on: boolean) => FN.aiSource!(on, element(html`<i data-id="${name}"></i>`));

test.each([
  ['CRM и продажи', 'Какие сделки без движения?', 'deal'],
  ['ERP и склад', 'Что заканчивается на складе?', 'sku'],
  ['Финансы и банки', 'Сколько денег на счетах?', 'invoice'],
  ['BI и хранилище', 'Выручка по городам', undefined],
  ['Серверы', 'Какие серверы перегружены?', 'server'],
  ['Трейдинг', 'Сколько стоит портфель?', undefined],
])('no conversation tells of «%s» while it is switched off', async (name, question, type) => {
  const off = `Источник «${name}» отключён`;
  // The first tool is find_records, an order that the last test here holds.
  const find = async () => lmTools(() => {}, 'copchat')[0].execute({ type });
  expect((await ask(question)).text).not.toContain(off);
  switchSource(name, false);
  expect(await ask(question)).toMatchObject({ text: expect.stringContaining(off), acts: ['do:showSources'] });
  const rules = await lmRules(true);
  expect(rules).toContain(`Отключены источники данных: ${name}.`);
  // Without a record type there is nothing to look up, so such a row ends here with its source
  // still off, and DB.reset() follows.
  if (!type) return;
  expect(rules).not.toMatch(new RegExp(`\\[${type}\\]|${type} — `));
  // The tool has to refuse with an error, since an empty result would read as if there were no
  // such records.
  await expect(find()).rejects.toThrow('нет доступа');
  switchSource(name, true);
  expect(await find()).toMatchObject({ type });
});

test('records of a source that is off are not found either', async () => {
  const question = 'Velmora Home';
  expect((await ask(question)).text).toContain('Компания');
  switchSource('CRM и продажи', false);
  expect((await ask(question)).text).not.toMatch(/Сделка|Компания|Контакт/);
});

test.each([
  ['Какие модели ты используешь?', 'Claude Sonnet', 'go:ai.models'],
  ['Какой у тебя лимит?', '1500 $', 'go:ai.policy'],
  ['Какая зарплата у Марины Горлицкой?', 'Марина Горлицкая', 'go:ai.policy'],
  ['Что ты умеешь?', 'Трейдинг', 'ask:Что важного сегодня?'],
])('"%s" is answered about itself', async (question, said, act) => {
  const { text, acts } = await ask(question);
  // Spaces are dropped on both sides, so that a non-breaking one within «1500 $» makes no
  // difference.
  expect(text.replace(/[\s\u00a0]/g, '')).toContain(said.replace(/\s/g, ''));
  expect(acts).toContain(act);
});

test('the model first hears who asks, and a host that takes few tools gets those that read', async () => {
  expect((await lmRules(true)).split('Контекст на сейчас:\n')[1]).toMatch(/^Пользователь: /);
  const names = lmTools(() => {}, 'copchat').map(({ name }) => name);
  expect(names.slice(0, 3)).toEqual(['find_records', 'get_record', 'describe_type']);
});
