import { expect, test } from 'vitest';
import { BIZ, PEOPLE, ROLES } from '#data';
import { $, $$, element, html, S } from '#kit';
import { ENT, type Ent, xModDenied, xRoleSet } from '#records';
import { deedOf, go, MODS, type Module, suggested } from '#shell';
import { expectSound } from '../page/sound.ts';
import '../page/whole.ts';

// What the page consists of comes after the page itself.
const { aiAnswer } = await import('#assistant/answers/answer.ts');
const { newRecordAnswer } = await import('#assistant/answers/new-record.ts');
const { answerAtOnce } = await import('#modules/infra/terminal/assistant.ts');

const modules = Object.values(MODS) as Module[];

/** Every question that the page on show, or its screen alone, suggests: by a button, or by example in a text. */
function suggestions(part?: Element): string[] {
  const asked = $$('[data-a=copAsk]', part).map(({ dataset }) => dataset.q!);
  const acts = $$('[data-a=aiAct]', part).flatMap(({ dataset }) => /^ask:(.*)/.exec(dataset.v!)?.[1] ?? []);
  const examples = $$<HTMLTextAreaElement>('.composer textarea', part).flatMap(
    ({ placeholder }) => /^Например: (.*)/.exec(placeholder)?.[1] ?? [],
  );
  const tasks = $$('#copchat > :first-child p', part).flatMap((p) =>
    /поручите задачу/.test(p.textContent) ? [...p.textContent.matchAll(/«(.*?)»/g)].map(([, task]) => task) : [],
  );
  return [...asked, ...acts, ...examples, ...tasks];
}

/** The same with the conversations that can be taken up again. */
const offered = () => [
  ...suggestions(),
  ...$$('[data-a=aiConv]:not([aria-current]) b').map((title) => title.textContent),
];

/** The questions of all screens, each with the screen that offers it. */
const questions = new Map<string, string>();
/** The modules whose screens suggest questions themselves, besides those that stand beside every screen. */
const suggesting = new Set<string>();
S.logged = true;
for (const { id, tabs } of modules)
  for (const [tab] of tabs ?? [[undefined]]) {
    go(id, tab);
    for (const question of offered()) questions.set(question, id);
    if (suggestions($('#view')!).length) suggesting.add(id);
  }
// The help offers this one for every section.
for (const { id, name } of modules) questions.set(`Как работать с разделом «${name}»?`, id);
// What is left to ask about a task that has no answer.
const plan = await aiAnswer('Зюзюкни бармаглота');
for (const [, does] of plan.acts!) if (does.startsWith('ask:')) questions.set(does.slice(4), '');

test('the page offers questions in all the places where it does so', () => {
  expect([...questions.keys()]).toEqual(
    expect.arrayContaining([
      'Что важного сегодня?',
      'Почему упала маржа Tarvik Logistics?',
      'подготовь КП',
      'сравни маржу бизнесов и предложи, где сократить расходы',
      'Сравнение облачных провайдеров',
      'Покажи, какие данные ты возьмёшь',
    ]),
  );
});

test('each of them gets a fitting answer, whose buttons lead somewhere', async () => {
  const faults: string[] = [];
  // What an answer suggests to ask is added while this goes on.
  for (const [question, from] of questions) {
    const { html: answer, acts = [] } = await aiAnswer(question);
    const said = element(html`<div>${answer}</div>`);
    expectSound(said);
    if (!said.textContent.trim()) faults.push(`${from}: "${question}" gets an empty answer`);
    if (/^Понял задачу/.test(said.textContent.trim())) faults.push(`${from}: nothing is known about "${question}"`);
    if (/^Нашёл/.test(said.textContent.trim())) faults.push(`${from}: "${question}" finds but records`);
    for (const [label, does] of acts) {
      const [, kind, what] = /^(\w+):(.*)/.exec(does)!;
      const [route, tab] = what.split(':')[0].split('.');
      const isThere =
        kind === 'do'
          ? deedOf(what)[0]
          : kind === 'go' && MODS[route] && (!tab || MODS[route].tabs?.some(([id]) => id === tab));
      if (kind === 'ask') questions.has(what) || questions.set(what, question);
      else if (!isThere) faults.push(`"${question}" > "${label}": there is no ${does}`);
    }
  }
  expect(faults).toEqual([]);
});

test('no role is offered a question that is then refused to it', async () => {
  const refused: string[] = [];
  for (const [role, name] of ROLES.entries()) {
    xRoleSet(role);
    const asked = new Set<string>();
    for (const { id } of modules.filter((module) => !xModDenied(module.id))) {
      if (suggesting.has(id)) go(id);
      else S.route = id;
      for (const question of suggesting.has(id) ? suggestions() : suggested()) asked.add(question);
    }
    for (const question of asked) {
      // The search, which takes most of the time, refuses nothing.
      const answer = (await newRecordAnswer(question)) ?? answerAtOnce.now!(question);
      const said = element(html`<div>${answer.html}</div>`).textContent.trim();
      if (/^Роль «/.test(said)) refused.push(`${name}: ${question}`);
    }
  }
  xRoleSet(null);
  expect(refused).toEqual([]);
});

// Last, since the records don't come back.
test('a new company, where only businesses and people are known, gets sound answers too', async () => {
  const known: unknown[] = [BIZ, PEOPLE];
  for (const { rows } of Object.values(ENT) as Ent[]) if (!known.includes(rows())) rows().length = 0;
  for (const question of questions.keys()) {
    const said = element(html`<div>${(await aiAnswer(question)).html}</div>`);
    expectSound(said);
    expect(said.textContent.trim(), question).not.toMatch(/^$|—%|:$/);
  }
});
