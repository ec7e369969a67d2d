/*
 * Registers the screen of the AI agents: one row for each entry of `AGENTS`, with its last deed
 * and a switch that names `agentToggle` and the agent's id.
 */
import { agentTile, lastDeed } from '#assistant/agents/table.ts';
import { AGENTS, type Agent } from '#data';
import { html, type Markup } from '#kit';
import { changeSwitch } from '#records';
import { mBtn, mNav, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

const row = (agent: Agent): Markup =>
  mRow({
    lead: agentTile(agent, 36),
    title: agent.n,
    sub: lastDeed(agent),
    right: changeSwitch(
      'ai',
      agent.on,
      ['Работает', 'Остановлен'],
      { fn: 'agentToggle', id: agent.id },
      `Агент: ${agent.n}`,
    ),
  });

MS.agents = {
  title: 'AI-агенты',
  desc: 'Команда AI-агентов с включением и аварийной остановкой.',
  hints: ['Вкл. и выкл. агентов', 'Аварийная остановка'],
  mod: 'ai',
  render: () => html`${mNav('AI-агенты')}${mSec(null, AGENTS.map(row))}`,
  // Stands apart from the rows and names one action for all agents, so it carries no id.
  foot: () => mBtn('Остановить всех агентов', { a: 'agentsKill' }, 'danger', 'octagon'),
};
