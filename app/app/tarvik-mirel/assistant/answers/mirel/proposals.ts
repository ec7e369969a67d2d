/*
 * Lists the agents' proposals that still wait for a decision, or says that none are left.
 */
import { html, money } from '#kit';
import { proposals } from '../../decisions/queue.ts';
import { list } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

export const aboutProposals: Topic = {
  words: 'предлагаю предлагает предлагаешь предложения.',
  unless: 'кп. коммерческ клиент поставщик',
  module: 'ai',
  answer() {
    const all = proposals().filter(({ st }) => st === 'wait');
    // The sum is shown only when it is above zero, so a proposal without money has just its title.
    return {
      html: all.length
        ? html`<p>AI-агенты предлагают:</p>${list(all.map(({ t, sum }) => html`${t}${sum > 0 && html`: <b>${money(sum)}</b>`}`))}`
        : html`<p>Все предложения агентов рассмотрены.</p>`,
      acts: [['Решения', 'go:ai.decisions']],
    };
  },
};
