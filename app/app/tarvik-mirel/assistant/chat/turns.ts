import { type ChatMessage, html, type Piece, plainText, raw } from '#kit';
import { lmRules } from '../context/rules.ts';
import { LM } from '../model/lm.ts';
import type { Turn } from '../model/sample.ts';

/** How many earlier messages the model reads with a question, and how much of each answer. */
const EARLIER = 12;
const LONGEST = 1600;

/** An answer's text alone, as it reads on the page: cells of a table beside, all else below each other. */
export function lmPlain(answer: Piece): string {
  const { text } = html`${answer}`;
  const parted = text.replace(/<br>|<\/(?:p|li|tr|div|dd|h\d)>/g, '\n$&').replace(/<\/(?:td|th|dt)>/g, ' $&');
  return plainText(raw(parted))
    .replace(/[^\S\n]+/g, ' ')
    .replace(/ ?\n ?/g, '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
}

function turn({ me, text, raw: written }: ChatMessage): Turn {
  if (me) return { role: 'user', content: String(text) };
  return { role: 'assistant', content: (written ?? lmPlain(text)).slice(0, LONGEST) };
}

/** What the model is told of a conversation that ends with a question. */
export const lmTurns = async (messages: readonly ChatMessage[]): Promise<Turn[]> => [
  { role: 'user', content: await lmRules(LM.tools > 0) },
  ...messages
    .slice(-1 - EARLIER)
    .map(turn)
    .filter(({ content }) => content.trim()),
];
