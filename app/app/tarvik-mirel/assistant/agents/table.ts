import { AGENTS, type Agent } from '#data';
import { ago, ic, type Markup, monoTile } from '#kit';
import { keptTable, xRedraw } from '#records';

const keep = keptTable('agents', AGENTS, 'id');

/** Changes an agent, or adds one. */
export function setAgent(id: string, change: Partial<Agent>): void {
  keep(id, change);
  xRedraw();
}

export const agentOf = (id?: string): Agent | undefined => AGENTS.find((agent) => agent.id === id);

/** Who does something for a department: an agent, or the assistant itself. */
export const agN = (id: string): string => agentOf(id)?.n ?? 'Mirel';

export const agentTile = ({ icon, color }: Agent, size: number): Markup =>
  monoTile(ic(icon, Math.round(size / 2)), color, size);

/** What an agent has done last. Since somebody has switched it on or off, that is the last that is known. */
export const lastDeed = ({ on, at, last }: Agent): string =>
  at ? `${on ? 'Запущен' : 'Остановлен'} ${ago(at)}` : last;
