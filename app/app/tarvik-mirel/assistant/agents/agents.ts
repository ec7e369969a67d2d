/*
 * Draws the agents page: summary figures, a card for each entry in AGENTS and, for those who may
 * change AI settings, a button that starts the wizard. A card's switch comes back through
 * FN.agentToggle, which stores the change with setAgent and then updates the drawer if it shows
 * the same agent. The card's button leads to openAgent in settings.ts. The bare imports of stop.ts
 * and wizard.ts matter for their side effects, because loading them registers actions such as
 * newAgent, which the last button names in data-a.
 */
import { AGENTS, type Agent, agentTasks } from '#data';
import {
  btn,
  empty,
  FN,
  fmx,
  html,
  kpi,
  type Markup,
  monthName,
  named,
  note,
  panel,
  stats,
  sum,
  tag,
  toast,
  usd,
} from '#kit';
import { changeSwitch, guardChange, mayChange, xAudit, xRedraw } from '#records';
import { spendingLimit } from './limits.ts';
import { approvalOf } from './rights.ts';
import { showAgent } from './settings.ts';
import './stop.ts';
import { agentOf, agentTile, lastDeed, setAgent } from './table.ts';
import './wizard.ts';

function figures(): Markup {
  const working = AGENTS.filter(({ on }) => on).length;
  return html`<div class="kpis">
    ${kpi({ label: 'Агентов работает', value: `${working} из ${AGENTS.length}`, icon: 'bot' })}
    ${kpi({ label: `Задач за ${monthName()}`, value: agentTasks(), d: 22, dl: `к ${monthName(-1, 'dative')}`, icon: 'check' })}
    ${kpi({ label: 'Сэкономлено', value: '1 240 ч', dl: '≈ 7,8 сотрудника', icon: 'timer' })}
    ${kpi({ label: 'Расходы', value: usd(sum(AGENTS.map(({ cost }) => cost)), 0), dl: `лимит ${usd(spendingLimit.get(), 0)}`, icon: 'wallet' })}
  </div>`;
}

/**
 * A success rate of 0 shows as a dash, which is what a newly created agent has before its first
 * task. The tools row is left out when the list is empty.
 */
function agentCard(agent: Agent): Markup {
  const { id, n, model, role, on, tasks, ok, cost, tools } = agent;
  const onOff = changeSwitch('ai', on, ['Работает', 'Остановлен'], { fn: 'agentToggle', id }, `Агент включён: ${n}`);
  return panel(
    null,
    html`<div class="stack">
      <div class="row">${named(agentTile(agent, 32), n, model)}${onOff}</div>
      <p class="clamp">${role}</p>
      ${stats([
        ['Задач', fmx(tasks)],
        ['Успешно', ok ? `${fmx(ok, 1)}%` : '—'],
        ['Расход', usd(cost, 0)],
      ])}
      ${note(on ? 'activity' : 'pause', lastDeed(agent))}
      ${!!tools.length && html`<div class="row">${tools.map(tag)}</div>`}
    </div>`,
    {
      cls: on ? 'agent' : 'agent off',
      data: { id },
      foot: html`<span class="muted grow">Подтверждение: ${approvalOf(agent)}</span>
        ${btn(mayChange('ai') ? 'Настроить' : 'Подробнее', { cls: 'sm', a: 'openAgent', data: { id }, about: n })}`,
    },
  );
}

export const agents = (): Markup => html`<div class="stack">
  ${figures()}
  <div class="cards" style="--min:280px">
    ${AGENTS.map(agentCard)}
    ${mayChange('ai') && html`<button type="button" class="panel connect" data-a="newAgent">${empty('plus', 'Создать агента')}</button>`}
  </div>
</div>`;

// Only a permitted change is stored and audited. Otherwise the page is just redrawn from the
// unchanged table, so the switch goes back to the stored state. The permitted branch needs no
// redraw of its own, as setAgent does one.
FN.agentToggle = (on: boolean, { dataset: { id } }) => {
  const agent = agentOf(id);
  if (agent && guardChange('ai')) {
    // With "at" set, lastDeed tells when the agent was started or stopped instead of showing its
    // stored last deed.
    setAgent(agent.id, { on, at: Date.now() });
    xAudit(on ? 'Запустил AI-агента' : 'Остановил AI-агента', agent.n, on ? 'info' : 'warn');
    toast(`${agent.n} ${on ? 'запущен' : 'остановлен'}`, on ? 'ok' : 'info');
  } else xRedraw();
  showAgent(id);
};
