import { element, html } from '#kit';
import { words } from './read.ts';
import './whole.ts';

// The assistant comes after the page that it belongs to.
const { aiAnswer } = await import('#assistant/answers/answer.ts');

/** What Mirel says to a question, also in plain words, and where the buttons lead. */
export async function ask(question: string) {
  const { html: answer, acts = [] } = await aiAnswer(question);
  const said = element(html`<div>${answer}</div>`);
  return { said, text: words(said), acts: acts.map(([, use]) => use) };
}
