/*
 * Registers a topic that sums up what advertising returns, which campaign pays off best and how
 * the budget might be moved.
 */
import { fmx, html } from '#kit';
import { ROAS, shift } from '#modules/marketing/campaigns.ts';
import { xRows } from '#records';
import { recordLink } from './parts.ts';
import { addTopics } from './topics.ts';

addTopics({
  words: 'кампан маркетинг реклам бюджет roas',
  module: 'marketing',
  answer() {
    // Without campaigns `best` is undefined and its paragraph is left out.
    const [best] = xRows('campaign').toSorted((a, b) => b.roas - a.roas);
    // The advice is asked for once, since both the paragraph and the button to carry it out depend
    // on it.
    const advice = shift();
    return {
      html: html`<p>Каждый рубль рекламы приносит <b>${ROAS} ₽</b> выручки.</p>
        ${best && html`<p>Лучше всех окупается ${recordLink('campaign', best.id, best.n)}: в <b>${fmx(best.roas)}</b> раза.</p>`}
        ${advice && html`<p>Кампания ${advice}</p>`}`,
      acts: [
        ...(advice ? [['Перераспределить бюджет', 'do:rebalance'] as const] : []),
        ['Открыть маркетинг', 'go:marketing'],
      ],
    };
  },
});
