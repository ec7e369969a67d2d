import type { AnswerAct, Markup } from '#kit';
import { html } from '#kit';
import { modDenial, xModDenied } from '#records';

export interface Answer {
  html: Markup;
  acts?: readonly AnswerAct[];
}

/** Something that the assistant has an answer to. */
export interface Topic {
  /** The question has a word that begins like one of these; those with a point at their end are whole words. */
  words: string;
  /** It has none of these. */
  unless?: string;
  /** Only its first word counts. */
  first?: true;
  /** The module that the answer tells of. Those who may not open it don't get the answer. */
  module?: string;
  /** Nothing leaves the question to the next topic. */
  answer(question: string): Answer | undefined;
}

interface Known extends Topic {
  asked(question: string): boolean;
}

const TOPICS: Known[] = [];

/** Finds any of these beginnings of words in a text, whether people write "ё" or not. */
export function finder(words: string, first = false): (text: string) => boolean {
  const some = words
    .replace(/[её]/gi, '[её]')
    .split(' ')
    .map((word) => word.replace(/\.$/, String.raw`(?![\p{L}\p{N}])`));
  const before = first ? String.raw`^[^\p{L}\p{N}]*` : String.raw`(?<![\p{L}\p{N}])`;
  const found = new RegExp(`${before}(?:${some.join('|')})`, 'iu');
  return (text) => found.test(text);
}

/** Adds topics. The first of them that fits a question answers it; later sections are asked before earlier ones. */
export function addTopics(...topics: Topic[]): void {
  const known = topics.map((topic) => {
    const [has, hasNot] = [finder(topic.words, topic.first), topic.unless ? finder(topic.unless) : () => false];
    return { ...topic, asked: (question: string) => has(question) && !hasNot(question) };
  });
  TOPICS.unshift(...known);
}

/** The answer of the first topic that fits and that the user may hear of. */
export function topicAnswer(question: string): Answer | undefined {
  let closed: string | undefined;
  for (const { asked, module, answer } of TOPICS) {
    if (!asked(question)) continue;
    if (module && xModDenied(module)) closed ??= module;
    else {
      const found = answer(question);
      if (found) return { ...found, acts: found.acts?.filter(([, does]) => !leadsToClosed(does)) };
    }
  }
  return closed ? { html: html`<p>${modDenial(closed)}.</p>` } : undefined;
}

const leadsToClosed = (does: string): boolean => xModDenied(/^go:(\w+)/.exec(does)?.[1] ?? '');
