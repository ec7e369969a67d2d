/*
 * Teaches the assistant two topics, the bonus programme and the gift certificates. Both call
 * `loyalty` at the time of the answer, so certificates issued meanwhile are counted.
 */
import { addTopics } from '#assistant/answers/topics.ts';
import { count, fmx, html, money } from '#kit';
import { loyalty } from './loyalty.ts';

addTopics(
  {
    words: 'бонус лояльност',
    unless: 'сотрудник преми зарплат',
    module: 'trade',
    answer() {
      const { n, members, earned, spent } = loyalty();
      return {
        html: html`<p>В программе ${n} <b>${count(members, 'участник', 'участника', 'участников')}</b>. Начислено бонусов на ${money(earned)}, оплачено ими ${money(spent)}.</p>`,
        acts: [['Открыть программу', 'go:trade.promo']],
      };
    },
  },
  {
    words: 'сертификат',
    also: 'подароч',
    module: 'trade',
    answer() {
      // What is still to be redeemed comes from those sold, not those issued: 300 sold and 120
      // used leave 180.
      const { issued, sold, used } = loyalty().certs;
      return {
        html: html`<p>Подарочных сертификатов продано ${fmx(sold)} из ${fmx(issued)}, ещё не погашено <b>${fmx(sold - used)}</b>.</p>`,
        acts: [['Открыть сертификаты', 'go:trade.promo']],
      };
    },
  },
);
