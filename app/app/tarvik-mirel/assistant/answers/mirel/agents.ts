/*
 * Answers questions about the AI agents, their spending limit and the models behind them. The
 * figures are read when the question is asked, so a changed limit shows in the next answer.
 */
import { AGENTS, AI_SPENT } from '#data';
import { fmx, html, monthName, sum, usd } from '#kit';
import { spendingLimit } from '../../agents/limits.ts';
import { routes } from '../../agents/routes.ts';
import { list } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

export const aboutAgents: Topic[] = [
  {
    words: 'агент токен нейросет ai. ии.',
    unless: 'агентств',
    module: 'ai',
    answer() {
      // Agents without tasks are left out of the comparison, so an idle one is never named as the
      // dearest or the weakest.
      const busy = AGENTS.filter(({ tasks }) => tasks > 0);
      const [dearest] = busy.toSorted((a, b) => b.cost - a.cost);
      // The lowest `ok` comes first: an agent with 92 is shown as corrected in 8% of its tasks. It
      // exists whenever `dearest` does, so the check on that one covers both lines.
      const [weakest] = busy.toSorted((a, b) => a.ok - b.ok);
      // The counts and the agents' total cover all agents, idle ones too, unlike the two lines
      // below them.
      return {
        html: html`<p>Работает <b>${AGENTS.filter(({ on }) => on).length} из ${AGENTS.length}</b> AI-агентов. Расход на AI за ${monthName()}: <b>${usd(AI_SPENT, 0)}</b> из ${usd(spendingLimit.get(), 0)}, из них агенты потратили ${usd(sum(AGENTS.map(({ cost }) => cost)), 0)}.</p>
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
  },
  {
    words: 'лимит',
    // Bots, couriers and clients have limits, too.
    also: 'ты. теб тво агент ai. ии. mirel мирел модел',
    module: 'ai',
    answer: () => ({
      html: html`<p>На всех AI-агентов можно тратить <b>${usd(spendingLimit.get(), 0)}</b> в месяц. За ${monthName()} потрачено ${usd(AI_SPENT, 0)}.</p>`,
      acts: [['Изменить лимит', 'go:ai.policy']],
    }),
  },
  {
    words: 'модел llm.',
    unless: 'склад товар',
    module: 'ai',
    answer: () => ({
      html: html`<p>Под каждую задачу своя модель:</p>${list(routes().map(({ what, model }) => html`${what}: <b>${model}</b>`))}`,
      acts: [['Открыть модели', 'go:ai.models']],
    }),
  },
];
