import type { AnswerAct } from '#kit';
import { html } from '#kit';
import { PER } from '#records';
import { suggested } from '#shell';
import type { Answer } from '../topics.ts';

/** The questions that are suggested on the screen, as buttons of an answer. */
export const suggestions = (): AnswerAct[] => suggested().map((one) => [one, `ask:${one}`]);

/** What partners hear of the assistant: the day and the risks of the holding are none of theirs. */
export function toPartner(greeting = ''): Answer | undefined {
  const active = PER();
  if (!active?.ext) return;
  return { html: html`<p>${greeting}Я вижу ${active.sees}. Спросите, например:</p>`, acts: suggestions() };
}
