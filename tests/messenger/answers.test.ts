/*
 * Puts questions to the assistant within the whole page and compares its answers with what the
 * current persona may know. The helper ask gives back the text together with the actions offered
 * beside it. Later tests set that text next to lmCtx, the context handed to the language model,
 * and the last one calls a tool of that model directly. Persona and records are shared by the
 * tests and put back after each, so a test may change role or rename a company without undoing it.
 */
import { afterEach, expect, test } from 'vitest';
import '../page/whole.ts';
import { lmCtx } from '#assistant/context/lines.ts';
import { lmTools } from '#assistant/tools/tools.ts';
import { CL } from '#data';
import { element, FN, html, S } from '#kit';
import { addMessage, chatById } from '#messenger/chat/chats.ts';
import { DB, xUpdate } from '#records';
import { personaApply } from '#roles/switching/apply.ts';
import { ask } from '../page/ask.ts';
import { restart } from '../records/restart.ts';

S.logged = true;
afterEach(() => {
  personaApply();
  DB.reset();
});

// Each row has a question, what its answer must match, and one action that must be among those
// offered. A plain string may stand anywhere in the answer, while an expression with ^ binds its
// beginning. In the second row [^:]*$ allows no further colon, so a second client listed with a
// message would fail it.
test.each<[string, string | RegExp, string]>([
  ['Какие сообщения я не прочитал?', /^Непрочитанные: ?Velmora Home: .*Новости холдинга/, 'go:chat'],
  ['Кратко: что пишут клиенты сегодня?', /^Клиенты пишут: ?Velmora Home: [^:]*$/, 'go:chat'],
  ['Есть ли вопросы от поставщиков?', /^Поставщики пишут: ?Arvelo Coffee: /, 'go:chat'],
  ['Кто ждёт моего ответа?', /^Ждут вашего ответа: ?Velmora Home: /, 'go:chat'],
  ['Напиши Марине Горлицкой, что согласен', 'Откройте чат: Марина Горлицкая', 'go:chat'],
  ['Напиши клиенту Velmora Home, что машина выехала', 'Откройте чат: Velmora Home', 'go:chat'],
  ['Что пишет Arvelo Coffee?', /^Arvelo Coffee: Приносим извинения/, 'go:chat'],
  ['Пишет ли мне Диана Кравцевич?', /^Диана Кравцевич \(последнее сообщение — ваше\): Отлично/, 'go:chat'],
  ['Где мессенджер?', /^Tarvik Connect: переписка/, 'go:chat'],
  ['О чём говорят в чате склада?', /^Склад Москва: /, 'go:chat'],
  ['Как написать коллеге?', 'Нажмите «Написать» в карточке сотрудника', 'go:chat'],
  ['Какие процессы идут?', /^Сейчас 4 процесса в работе:/, 'go:flows.runs'],
  ['Где застрял заказ Velmora Home?', /^Сейчас 1 процесс в работе:.*B2B-2043\): шаг 4 из 9/, 'do:walk:o2c'],
  ['На каком этапе закупка?', /^Сейчас 1 процесс в работе:.*ЗП-2206/, 'go:flows.runs'],
  ['Как проходит процесс закупки?', /^Потребность → закупка → оплата: 6 шагов/, 'do:walk:p2p'],
  ['Сколько длится цикл «заказ — деньги»?', 'в среднем 31 час, на 6 часов меньше', 'go:flows.runs'],
  ['Пройди со мной найм сотрудника', /^Вакансия → первый рабочий день: 6 шагов, 5 подразделений/, 'do:walk:hire'],
  // Others answer what only sounds like it.
  ['На каком этапе сделка с Velmora Home?', 'Оснащение', 'ask:Что важного сегодня?'],
  ['Какие обращения ждут ответа?', 'обращени', 'go:support'],
  ['Сколько человек ждут ответа по заявкам?', 'Открытых заявок', 'go:desk.all'],
  ['Что пишут в отзывах?', 'рейтинг в сторах', 'go:apps'],
  ['Процесс продаж', /^Выручка/, 'ask:Какой риск по ботам?'],
  ['Где застряла тревога?', 'происшествий', 'go:guard.incidents'],
  ['Где застрял заказ Lenorra?', 'Lenorra', 'ask:Что важного сегодня?'],
  ['Отправь деньги поставщику', /^Деньги холдинга/, 'go:finance'],
])('"%s" is answered by who knows it', async (question, said, leads) => {
  const { text, acts } = await ask(question);
  expect(text).toMatch(said);
  expect(acts).toContain(leads);
});

// The last two columns are names that must be told and names that must not be. A row whose first
// list is empty checks nothing but silence, so it holds whether the question is refused or simply
// finds nothing.
test.each<[string, string, string[], string[]]>([
  ['owner', 'Что мне пишут?', ['Марина Горлицкая', 'Машина выехала'], ['Курьеры: Москва']],
  ['courier', 'Что мне пишут?', ['Курьеры: Москва'], ['Марина Горлицкая', 'Машина выехала']],
  ['client', 'Что мне пишут?', ['Tarvik Group', 'Машина выехала'], ['Arvelo Coffee', 'Новости', 'Вакансия →']],
  ['client', 'Напиши моему менеджеру', ['Tarvik Group'], ['Новый чат']],
  ['client', 'Где застрял заказ B2B-2043?', [], ['Сквозные процессы', 'Вакансия →']],
  ['supplier', 'Какие процессы идут?', [], ['Velmora Home', 'Вакансия →', 'Машина выехала']],
])('a %s and the language model hear of what is there for them: "%s"', async (persona, question, open, closed) => {
  // Written before the persona changes, so every row starts from the same chats: owner and client
  // have to hear of this message, courier and supplier must not.
  addMessage(chatById(CL.chat)!, { a: 'u4', t: 'Машина выехала' });
  personaApply(persona);
  const answer = (await ask(question)).text;
  // Keeps just the context lines that begin with these two headings. A forbidden name elsewhere in
  // the context therefore doesn't fail the test.
  const told = (await lmCtx()).split('\n').filter((line) => /^(Непрочитанные чаты|Сквозные процессы)/.test(line));
  // A name that is open must be in both the answer and the context, so each is checked alone. For
  // closed names one joined text is enough, as a hit in either part fails.
  for (const name of open) for (const said of [answer, told.join()]) expect(said).toContain(name);
  for (const name of closed) expect(answer + told).not.toContain(name);
});

test('chats and processes are known by what a company is called now', async () => {
  xUpdate('company', 'co201', { n: 'Лавандовый двор' });
  // The restart ends the first pass, so the second one asks what has been read back from storage,
  // not what was left in memory. The label goes into the failure message to tell the two apart.
  for (const when of ['at once', 'after a restart']) {
    expect((await ask('Где застрял заказ Лавандовый двор?')).text, when).toContain('(Лавандовый двор, B2B-2043)');
    expect((await ask('Что пишет Лавандовый двор?')).text, when).toMatch(/^Лавандовый двор: /);
    await restart();
  }
});

test('while a source is switched off, nothing is told of its messages and orders', async () => {
  for (const source of ['Документы и почта', 'CRM и продажи'])
    FN.aiSource!(false, element(html`<i data-id="${source}"></i>`));
  const told = (await ask('Что мне пишут?')).text + (await ask('Какие процессы идут?')).text + (await lmCtx());
  // This purchase has to remain, or the next check would also pass on an answer that tells nothing
  // at all.
  expect(told).toContain('ЗП-2206');
  expect(told).not.toMatch(/рампе|B2B-2043/);
});

test('the language model can show a process, unless that is closed to the role', async () => {
  // The tool is picked by its place at the end of the list, so a tool added after it would be
  // tested in its stead.
  const tool = lmTools(() => {}, 'copchat').at(-1)!;
  const show = async (flow: string) => tool.execute({ flow });
  // Steps are compared as an object with one index and a length, which checks the first of the six
  // without writing out the rest. The run stands at i 4, counted from 0, and is told to the model
  // as step 5.
  expect(await show('p2p')).toMatchObject({
    process: 'Потребность → закупка → оплата',
    steps: { 0: { n: 1, dept: 'Mirel', who: 'автоматически' }, length: 6 },
    running: { id: 'ПР-0411', current_step: 5 },
  });
  // Calling the tool also moves the page: route, tab and selected process have followed.
  expect([S.route, S.tab, S.flowSel]).toEqual(['flows', 'map', 'p2p']);
  expect(await show('alarm')).not.toHaveProperty('running');
  // Every plain object inherits a member called toString, so a bare lookup by this id would find
  // something. It has to be refused like any unknown id.
  await expect(show('toString')).rejects.toThrow('Нет процесса toString. Есть: o2c, p2p');
  // The tool was made before this switch and still refuses afterwards, so the role must be looked
  // up at the call, not when the tools are built.
  personaApply('client');
  await expect(show('o2c')).rejects.toThrow('Раздел недоступен роли');
});
