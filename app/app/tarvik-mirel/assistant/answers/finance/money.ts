/*
 * Answers what waits for approval and how much money there is. The approvals answer joins requests
 * with the agents' proposals, and a second topic reuses the proposals answer under fewer words.
 * The money answer depends on whether a single business is selected.
 */
import { html } from '#kit';
import { ownCash } from '#modules/dashboard/own-part.ts';
import { moneyFigures } from '#modules/finance/overview.ts';
import { xModDenied, xRows } from '#records';
import { bizCur } from '#shell';
import { waitingProposals } from '../../decisions/queue.ts';
import { figures, list, whose } from '../../wording/parts.ts';
import { aboutProposals } from '../mirel/proposals.ts';
import type { Topic } from '../topics.ts';
import { awaitedDecisions, requestLine } from './waiting.ts';

export const aboutMoney: Topic[] = [
  {
    words: 'согласов согласуй согласую одобр решени ждет ждут',
    module: 'finance',
    answer() {
      // `all` is ready-made markup, or undefined when there are no requests, and that picks the
      // sentence.
      const all = awaitedDecisions();
      // Without access to the `ai` module the number is 0, which hides both the sentence about
      // proposals and the button to them.
      const proposals = xModDenied('ai') ? 0 : waitingProposals();
      return {
        html: html`${
          all
            ? html`<p>На согласовании <b>${all}</b>:</p>
              ${list(xRows('approval').map(requestLine))}`
            : html`<p>Все запросы согласованы, новых нет.</p>`
        }${proposals > 0 && html`<p>Предложений от AI-агентов: ${proposals}.</p>`}`,
        acts: [['Открыть согласования', 'go:finance.payments'], proposals > 0 && ['Решения', 'go:ai.decisions']],
      };
    },
  },
  // Whoever doesn't see these requests may still see what the agents propose.
  { ...aboutProposals, words: 'решени одобр' },
  {
    words: String.raw`деньг денег денеж свободн\S+\sсредств баланс счет финанс ддс касс платеж оплат поступлени банк`,
    module: 'finance',
    answer() {
      // No selected business means the whole holding, with its full set of figures. For a single
      // business there is one figure, its own cash, and the first button leads to the dashboard
      // instead.
      const isWhole = !bizCur();
      return {
        html: html`<p>Деньги ${whose()}:</p>${figures(isWhole ? moneyFigures() : [{ label: 'Деньги на счетах', ...ownCash() }])}`,
        acts: [
          isWhole ? ['Открыть финансы', 'go:finance'] : ['Командный центр', 'go:dashboard'],
          ['Согласования', 'go:finance.payments'],
        ],
      };
    },
  },
];
