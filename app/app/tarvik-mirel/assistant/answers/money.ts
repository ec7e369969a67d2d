/*
 * Registers two topics on finance: one for requests that await approval, one for the general state
 * of the holding's money.
 */
import { html, money } from '#kit';
import { moneyFigures } from '#modules/finance/overview.ts';
import { xRows } from '#records';
import { figures, list, recordLink } from './parts.ts';
import { addTopics } from './topics.ts';
import { awaited } from './waiting.ts';

addTopics(
  {
    words: 'согласован согласую одобр',
    module: 'finance',
    answer() {
      // Decides between the list and the closing sentence, and is printed in the heading as it is.
      // The rows come separately from the approvals, so the two must agree on what is waiting.
      const all = awaited();
      return {
        html: all
          ? html`<p>На согласовании <b>${all}</b>:</p>
              ${list(xRows('approval').map(({ id, t, sum, due }) => html`${recordLink('approval', id, t)}: <b>${money(sum)}</b>, срок ${due}`))}`
          : html`<p>Все решения приняты, новых запросов нет.</p>`,
        acts: [['Открыть согласования', 'go:finance.payments']],
      };
    },
  },
  {
    words: 'деньг денег денеж баланс счет финанс ддс касс платеж оплат банк',
    module: 'finance',
    answer: () => ({
      html: html`<p>Деньги холдинга:</p>${figures(moneyFigures())}`,
      acts: [
        ['Открыть финансы', 'go:finance'],
        ['Согласования', 'go:finance.payments'],
      ],
    }),
  },
);
