/*
 * Answers questions about returned orders with two paragraphs: how to register a return, and how
 * many there are with the first of them listed.
 */
import { html } from '#kit';
import { xRows } from '#records';
import { listFirst, recordLink } from '../../wording/parts.ts';
import { finder } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';

const isHowTo = finder('как. где. можно оформи сдела');

export const aboutReturns: Topic = {
  words: 'возврат вернуть вернул. вернули.',
  unless: 'деньг долг кредит займ отпуск бот средн',
  module: 'erp',
  answer(question) {
    const returned = xRows('order').filter(({ st }) => st === 'ret');
    const way = html`<p>Возврат оформляют в карточке заказа, кнопкой «Оформить возврат».</p>`;
    const done = html`<p>Оформлено возвратов: <b>${returned.length}</b>.</p>
      ${listFirst(returned, ({ id, cust }) => html`${recordLink('order', id, id)}, ${cust}`)}`;
    // Both parts are told either way, and the question decides which leads: "Как оформить
    // возврат?" gets the instructions first, "Сколько возвратов?" the number.
    return {
      html: html`${isHowTo(question) ? [way, done] : [done, way]}`,
      acts: [['Открыть заказы', 'go:erp.orders']],
    };
  },
};
