/*
 * Answers questions about costs and profit from the lines of PNL. Loading the module registers
 * both topics through addTopics, so it must be imported for them to exist. The function overPlan
 * is exported as well, so its list can be used outside the cost topic.
 */
import { PNL, type PnlLine } from '#data';
import { html, type Markup, MONTHS_N, money, monthDay, pct, tableHTML, today0 } from '#kit';
import { deviation } from '#modules/finance/profit-and-loss.ts';
import { list } from './parts.ts';
import { addTopics } from './topics.ts';

/** Where the holding spends more than it has planned. */
export function overPlan(): Markup {
  // Costs are negative, so `b < p` means spending above plan: b of -120 against p of -100 differs
  // by -20. The ascending sort puts the largest excess in money first, not the largest percentage.
  // Lines without kids add nothing.
  const costs = PNL()
    .flatMap(({ kids = [] }) => kids)
    .filter(({ b, p }) => b < 0 && b < p)
    .sort((one, other) => one.b - one.p - (other.b - other.p))
    .slice(0, 3);
  return html`<p>Сократить стоит то, что дороже плана:</p>
    ${list(costs.map((line) => html`${line.n}: <b>${money(-line.b)}</b>, на ${pct(-deviation(line), 1, false)} больше плана`))}`;
}

addTopics(
  {
    words: 'расход затрат тратим сократ эконом',
    module: 'finance',
    answer: () => ({
      html: overPlan(),
      acts: [
        ['Открыть финансы', 'go:finance'],
        ['Расходы на серверы', 'go:infra.costs'],
      ],
    }),
  },
  {
    words: 'прибыл убыт ebitda прогноз',
    unless: 'сделк сделок воронк деньг денег денеж ддс',
    module: 'finance',
    answer() {
      // Gives the names of the previous month and the current one, in that order, as the table has
      // a column for each.
      const [before, now] = [-1, 0].map((months) => MONTHS_N[monthDay(today0(), months).getMonth()]);
      // The table keeps the first line and all bold ones.
      return {
        html: html`<p>${now} по прогнозу, все компании холдинга:</p>
          ${tableHTML<PnlLine>(
            [
              { l: 'Статья', r: ({ n, bold }) => (bold ? html`<b>${n}</b>` : n) },
              { l: before, num: true, r: ({ a }) => money(a) },
              { l: 'Прогноз', num: true, r: ({ b }) => money(b) },
            ],
            PNL().filter(({ bold }, i) => bold || !i),
          )}`,
        acts: [['Открыть финансы', 'go:finance']],
      };
    },
  },
);
