import { html } from '#kit';
import { xRows } from '#records';
import { list, recordLink } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

export const aboutReturns: Topic = {
  words: 'возврат вернуть вернул. вернули.',
  unless: 'деньг долг кредит займ отпуск бот средн',
  module: 'erp',
  answer() {
    const returned = xRows('order').filter(({ st }) => st === 'ret');
    return {
      html: html`<p>Возврат оформляют в карточке заказа, кнопкой «Оформить возврат».</p>
        ${returned.length > 0 && html`<p>Уже оформлены:</p>${list(returned.slice(0, 5).map(({ id, cust }) => html`${recordLink('order', id, id)}, ${cust}`))}`}`,
      acts: [['Открыть заказы', 'go:erp.orders']],
    };
  },
};
