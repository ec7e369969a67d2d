import { type Answer, addTopics } from '#assistant/answers/topics.ts';
import { list } from '#assistant/wording/parts.ts';
import { SALES, type Sale, SKUS, TAX, xLinesNet } from '#data';
import { groupBy, html, money, pct, percentOf, sum } from '#kit';

/** So many clients are named. */
const MOST = 5;

const revenueOf = ({ lines, vat, incl }: Sale): number => (incl ? TAX.net(xLinesNet(lines), vat) : xLinesNet(lines));

/** What the shipments to each client bring beyond the cost of the goods, the largest first. */
function profits() {
  const costs = new Map(SKUS.map(({ n, cost = 0 }) => [n, cost]));
  const costOf = ({ lines }: Sale) => sum(lines.map(({ n, q }) => q * (costs.get(n) ?? 0)));
  return [
    ...groupBy(
      SALES.filter(({ st }) => st !== 'draft'),
      ({ cp }) => cp,
    ),
  ]
    .map(([cp, sales]) => {
      const revenue = sum(sales.map(revenueOf));
      return { cp, revenue, profit: revenue - sum(sales.map(costOf)) };
    })
    .sort((a, b) => b.profit - a.profit);
}

function answer(): Answer {
  const lines = profits()
    .slice(0, MOST)
    .map(
      ({ cp, revenue, profit }) =>
        html`${cp}: <b>${money(profit)}</b>, маржа ${pct(percentOf(profit, revenue), 1, false)}`,
    );
  return {
    html: lines.length ? html`<p>Валовая прибыль по отгрузкам:</p>${list(lines)}` : html`<p>Отгрузок ещё не было.</p>`,
    acts: [['Отчёты по торговле', 'go:trade.reports']],
  };
}

addTopics({ words: 'валов', also: 'клиент покупател', module: 'trade', answer });
