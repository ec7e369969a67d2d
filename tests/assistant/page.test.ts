/*
 * Runs the assistant's own screen in a real browser and checks what it keeps and for whom:
 * conversations, drafts, settings, searches and the count in the sidebar. The tests act mostly
 * through the rendered page and read the result from the DOM, with expect.poll where an answer
 * arrives later. Each starts from reset data and a freshly rendered chat; the replaced fields of
 * LM are put back by the test that changed them.
 */
import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { setAgent } from '#assistant/agents/table.ts';
import { closeProposal, proposals } from '#assistant/decisions/queue.ts';
import { forgetChats } from '#assistant/page/forget.ts';
import '#assistant/index.ts';
import { LM } from '#assistant/model/lm.ts';
import type { SampleResult } from '#assistant/model/sample.ts';
import '#assistant/styles.css';
import { AGENTS, CONVS, DOCS, INTEG, PERMS } from '#data';
import { $, $$, closeModal, run, S, topModal } from '#kit';
import '#kit/styles.css';
import '#record-types/index.ts';
import { DB, XS, xRoleSet } from '#records';
import '#records/styles.css';
import { askMirel, go, refresh, renderApp } from '#shell';
import '#shell/styles.css';
import { restart } from '../records/restart.ts';

beforeAll(() => DB.init());

// The reset comes before renderApp, so the page is drawn from the demo data and without the chats
// of an earlier test.
beforeEach(() => {
  DB.reset();
  forgetChats();
  document.body.innerHTML = '<div id="app"></div>';
  Object.assign(S, { route: 'ai', tab: 'chat', biz: 'all', logged: true, cop: false });
  renderApp();
});
afterEach(() => {
  if (XS.asRole !== null) xRoleSet(null);
});

const words = (el: Element) => el.textContent.replace(/\s+/g, ' ').trim();
/**
 * In a new chat the first entry is the greeting, so the question stands at index 1 and its answer
 * at 2. A saved conversation starts with its question, and the answer is at 1.
 */
const said = () => $$('#aimsgs > .msg').map(words);
const titles = () => $$('#aichat .choice b').map(words);
const open = (title: string) =>
  $$('#aichat .choice')
    .find((el) => words(el).startsWith(title))!
    .click();
const send = async (question: string) => {
  await userEvent.fill($('#aiin')!, question);
  await userEvent.keyboard('{Enter}');
};
const button = (name: string) => page.getByRole('button', { name, exact: true });

test('conversations are kept: an answer comes to its own, whichever is open by then', async () => {
  const before = titles().length;
  await send('Привет, Mirel');
  expect(titles()[0]).toBe('Привет, Mirel');
  await userEvent.type($('#aiin')!, 'Почему ');
  await button('Новый чат').click();
  // The fresh chat shows its greeting alone, and counts among the titles until it is left without
  // a word.
  expect([said().length, titles().length]).toEqual([1, before + 1]);
  // Polling can't prove that nothing comes, so the answer is given time to arrive before the check
  // that it didn't land here.
  await new Promise((done) => setTimeout(done, 1500));
  expect(said()).toHaveLength(1);
  open('Привет, Mirel');
  await expect.poll(() => said().slice(1)).toEqual(['Привет, Mirel', expect.stringMatching(/^Здравствуйте/)]);
  expect($<HTMLTextAreaElement>('#aiin')!.value).toBe('Почему ');
  expect(titles(), 'one in which nothing was said is gone').toHaveLength(before);
  await userEvent.clear($('#aiin')!);
});

test('conversations outlast a restart, also those in the dock, for the same user', async () => {
  const before = titles().length;
  await send('Сколько денег на счетах?');
  askMirel('Поставь задачу проверить склад');
  await expect.poll(() => $$('#copchat .answer:not([aria-busy])').length).toBe(2);
  await expect.poll(() => said()[2]).toMatch(/₽/);
  const [, , answer] = said();
  closeModal(true);
  await restart(forgetChats);
  renderApp();
  // One title more for the conversation in the dock, and one for the empty chat that is open after
  // the restart; the first question took over the chat counted before.
  expect(titles()).toHaveLength(before + 2);
  open('Сколько денег');
  expect(said()[2]).toContain(answer.slice(0, 12));
  expect($$('#aimsgs [data-a=aiAct]').length).toBeGreaterThan(0);
  open('Поставь задачу');
  // The request in the dock had opened a form, closed above. Reading the conversation again must
  // not repeat that deed.
  expect([said().length, topModal()]).toEqual([3, undefined]);
  xRoleSet(2);
  expect(titles()).toHaveLength(before);
});

test('an answer of the model is finished in its own conversation, whichever is open by then', async () => {
  const before = { fn: LM.fn, state: LM.state, mode: LM.mode };
  // Assigned when the stubbed model is called, which lets the test decide when the answer comes.
  // The poll below waits for that call, since finish is undefined before it.
  let finish!: (text: string) => void;
  const fn = () =>
    new Promise<SampleResult>((done) => {
      finish = (text) => done({ text });
    });
  Object.assign(LM, { fn, state: 'on', mode: 'quick' });
  await send('Кто должен?');
  await expect.poll(() => !!finish).toBe(true);
  open('Прогноз ДДС');
  await expect.poll(() => said()[1]).toMatch(/./);
  finish('Арт');
  await expect.poll(() => LM.busy).toBe(false);
  expect(said().join()).not.toContain('Арт');
  open('Кто должен?');
  expect(said().slice(1)).toEqual(['Кто должен?', 'Арт']);
  Object.assign(LM, before);
});

test('each saved conversation holds its question and a fitting answer', async () => {
  for (const { title } of CONVS) {
    open(title);
    await expect.poll(() => said()[1]).toMatch(/./);
    expect(said()[0]).toBe(title);
    expect(said()[1]).not.toMatch(/^Понял задачу|^Нашёл/);
  }
});

test('the search finds conversations by their names, and keeps the open one on show', async () => {
  await userEvent.fill($('#aichat .find input')!, 'маржа');
  expect(titles()).toEqual([expect.stringContaining('маржа')]);
  expect(said()[0]).toContain('Готов помочь');
  await userEvent.clear($('#aichat .find input')!);
});

test('another role hears nothing of what was said and found before, and changes nothing', async () => {
  await send('Сколько денег на счетах?');
  open('Прогноз ДДС');
  go('ai', 'knowledge');
  await userEvent.fill($('#kbQuery')!, DOCS[0].n);
  await userEvent.keyboard('{Enter}');
  await expect.element(button(DOCS[0].n)).toBeVisible();
  go('ai', 'policy');
  // Both controls are taken while the role may still change things. They are used after the switch
  // all the same, so the check falls on the handlers and not on whether the page hides the
  // controls.
  const [rule, limit] = [$('[data-fn=aiRule]')!, $<HTMLInputElement>('#aiLimit')!];

  xRoleSet(PERMS['AI-агенты'].indexOf('read'));
  rule.click();
  run('limSet', Object.assign(limit, { value: '300' }));
  go('ai', 'usage');
  // A limit of 300 would have changed this share, so the old figure shows that limSet had no
  // effect.
  expect(words($('.kpi .change')!)).toBe('64% лимита');
  go('ai', 'knowledge');
  expect($('#pane')!.textContent).not.toContain(DOCS[0].n);
  go('ai', 'chat');
  expect([said().length, titles().length]).toEqual([1, CONVS.length + 1]);
  expect($$('#view [role=switch]')).toEqual([]);
});

test('limits, rules and the default model outlast a restart, but not a reset of the demo data', async () => {
  const look = () => {
    go('ai', 'usage');
    const share = words($('.kpi .change')!);
    go('ai', 'models');
    return [share, $<HTMLInputElement>('[name=defModel]:checked')!.value, $$('#pane select').length];
  };
  const first = look();
  expect(first).toEqual(['64% лимита', 'Claude Sonnet', 4]);
  $<HTMLInputElement>('[name=defModel][value=GPT]')!.click();
  expect($<HTMLSelectElement>('#route-rest')!.value, 'the default model answers all the rest').toBe('GPT');
  go('ai', 'policy');
  run('limSet', Object.assign($<HTMLInputElement>('#aiLimit')!, { value: '4780' }));
  // Personal data may go to any model from now on.
  $('[data-fn=aiRule][data-id=local]')!.click();
  await restart();
  // The demo limit is 1500 $, and 64% of it is about 960 $, which makes 20% of 4780 $. The fifth
  // select came with the rule that was toggled above.
  expect(look()).toEqual(['20% лимита', 'GPT', 5]);
  DB.reset();
  expect(look()).toEqual(first);
});

test('the search of the knowledge base answers what was asked last', async () => {
  go('ai', 'knowledge');
  const found = () => words($('#pane form [role=status]')!);
  await userEvent.fill($('#kbQuery')!, 'условия возврата');
  await userEvent.keyboard('{Enter}');
  expect(found()).toBe('Ищу по 290 тысячам документов…');
  // Asked while the first search may still be running: a late result of that one must not replace
  // the answer to this.
  await userEvent.fill($('#kbQuery')!, 'зюзюкнутый бармаглот');
  await userEvent.keyboard('{Enter}');
  await expect.poll(found).toMatch(/^Ничего не найдено/);
  await userEvent.fill($('#kbQuery')!, 'Как вернуть товар?');
  await userEvent.keyboard('{Enter}');
  await expect.poll(found).toMatch(/94%.*88%.*81%/);
});

test('nothing is read of what an integration has stopped to bring', () => {
  go('ai', 'knowledge');
  const line = () => words($$('#pane .item').find((item) => words(item).includes('Notion'))!);
  expect(line()).toContain('Готово');
  const notion = INTEG.find(({ id }) => id === 'notion')!;
  // The flag is changed in the data itself, so refresh() has to redraw the list before the line is
  // read again.
  notion.on = false;
  refresh();
  expect(line()).toContain('Не подключено');
  notion.on = true;
});

test('the sidebar counts the decisions that wait, or else the agents at work', async () => {
  const badge = () => Number($('#side [data-r=ai] .cnt')!.textContent);
  const all = proposals().filter(({ st }) => st === 'wait');
  expect(badge()).toBe(all.length);
  // With no decision left waiting, the badge changes its meaning and counts the agents that are
  // on, which the last step confirms by switching one off.
  for (const one of all) closeProposal(one, { st: 'rej', res: '' }, 'Отклонено');
  const working = AGENTS.filter(({ on }) => on);
  await expect.poll(badge).toBe(working.length);
  setAgent(working[0].id, { on: false });
  await expect.poll(badge).toBe(working.length - 1);
});
