import { can, ENT, PER } from '#records';
import { toChat } from '#shell';
import { mgo } from './navigation.ts';
import { onPhone } from './on-phone.ts';

/** The phone's screen for each section of the desktop that has one, or for one of its tabs. */
const MODMAP: Record<string, string | undefined> = {
  dashboard: 'home',
  ai: 'ai',
  'ai.agents': 'agents',
  trading: 'markets',
  'trading.bots': 'bots',
  'trading.risk': 'bots',
  crm: 'crm',
  erp: 'erp',
  finance: 'finance',
  'finance.payments': 'approvals',
  hr: 'hr',
  marketing: 'marketing',
  support: 'support',
  projects: 'projects',
  'projects.list': 'tasks',
  apps: 'apps',
  infra: 'servers',
  cms: 'cms',
  integrations: 'integrations',
  automation: 'automation',
  bi: 'bi',
  holding: 'holding',
  security: 'security',
  settings: 'settings',
  map: 'more',
};

/**
 * The phone's screen for a section of the desktop, or for one of its tabs, and what that screen is about. Of a section that
 * has none, the records are listed.
 */
export function screenOf(route: string, tab?: string | null): readonly [id: string, p?: string] {
  const id = MODMAP[`${route}.${tab}`] ?? MODMAP[route];
  if (id) return [id];
  const seen = Object.keys(ENT).filter((type) => can(type, 'view'));
  const own = seen.filter((type) => ENT[type]!.route === route);
  // Whatever a partner sees belongs to the one section.
  const type = (PER()?.ext ? seen : own).find((one) => ENT[one]!.tab === tab) ?? own[0];
  return type ? ['xl', type] : ['home'];
}

/** Shows that screen. */
export const mGoModule = (route: string, tab?: string | null): void => mgo(...screenOf(route, tab));

// Chats have no screen here, so nothing offers to write there.
onPhone(toChat, () => undefined);
