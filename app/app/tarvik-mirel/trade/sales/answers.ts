import { addTopics } from '#assistant/answers/topics.ts';
import { list, recordLink } from '#assistant/wording/parts.ts';
import { isUnsigned } from '#data';
import { count, html, money, sum } from '#kit';
import { xRows } from '#records';
import { trCredit } from '../agreements/credit.ts';

/** So many sales are named; the screen shows the others. */
const MOST = 5;

addTopics({
  words: 'реализац отгруз отгруж',
  unless: 'поставщик перемещен рейс',
  module: 'trade',
  answer() {
    const drafts = xRows('sale').filter(({ st }) => st === 'draft');
    const unsigned = xRows('sale').filter(isUnsigned).length;
    return {
      html: html`<p>Ждут отгрузки: <b>${count(drafts.length, 'реализация', 'реализации', 'реализаций')}</b> на ${money(sum(drafts.map((r) => r.sum)))}.
          Покупатели ещё не подписали ${count(unsigned, 'документ', 'документа', 'документов')}.</p>
        ${list(
          drafts
            .slice(0, MOST)
            .map(
              ({ id, cp, sum, exc }) =>
                html`${recordLink('sale', id, id)}, ${cp}: ${money(sum)}${!exc && trCredit(cp).block && ', отгрузка заблокирована'}`,
            ),
        )}`,
      acts: [['Открыть реализации', 'go:trade.sales']],
    };
  },
});
