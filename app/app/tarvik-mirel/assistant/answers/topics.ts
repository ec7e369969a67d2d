import type { AnswerAct, Markup } from '#kit';
import { html } from '#kit';
import { modDenial, PER, type Rows, xModDenied } from '#records';
import { does, isInUse, type ModuleId } from '#shell';
import { isHeard, isTypeHeard, offSource } from '../context/sources.ts';
import { finder } from '../wording/words.ts';
import { asIf, namedBiz } from './business.ts';

export interface Answer<Act = AnswerAct> {
  html: Markup;
  acts?: readonly Act[];
}

/** Something that the assistant has an answer to. */
export interface Topic {
  /** The question has a word that begins like one of these; those with a point at their end are whole words. */
  words: string;
  /** It has one of these, too. */
  also?: string;
  /** It has none of these. */
  unless?: string;
  /** Only its first word counts. */
  first?: true;
  /** Only while this holds is it a topic: some are for a single persona. */
  when?(): boolean;
  /** The module that the answer tells of. Those who may not open it, or have switched it off, don't get the answer. */
  module?: ModuleId;
  /** The type of records that it is made of. Who may see these gets the answer where the module is closed, too. */
  type?: keyof Rows;
  /** Another module whose data the answer has in it. Nothing is told while the source of these is switched off. */
  uses?: ModuleId;
  /** It can also tell of a single client or colleague whom the question names. Others leave that to the search. */
  ofOne?: true;
  /** Nothing leaves the question to the next topic. Buttons that aren't there now are left out. */
  answer(question: string): Answer<AnswerAct | false | undefined> | undefined;
}

interface Known extends Topic {
  asked(question: string): boolean;
}

const TOPICS: Known[] = [];

function known(topic: Topic): Known {
  const { words, first, also = '', unless = '(?!)', when = () => true } = topic;
  const [has, hasToo, hasNot] = [finder(words, first), finder(also), finder(unless)];
  return { ...topic, asked: (question) => when() && has(question) && hasToo(question) && !hasNot(question) };
}

/** So many topics at the start are special ones. */
let special = 0;

/**
 * Adds topics that are asked before those of other sections, which mean something else by the same words: "маркировка
 * рекламы" isn't that of goods. Sections come late and in no certain order, so that alone doesn't decide.
 */
export const addSpecialTopics = (...topics: Topic[]): void => {
  special += topics.length;
  TOPICS.unshift(...topics.map(known));
};

/** Adds topics of a section. The first of them that fits a question answers it, before any general topic. */
export const addTopics = (...topics: Topic[]) => void TOPICS.splice(special, 0, ...topics.map(known));

/** Adds topics that are asked after those of all sections. */
export const addGeneralTopics = (...topics: Topic[]) => void TOPICS.push(...topics.map(known));

/** Several questions in one sentence: "Сколько денег, кто должен и что на складе?" */
const NEXT = /(?:,| и) (?=(?:кто|кому|что|как\p{L}*|сколько|где|куда|когда|почему)\P{L})/iu;

/** The answers of the topics that fit the question and that the user may hear of. */
export function topicAnswer(question: string, isOne = false): Answer | undefined {
  const biz = namedBiz(question);
  // Who greets first wants to hear of the rest.
  const parts = question.split(NEXT).filter((part) => !TOPICS.some(({ first, asked }) => first && asked(part)));
  const all = parts.length > 1 ? parts.flatMap((part) => answerFor(part, namedBiz(part) ?? biz, isOne) ?? []) : [];
  if (all.length < 2) return answerFor(question, biz, isOne);
  const different = [...new Map(all.map((one) => [one.html.text, one])).values()].slice(0, 3);
  return {
    html: html`${different.map((one) => one.html)}`,
    acts: different.flatMap(({ acts = [] }) => acts),
  };
}

/** Answers as if that business were on show. The buttons then lead to its data. */
function answerFor(question: string, biz: string | undefined, isOne: boolean): Answer | undefined {
  if (!biz) return firstAnswer(question, isOne);
  const found = asIf({ biz }, () => firstAnswer(question, isOne));
  return (
    found && {
      ...found,
      acts: found.acts?.map(([label, use]) => [label, /^go:[^:]+$/.test(use) ? `${use}:${biz}` : use]),
    }
  );
}

/**
 * The module of which a topic would tell although that may not be. To partners it would speak of them as of others, even
 * where they see such records: they have topics of their own.
 */
function keptOf({ module, type, uses }: Topic): ModuleId | undefined {
  if (module && !isHeard(module) && !(type && !PER()?.ext && isTypeHeard(type))) return module;
  return uses && offSource(uses) ? uses : undefined;
}

function firstAnswer(question: string, isOne: boolean): Answer | undefined {
  let closed: string | undefined;
  for (const topic of TOPICS) {
    if (!topic.asked(question) || (isOne && !topic.ofOne)) continue;
    const kept = keptOf(topic);
    if (kept) closed ??= kept;
    else {
      const found = topic.answer(question);
      if (found) return { ...found, acts: found.acts?.filter((act) => !!act).filter(isOpen) };
    }
  }
  return closed ? refusal(closed) : undefined;
}

/** Whether a question is about a module that may not be told of. Nothing is worked out to know that. */
export function isClosed(question: string): boolean {
  // Where everything in use is open, the question needn't be understood: that takes long at the start.
  const isAnyKept = TOPICS.map(keptOf).some((module) => module && isInUse(module));
  const topic = isAnyKept && TOPICS.find(({ asked }) => asked(question));
  return !!topic && !!keptOf(topic);
}

/** Why nothing is told of a module. */
function refusal(module: string): Answer {
  const off = !xModDenied(module) && offSource(module);
  if (!off) return { html: html`<p>${modDenial(module)}.</p>` };
  const way: AnswerAct = ['Источники данных', 'do:showSources'];
  return { html: html`<p>Источник «${off.name}» отключён, его данных я не вижу.</p>`, acts: [way].filter(isOpen) };
}

/** Whether a button leads to what the user may see, or has something done that can be done now. */
function isOpen([, use]: AnswerAct): boolean {
  const [, kind, what] = /^(\w+):(.*)/s.exec(use)!;
  if (kind === 'do') return !!does(what);
  return kind !== 'go' || !xModDenied(/^\w+/.exec(what)![0]);
}
