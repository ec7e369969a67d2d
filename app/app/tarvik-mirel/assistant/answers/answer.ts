import { html } from '#kit';
import { aiAnswer as terminalAnswer } from '#modules/infra/terminal/assistant.ts';
import { does } from '#shell';
import { PLAN } from '../deeds/plan.ts';
import { businessAnswer } from './holding/businesses.ts';
import { newRecordAnswer } from './new-record.ts';
import { findRecords, recordsAnswer } from './search.ts';
import { sectionAnswer } from './sections.ts';
import { type Answer, topicAnswer } from './topics.ts';

/** What the assistant says to a task that it has no answer to. */
function planAnswer(question: string): Answer {
  const use = `runPlan:${question}`;
  return {
    html: html`<p>Понял задачу: «${question}». План:</p>
      <ol>${PLAN.map((step) => html`<li>${step}</li>`)}</ol>
      <p>Сам я этого пока не умею${does(use) && ', но могу поставить вам задачу с этим планом'}.</p>`,
    acts: [
      ...(does(use) ? [['Выполнить', `do:${use}`] as const] : []),
      ['Уточнить', 'ask:Покажи, какие данные ты возьмёшь'],
    ],
  };
}

/** Whoever asks about a section doesn't ask about what it deals with. */
const known = (question: string, isOne?: boolean): Answer | undefined =>
  sectionAnswer(question) ?? topicAnswer(question, isOne);

/**
 * The assistant's own answer, made from the data on this computer. Who wants a new record gets its form. Otherwise the
 * first topic that fits tells what it knows, but most of them leave a client, colleague or record that is named to the
 * search. What nobody knows and no record has may be about a business; for all else there is a plan.
 */
export async function aiAnswer(question: string): Promise<Answer> {
  const made = await newRecordAnswer(question);
  if (made) return made;
  const found = await findRecords(question);
  return known(question, found.isOne) ?? recordsAnswer(found) ?? businessAnswer(question) ?? planAnswer(question);
}

terminalAnswer.now = (question) => known(question) ?? planAnswer(question);
