import { html } from '#kit';
import { answerAtOnce } from '#modules/infra/terminal/assistant.ts';
import { PER } from '#records';
import { does } from '#shell';
import { PLAN_STEPS } from '../deeds/plan.ts';
import { finder, wordsOf } from '../wording/words.ts';
import { postAnswer } from './departments/posts.ts';
import { businessAnswer } from './holding/businesses.ts';
import { howToAnswer } from './how-to.ts';
import { suggestions } from './mirel/partner.ts';
import { newRecordAnswer } from './new-record.ts';
import './topic-order.ts';
import { askedFor, findRecords, recordsAnswer } from './search.ts';
import { sectionAnswer } from './sections.ts';
import { type Answer, topicAnswer } from './topics.ts';

/** What the assistant says to a task that it has no answer to. */
function planAnswer(question: string): Answer {
  const use = `runPlan:${question}`;
  return {
    html: html`<p>Понял задачу: «${question}». План:</p>
      <ol>${PLAN_STEPS.map((step) => html`<li>${step}</li>`)}</ol>
      <p>Сам я этого пока не умею${does(use) && ', но могу поставить вам задачу с этим планом'}.</p>`,
    acts: [
      ...(does(use) ? [['Выполнить', `do:${use}`] as const] : []),
      ['Уточнить', 'ask:Покажи, какие данные ты возьмёшь'],
    ],
  };
}

const isWho = finder('кто. чей чья', true);

const isQuestion = finder(
  'кто кого кому кем что. чего чей чья как. какой какая какое какие каков котор сколько где куда откуда когда почему зачем есть. покаж расскаж найд откро мой мои наш',
  true,
);

/** "Составь план", "нужно заказать пиццу": how verbs end that ask for something to be done. */
const DOING =
  /^[^\p{L}]*(?:пожалуйста[\s,]+)?\p{L}+(?:[аеоуюя]й|[^кхи]и|ь)(?:те)?(?!\p{L})|\p{L}(?:[аеиоуыюя]ть|ти|чь)(?:ся)?(?!\p{L})/iu;

/** A question may begin with a preposition: "С чего начать?" */
const isTask = (question: string): boolean =>
  wordsOf(question).length > 1 && !isQuestion(question.replace(/^\p{L}{1,2} /u, '')) && DOING.test(question);

/** What is left to say when nothing is known. */
const otherwise = (question: string): Answer =>
  isTask(question) && !PER()?.ext
    ? planAnswer(question)
    : {
        html: html`<p>Не понял вопрос. Спросите, например:</p>`,
        acts: suggestions(),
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
  // A single word of a task may stand in a record by chance, but "записи на завтра" are none.
  const isFound = found.isOne || !!found.day || found.hits[0]?.has.length > 1 || !isTask(question);
  // "Расскажи про логистику" means the business, which many records tell of.
  const isAlone = askedFor(question).length === 1;
  return (
    known(question, found.isOne) ??
    (isAlone ? businessAnswer(question) : undefined) ??
    (isFound ? (recordsAnswer(found, isWho(question)) ?? businessAnswer(question)) : undefined) ??
    otherwise(question)
  );
}

answerAtOnce.now = (question) => known(question) ?? otherwise(question);
