/*
 * Answers a question about trips with the number of trucks on the road and a list of the shipments
 * that haven't been delivered.
 */
import { count, html } from '#kit';
import { xRows } from '#records';
import { list, recordLink } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

export const aboutTrips: Topic = {
  words: 'рейс грузовик машин фура. фуры фур. водител',
  module: 'logistics',
  answer() {
    // The list takes in whatever isn't delivered, the count just those with «В пути», so the list
    // can be longer than the number above it.
    const under = xRows('ship').filter(({ d }) => d !== 'Доставлен');
    const moving = under.filter(({ d }) => d === 'В пути').length;
    return {
      html: html`<p>В пути ${count(moving, 'машина', 'машины', 'машин')}.</p>
        ${list(under.map(({ id, r, d, eta }) => html`${recordLink('ship', id, r)}: ${d.toLowerCase()}${eta && `, прибытие ${eta}`}`))}`,
      acts: [['Открыть логистику', 'go:logistics']],
    };
  },
};
