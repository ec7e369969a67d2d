import type { ChatMessage } from '#kit';
import { lmRules } from '../context/rules.ts';
import { forModel } from '../context/visible.ts';
import { LM } from '../model/lm.ts';
import type { Turn } from '../model/sample.ts';
import { lmPlain } from './plain.ts';

/** How many earlier messages the model reads with a question, and how much of each answer. */
const EARLIER = 12;
const LONGEST = 1600;

const turn = ({ text, html, raw = lmPlain(forModel(html)) }: ChatMessage): Turn =>
  text ? { role: 'user', content: text } : { role: 'assistant', content: raw.slice(0, LONGEST) };

/** What the model is told of a conversation that ends with a question. */
export const lmTurns = async (messages: readonly ChatMessage[]): Promise<Turn[]> => [
  { role: 'user', content: await lmRules(LM.tools > 0) },
  ...messages
    .slice(-1 - EARLIER)
    .map(turn)
    .filter(({ content }) => content.trim()),
];
