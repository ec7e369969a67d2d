/*
 * Answers questions about advertising with the month's spending against its budget, the campaign
 * that pays back best and a suggested shift of money. The last two paragraphs appear only if there
 * is a campaign or a suggestion to tell of.
 */
import { fmx, html, money, monthName } from '#kit';
import { roas, shift, spending } from '#modules/marketing/campaigns.ts';
import { xShown, xWide } from '#records';
import { recordLink, whose } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

export const aboutMarketing: Topic = {
  words: 'кампан маркетинг реклам бюджет roas',
  module: 'marketing',
  answer() {
    const { spent, budget } = spending();
    // With no campaigns on show, best is undefined and its paragraph is left out.
    const [best] = xShown('campaign').toSorted((a, b) => b.roas - a.roas);
    const advice = shift();
    return {
      html: html`<p>Реклама ${xWide('campaign') ? 'холдинга' : whose()} за ${monthName()}: <b>${money(spent)}</b> из ${money(budget)}.${spent > 0 && html` Каждый рубль приносит <b>${roas()} ₽</b> выручки.`}</p>
        ${best && html`<p>Лучше всех окупается «${recordLink('campaign', best.id, best.n)}»: в <b>${fmx(best.roas)}</b> раза.</p>`}
        ${advice && html`<p>Кампания ${advice}</p>`}`,
      acts: [
        ['Перераспределить бюджет', 'do:rebalance'],
        ['Открыть маркетинг', 'go:marketing'],
      ],
    };
  },
};
