/*
 * Answers what matters today with one list gathered from several modules. Each function given to
 * news() returns its lines, or an empty array when it has nothing to tell, and the keys name the
 * module that the lines belong to.
 */
import { dDiff, html, money, pct, spokenDay, today0 } from '#kit';
import { revenueFigure } from '#modules/dashboard/widgets/figures.ts';
import { xRows } from '#records';
import { list, news, recordLink } from './parts.ts';
import { addTopics } from './topics.ts';
import { overloaded, trouble } from './trouble.ts';
import { awaited } from './waiting.ts';

/**
 * A figure without a change to compare yields no line.
 */
function revenue() {
  const { label, value, d, dl } = revenueFigure();
  return d === undefined ? [] : [html`${label}: <b>${value}</b>, ${pct(d)} ${dl}`];
}

/** The largest of the deals that were won last. */
function won() {
  // Turns the difference into an age: -3 becomes 3. A date that gives no difference counts as 0,
  // the same as today.
  const daysAgo = (close: string) => -(dDiff(close) ?? 0);
  // The smallest age comes first, and the amount decides only between deals of the same age.
  const [deal] = xRows('deal')
    .filter(({ stage }) => stage === 'won')
    .sort((a, b) => daysAgo(a.close) - daysAgo(b.close) || b.amt - a.amt);
  return deal ? [html`Выиграна сделка с ${recordLink('deal', deal.id, deal.co)}: <b>${money(deal.amt)}</b>`] : [];
}

addTopics({
  words: 'важн сводк дела. сегодня итог главное нового',
  answer() {
    // Looked up once, so the line and the button to scale speak of the same server.
    const gpu = overloaded();
    const lines = news({
      dashboard: revenue,
      finance() {
        const requests = awaited();
        return requests ? [html`На согласовании <b>${requests}</b>`] : [];
      },
      crm: won,
      infra: () =>
        gpu ? [html`${recordLink('server', gpu.id, gpu.id)}: <b>${trouble(gpu)}</b>, предлагаю вторую реплику`] : [],
    });
    // If news() gives no list, that is returned as it is. An empty list is different: it is
    // answered with the words that all is calm.
    return (
      lines && {
        html: lines.length
          ? html`<p>Главное на ${spokenDay(today0())}:</p>${list(lines)}`
          : html`<p>Сегодня всё спокойно.</p>`,
        acts: [
          ['Открыть согласования', 'go:finance.payments'],
          ...(gpu ? [['Масштабировать GPU', 'do:scaleGpu'] as const] : []),
        ],
      }
    );
  },
});
