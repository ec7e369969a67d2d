/*
 * Answers questions about company news by listing the title and text of each NEWS entry, in the
 * order that NEWS has them.
 */
import { NEWS } from '#data';
import { html } from '#kit';
import { list } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

export const aboutNews: Topic = {
  words: 'новости новостей',
  also: 'компан холдинг корпоратив',
  module: 'portal',
  answer: () => ({
    html: html`<p>Новости компании:</p>${list(NEWS.map(({ t, d }) => html`<b>${t}</b>. ${d}`))}`,
    acts: [['Мой день', 'go:portal.today']],
  }),
};
