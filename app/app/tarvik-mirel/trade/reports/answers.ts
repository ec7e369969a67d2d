/*
 * Answers the assistant's questions about gross profit. One answer adds up shipped sales by
 * client, while the other takes its ranking from the product report. Both show the beginning of a
 * sorted list and link to the reports screen. The topics share one base object, so a single
 * permission check stands for them all.
 */
import { type Answer, addTopics } from '#assistant/answers/topics.ts';
import { listFirst } from '#assistant/wording/parts.ts';
import { isShipped, type Sale, SKUS, TAX, xLinesNet } from '#data';
import { groupBy, html, money, pct, percentOf, sum } from '#kit';
import { can, xRows } from '#records';
import { grossProfit } from './gross-profit.ts';

/**
 * With incl the line prices contain VAT, which has to come off at the sale's own rate before
 * revenue can be compared with cost.
 */
const revenueOf = ({ lines, vat, incl }: Sale): number => (incl ? TAX.net(xLinesNet(lines), vat) : xLinesNet(lines));

/** What the shipments to each client bring beyond the cost of the goods, the largest first. */
function profits() {
  // Costs are looked up by product name. If several items share a name, the last one's cost wins,
  // and a missing cost counts as 0.
  const costs = new Map(SKUS.map(({ n, cost = 0 }) => [n, cost]));
  const costOf = ({ lines }: Sale) => sum(lines.map(({ n, q }) => q * (costs.get(n) ?? 0)));
  return [...groupBy(xRows('sale').filter(isShipped), ({ cp }) => cp)]
    .map(([cp, sales]) => {
      const revenue = sum(sales.map(revenueOf));
      return { cp, revenue, profit: revenue - sum(sales.map(costOf)) };
    })
    .sort((a, b) => b.profit - a.profit);
}

function byClient(): Answer {
  const clients = profits();
  return {
    html: clients.length
      ? html`<p>Валовая прибыль по отгрузкам:</p>
          ${listFirst(clients, ({ cp, revenue, profit }) => html`${cp}: <b>${money(profit)}</b>, маржа ${pct(percentOf(profit, revenue), 1, false)}`)}`
      : html`<p>Отгрузок ещё не было.</p>`,
    acts: [['Отчёты по торговле', 'go:trade.reports']],
  };
}

/** What the best products bring in a month. */
const best = (): Answer => ({
  html: html`<p>Больше всего валовой прибыли за месяц приносят:</p>
    ${listFirst(grossProfit().top!, ({ l, v }) => html`${l}: <b>${money(v)}</b>`)}`,
  acts: [['Отчёты по торговле', 'go:trade.reports']],
});

/** Like the screen, they are for those who may see the stock list. */
const ofReports = { module: 'trade', uses: 'erp', when: () => can('sku', 'view'), answer: best } as const;

// The first topic's answer comes after the spread and so replaces best, which the other two keep.
addTopics(
  { ...ofReports, words: 'валов', also: 'клиент покупател', answer: byClient },
  { ...ofReports, words: 'валов марж прибыл продает продают', also: 'товар' },
  { ...ofReports, words: String.raw`прода\S+\sлучше лучше\sвсего\sпрода`, unless: 'кто. канал город' },
);
