import { addTopics } from '#assistant/answers/topics.ts';
import { fmx, html } from '#kit';
import { loyalty } from './loyalty.ts';

addTopics({
  words: 'сертификат',
  also: 'подароч',
  module: 'trade',
  answer() {
    const { issued, sold, used } = loyalty().certs;
    return {
      html: html`<p>Подарочных сертификатов продано ${fmx(sold)} из ${fmx(issued)}, ещё не погашено <b>${fmx(sold - used)}</b>.</p>`,
      acts: [['Открыть сертификаты', 'go:trade.promo']],
    };
  },
});
