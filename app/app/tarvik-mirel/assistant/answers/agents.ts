/*
 * Answers questions about AI agents with the month's spending against the limit, then names the
 * dearest agent and the one corrected most often.
 */
import { AGENTS, AI_SPENT } from '#data';
import { fmx, html, monthName, usd } from '#kit';
import { spendingLimit } from '../page/limits.ts';
import { list } from './parts.ts';
import { addTopics } from './topics.ts';

addTopics({
  words: 'агент токен нейросет ai. ии.',
  unless: 'агентств',
  module: 'ai',
  answer() {
    // Agents without tasks are left out, since their success rate of 0 would make them the
    // weakest. If none remain, the list is omitted. A rate of 97 reads as 3% corrected.
    const busy = AGENTS.filter(({ tasks }) => tasks > 0);
    const [dearest] = busy.toSorted((a, b) => b.cost - a.cost);
    const [weakest] = busy.toSorted((a, b) => a.ok - b.ok);
    return {
      html: html`<p>AI-агенты потратили за ${monthName()} <b>${usd(AI_SPENT, 0)}</b> из ${usd(spendingLimit.get(), 0)}.</p>
        ${
          dearest &&
          list([
            html`Дороже всех «${dearest.n}»: ${usd(dearest.cost, 0)}`,
            html`Чаще всех ошибается «${weakest.n}»: люди исправляют ${fmx(100 - weakest.ok)}% задач`,
          ])
        }`,
      acts: [
        ['Открыть агентов', 'go:ai.agents'],
        ['Расходы на AI', 'go:ai.usage'],
      ],
    };
  },
});
