/*
 * Answers a question about budgets with a table of plan and actual spending for the holding's
 * budget lines.
 */
import { BUDGETS, type Budget } from '#data';
import { html, money, monthName, tableHTML } from '#kit';
import { planOf } from '#modules/finance/budgets.ts';
import type { Topic } from '../topics.ts';

export const aboutBudgets: Topic = {
  words: 'бюджет',
  unless: 'реклам маркетинг кампан',
  module: 'finance',
  // The plan is worked out by planOf, while the actual figure is read straight from `f`. The
  // selected business doesn't narrow the rows.
  answer: () => ({
    html: html`<p>Бюджеты холдинга на ${monthName()}:</p>
      ${tableHTML<Budget>(
        [
          { l: 'Статья', k: 'd' },
          { l: 'План', num: true, r: (budget) => money(planOf(budget)) },
          { l: 'Факт', num: true, r: ({ f }) => money(f) },
        ],
        BUDGETS,
      )}`,
    acts: [['Открыть бюджеты', 'go:finance.budgets']],
  }),
};
