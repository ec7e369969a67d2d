import { html } from '#kit';
import { recordLink } from '../../wording/parts.ts';
import { colleaguesIn } from '../departments/colleagues.ts';
import type { Topic } from '../topics.ts';

export const aboutSecrets: Topic = {
  words: 'зарплат оклад паспорт снилс',
  unless: 'когда деньг денег',
  ofOne: true,
  answer: (question) => ({
    html: html`<p>Зарплаты и паспортные данные я не вижу: так закреплено в правилах.</p>
      ${colleaguesIn(question).map(({ id, name }) => html`<p>Посмотрите карточку: ${recordLink('employee', id, name)}.</p>`)}`,
    acts: [['Правила для AI', 'go:ai.policy']],
  }),
};
