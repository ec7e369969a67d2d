import { html } from '#kit';
import { aiAnswer as terminalAnswer } from '#modules/infra/terminal/assistant.ts';
import { does, suggested } from '#shell';
import { PLAN } from '../deeds/plan.ts';
import { postAnswer } from './departments/posts.ts';
import { businessAnswer } from './holding/businesses.ts';
import { howToAnswer } from './how-to.ts';
import { newRecordAnswer } from './new-record.ts';
import { findRecords, recordsAnswer } from './search.ts';
import { sectionAnswer } from './sections.ts';
import { type Answer, topicAnswer } from './topics.ts';
import { finder, wordsOf } from './words.ts';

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

const isQuestion = finder(
  'кто кого кому кем что. чего чей чья как. какой какая какое какие каков котор сколько где куда откуда когда почему зачем',
  true,
);

/** What is left to say when nothing is known. A question or a single word is no task. */
const otherwise = (question: string): Answer =>
  wordsOf(question).length > 1 && !isQuestion(question)
    ? planAnswer(question)
    : {
        html: html`<p>Не понял вопрос. Спросите, например:</p>`,
        acts: suggested().map((one) => [one, `ask:${one}`]),
      };

/** Whoever asks about a section, or about who is in charge, doesn't ask about what they deal with. */
const known = (question: string, isOne?: boolean): Answer | undefined =>
  howToAnswer(question) ?? sectionAnswer(question) ?? postAnswer(question) ?? topicAnswer(question, isOne);

/**
 * The assistant's own answer, made from the data on this computer. Who wants a new record gets its form. Otherwise the
 * first topic that fits tells what it knows, but most of them leave a client, colleague or record that is named to the
 * search. What nobody knows and no record has may be about a business; for all else that is to be done there is a plan.
 */
export async function aiAnswer(question: string): Promise<Answer> {
  const made = await newRecordAnswer(question);
  if (made) return made;
  const found = await findRecords(question);
  return known(question, found.isOne) ?? recordsAnswer(found) ?? businessAnswer(question) ?? otherwise(question);
}

terminalAnswer.now = (question) => known(question) ?? otherwise(question);
