/*
 * Teaches the assistant about the processes: where runs stand, how long it takes from order to
 * money, and how a process goes. Loading it registers topics, a piece of context and suggested
 * questions. Answers about runs take them from `running` and pass them through `state`, which
 * returns nothing for an empty list. Answers about a process as such go through `processIn` to
 * `walk`, whose buttons lead on to the walk itself.
 */
import '#assistant/answers/topic-order.ts';
import { type Answer, addGeneralTopics, addTopics } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { offSource } from '#assistant/context/sources.ts';
import { listFirst } from '#assistant/wording/parts.ts';
import { finder, nameIn } from '#assistant/wording/words.ts';
import { FLOW_RUNS, type ProcessRun } from '#data';
import { count, html, type Markup, monthName, textLink } from '#kit';
import { xModDenied } from '#records';
import { COP_SUGG } from '#shell';
import { CYCLE } from './cycle.ts';
import { extentOf, flowPW, type Process } from './process.ts';
import { FLOW_BY, FLOWS } from './processes.ts';
import { stepOf } from './runs.ts';

/** What people call the processes by. */
const CALLED: readonly [flow: Process['id'], words: string][] = [
  ['ret', 'возврат брак'],
  ['hire', 'найм наем вакансия вакансии'],
  ['p2p', 'закупк закупок'],
  ['staff', 'аутстафф исполнител'],
  ['alarm', 'тревог'],
  ['close', String.raw`закрыти\S*\sмесяц`],
  ['o2c', 'заказ'],
];
/**
 * For the topics that need a process to be named besides their own words.
 */
const ANY = CALLED.map(([, words]) => words).join(' ');

/** The process that a question names. */
function processIn(question: string): Process | undefined {
  // The first entry that fits wins, so the order of `CALLED` matters: a question that speaks of
  // both a return and an order is about `ret`, because `o2c` stands last.
  const called = CALLED.find(([, words]) => finder(words)(question));
  return called && FLOW_BY[called[0]];
}

/** The runs that conversations may tell of. One that stands in a section whose source is switched off isn't among them. */
export const running = (): ProcessRun[] => FLOW_RUNS.filter((run) => run.st === 'run' && !offSource(stepOf(run)!.r[0]));

function line(run: ProcessRun): Markup {
  const { n, steps } = FLOW_BY[run.flow]!;
  // A run that is still going has a step, since `flowExec` marks it done together with the last
  // one. `i` counts from 0: with `i` 2 of 9 steps, this reads "шаг 3 из 9".
  const step = stepOf(run)!;
  const name = textLink(n, { a: 'flowMap', id: run.flow, run: run.id });
  return html`<b>${name}</b> (${run.who}): шаг ${run.i + 1} из ${steps.length}, «${step.t}»${!step.auto && `, у ${flowPW(step)}`}`;
}

/**
 * The figures come from `CYCLE`, not from the runs, so they are the same whatever is going on.
 */
const cycle = (): Markup =>
  html`<p>От заказа до денег проходит в среднем <b>${count(CYCLE.hours, 'час', 'часа', 'часов')}</b>, на ${count(CYCLE.fewer, 'час', 'часа', 'часов')} меньше, чем в ${monthName(-1, 'prepositional')}.</p>`;

/**
 * After `go:` come a section and its tab, after `do:` an entry of `DO` and what it is given, here
 * `DO.walk` with `o2c`.
 */
const ACTS = [
  ['Открыть процессы', 'go:flows.runs'],
  ['Пройти заказ по ролям', 'do:walk:o2c'],
] as const;

/** Tells where runs have come to. Where there are none, others may know more. */
const state = (runs: readonly ProcessRun[]): Answer | undefined =>
  runs.length
    ? {
        html: html`<p>Сейчас ${count(runs.length, 'процесс', 'процесса', 'процессов')} в работе:</p>${listFirst(runs, line)}${runs.some(({ flow }) => flow === 'o2c') && cycle()}`,
        acts: ACTS,
      }
    : undefined;

/** Where that stands which a question names: an order, a vacancy. */
function stateOfOne(question: string): Answer | undefined {
  const runs = running();
  const names = runs.map(({ who }) => who);
  // Looked for only among the runs that `running` lets through, so one behind a switched-off
  // source isn't recognised here. Several runs about the same name are all told of.
  const about = nameIn(question, names);
  return state(runs.filter(({ who }) => who === about));
}

/**
 * If no process is named, the id is undefined, which fits no run, and so there is no answer.
 */
const stateOfProcess = (question: string): Answer | undefined =>
  state(running().filter(({ flow }) => flow === processIn(question)?.id));

/** Offers to walk through the process that a question names. */
function walk(question: string): Answer | undefined {
  const process = processIn(question);
  if (!process) return;
  const { id, n, d } = process;
  return {
    html: html`<p><b>${n}</b>: ${extentOf(process)}. ${d}.</p>
      <p>Система сама переключит роль на каждом шаге и откроет нужный экран. Документы создаются по-настоящему.</p>`,
    acts: [
      ['Пройти по ролям', `do:walk:${id}`],
      ['Все процессы', 'go:flows.list'],
    ],
  };
}

const PROCESS = 'процесс. процессы процесса процессов процессе процессах процессам';

/** Partners ask the same of their orders, which the search finds. */
const ofRuns = {
  module: 'flows',
  // A function, because the role, and the rights with it, can change after this has loaded.
  when: () => !xModDenied('flows'),
  unless: 'сделк проект кандидат сервер договор тендер счет платеж',
} as const;
const ofAll = {
  module: 'flows',
  // Unlike the narrower topics, this one has an answer even when nothing is running.
  answer: (): Answer => state(running()) ?? { html: html`<p>Сейчас процессы не идут.</p>`, acts: ACTS },
} as const;

const STANDS = `застрял застрева этап ${PROCESS}`;

// `STANDS` serves two topics: one finds a run by whom or what it is about, the other by the
// process that is named. `walk` serves two as well, and gives nothing if `processIn` finds no
// process.
addTopics(
  {
    words: String.raw`пройди пройти пройдем проведи\sменя как\s(?:проходит|устроен)\sпроцесс схем`,
    also: ANY,
    module: 'flows',
    answer: walk,
  },
  { words: 'цикл', also: 'заказ деньг', module: 'flows', answer: () => ({ html: cycle(), acts: ACTS }) },
  { ...ofRuns, words: STANDS, ofOne: true, answer: stateOfOne },
  { ...ofRuns, words: STANDS, also: ANY, answer: stateOfProcess },
  { words: PROCESS, also: ANY, module: 'flows', answer: walk },
  { ...ofAll, words: 'сквозн бизнес-процесс' },
);

// Other sections have processes of their own.
addGeneralTopics({ ...ofAll, words: PROCESS });

addContext({
  modules: ['flows'],
  // Put together at each call, so that it tells the steps as they are then. The processes are
  // listed in any case, the runs only if there are some.
  text() {
    const all = FLOWS.map(({ id, n }) => `${id} — ${n}`).join('; ');
    const now = running().map((run) => {
      const { n, steps } = FLOW_BY[run.flow]!;
      return `${n} (${run.who}) — шаг ${run.i + 1} из ${steps.length}: «${stepOf(run)!.t}»`;
    });
    return `Сквозные процессы [flow id]: ${all}.${now.length ? ` Сейчас идут: ${now.join('; ')}` : ''}`;
  },
});

// Each is worded to meet a topic above: "застрял", "цикл" with "заказ", "пройди" with "найм".
// Whoever changes those words should check these, too.
COP_SUGG.flows = [
  'Где застрял заказ B2B-2043?',
  'Сколько длится цикл «заказ — деньги»?',
  'Пройди со мной найм сотрудника',
];
