import { AGENTS, AI_SPENT } from '#data';
import { fmx, html, monthName, usd } from '#kit';
import { spendingLimit } from '../../page/limits.ts';
import { routes } from '../../page/models.ts';
import { list } from '../parts.ts';
import type { Topic } from '../topics.ts';
import { finder } from '../words.ts';

/** Whether a question is about the assistant itself. Bots, couriers and clients have limits, too. */
const isOwn = finder('ты. теб тво агент ai. ии. mirel мирел модел');

export const aboutAgents: Topic[] = [
  {
    words: 'агент токен нейросет ai. ии.',
    unless: 'агентств',
    module: 'ai',
    answer() {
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
  },
  {
    words: 'лимит',
    module: 'ai',
    answer: (question) =>
      isOwn(question)
        ? {
            html: html`<p>На всех AI-агентов можно тратить <b>${usd(spendingLimit.get(), 0)}</b> в месяц. За ${monthName()} потрачено ${usd(AI_SPENT, 0)}.</p>`,
            acts: [['Изменить лимит', 'go:ai.policy']],
          }
        : undefined,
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
