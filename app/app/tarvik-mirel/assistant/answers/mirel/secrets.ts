/*
 * Answers questions about pay and identity papers without showing either, and points to the user's
 * own payslip or a colleague's card instead.
 */
import { html } from '#kit';
import { recordLink } from '../../wording/parts.ts';
import { colleaguesIn, isAboutMe } from '../departments/colleagues.ts';
import type { Topic } from '../topics.ts';

/**
 * Shared by both topics, so that a change to these exceptions reaches them together.
 */
const unless = 'когда деньг денег';

export const aboutSecrets: Topic[] = [
  {
    words: 'зарплат оклад расчетн',
    unless: `${unless} счет`,
    module: 'portal',
    // A named colleague rules this out even if the question also mentions the user or a payslip;
    // undefined then leaves it to other topics.
    answer: (question) =>
      (isAboutMe(question) || /лист/i.test(question)) && !colleaguesIn(question).length
        ? {
            html: html`<p>Сам я зарплаты не вижу. Ваш расчётный листок — в личном кабинете.</p>`,
            acts: [['Расчётный листок', 'go:portal.pay']],
          }
        : undefined,
  },
  {
    words: 'зарплат оклад паспорт снилс',
    unless,
    ofOne: true,
    // Adds one link for each colleague found in the question, and none if nobody is named.
    answer: (question) => ({
      html: html`<p>Зарплаты и паспортные данные я не вижу: так закреплено в правилах.</p>
      ${colleaguesIn(question).map(({ id, name }) => html`<p>Посмотрите карточку: ${recordLink('employee', id, name)}.</p>`)}`,
      acts: [['Правила для AI', 'go:ai.policy']],
    }),
  },
];
