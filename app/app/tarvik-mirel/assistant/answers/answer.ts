import { html } from '#kit';
import { aiAnswer as terminalAnswer } from '#modules/infra/terminal/assistant.ts';
import { findRecords, recordsAnswer } from './search.ts';
import { sectionAnswer } from './sections.ts';
import { type Answer, topicAnswer } from './topics.ts';

/** What the assistant says to a task that it has no answer to. */
const planAnswer = (question: string): Answer => ({
  html: html`<p>Понял задачу: «${question}». План:</p>
    <ol>
      <li>Собрать данные из CRM, ERP и финансов</li>
      <li>Подготовить черновик результата и показать вам</li>
      <li>После подтверждения выполнить действия и отчитаться в ленте</li>
    </ol>`,
  acts: [
    ['Выполнить', 'do:runPlan'],
    ['Уточнить', 'ask:Покажи, какие данные ты возьмёшь'],
  ],
});

/** Whoever asks about a section doesn't ask about what it deals with. */
const known = (question: string): Answer | undefined => sectionAnswer(question) ?? topicAnswer(question);

/** The assistant's own answer, made from the data on this computer. */
export async function aiAnswer(question: string): Promise<Answer> {
  const found = await findRecords(question);
  const meant = found.filter((hit) => hit.meant);
  return recordsAnswer(meant) ?? known(question) ?? recordsAnswer(found) ?? planAnswer(question);
}

terminalAnswer.now = (question) => known(question) ?? planAnswer(question);
