/*
 * Renders the key figures of AI spending, then the cost a day by model and the month's cost by
 * agent. The figures and the agents' chart both rest on AI_SPENT, while the models' chart is
 * generated from its own starting values and isn't tied to that total. The share of the limit is
 * worked out anew at each call, so it follows a changed limit.
 */
import { AGENTS, AI_SPENT, AI_TOKENS } from '#data';
import { chart, fcomp, hbars, html, kpi, lastNDays, type Markup, monthName, panel, sum, usd, walk } from '#kit';
import { spendingLimit } from '../agents/limits.ts';

/** The models, with what each costs a day at first. */
const SPENDERS: [name: string, usd: number][] = [
  ['Claude Sonnet', 18],
  ['Claude Opus', 12],
  ['Claude Haiku', 5],
  ['Прочие', 2],
];

/** How much of the month's limit the models have cost: "64%". */
export const limitUsed = (): string => `${Math.round((AI_SPENT / spendingLimit.get()) * 100)}%`;

const figures = (): Markup => html`<div class="kpis">
  ${kpi({
    label: `Расход за ${monthName()}`,
    value: usd(AI_SPENT, 0),
    dl: `${limitUsed()} лимита`,
    icon: 'wallet',
  })}
  ${kpi({ label: 'Токенов', value: fcomp(AI_TOKENS.used), d: 18, dl: `к ${monthName(-1, 'dative')}`, icon: 'activity' })}
  ${kpi({ label: 'Запросов', value: '214 тыс', dl: '12% на своих GPU', icon: 'msg' })}
  ${kpi({ label: 'Цена задачи', value: '0,30 $', d: -12, good: false, dl: 'дешевле', icon: 'check' })}
</div>`;

function byModel(): Markup {
  // The 30 is also the number of day labels below, so the two have to change together. The last
  // argument differs by model, from 90 to 93.
  const series = SPENDERS.map(([name, first], i) => ({ name, values: walk(30, first, 0.35, 0.004, 90 + i) }));
  const format = { yfmt: (value: number) => usd(value, 0), fmt: (value: number) => usd(value, 1) };
  return chart('bar', { labels: lastNDays(30), series }, { h: 260, stacked: true, ...format });
}

function byAgent(): Markup {
  // People's chats get what the agents leave of the total: of 1000 spent, with 700 by agents, 300.
  const chat = { n: 'Чат с людьми', cost: AI_SPENT - sum(AGENTS.map(({ cost }) => cost)) };
  // Entries without a cost are left out, also the chats if the agents use up the total. The
  // sorting works on a new array, so AGENTS keeps its order.
  const spent = [...AGENTS, chat].filter(({ cost }) => cost > 0).sort((a, b) => b.cost - a.cost);
  return hbars(
    spent.map(({ n, cost }) => ({ l: n, v: cost })),
    { fmt: (cost) => usd(cost, 0) },
  );
}

export const usage = (): Markup => html`${figures()}
  <div class="grid">
    ${panel('Расходы по моделям', byModel(), { cls: 'c8', sub: 'В долларах в день' })}
    ${panel('По агентам', byAgent(), { cls: 'c4', sub: `За ${monthName()}` })}
  </div>`;
