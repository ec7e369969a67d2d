import { run, toast } from '#kit';
import { can, ENT, PER } from '#records';
import { homeOf } from '#roles/switching/home.ts';
import { go, MODS, toChat } from '#shell';
import { mgo, stays } from './navigation.ts';
import { onPhone } from './on-phone.ts';

/**
 * The phone's screen for each section of the desktop that has one, or for one of its tabs, and what that screen is about.
 * Of a tab with an empty text, the phone has nothing.
 */
const MODMAP: Record<string, string | undefined> = {
  dashboard: 'home',
  ai: 'ai',
  'ai.agents': 'agents',
  'ai.decisions': '',
  'ai.models': '',
  'ai.policy': '',
  'ai.usage': '',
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
  'settings.trash': 'xtrash',
  map: 'more',
  'admin.users': 'xl user',
  'delivery.dispatch': 'xl delivery',
  'facility.requests': 'xl req',
  'facility.rooms': 'xl booking',
  'guard.overview': 'xl gshift',
  'itdesk.queue': 'xl req',
};

/**
 * The phone's screen for a section of the desktop, or for one of its tabs, and what that screen is about. Where there is
 * none, the records are listed that the desktop has there. Nothing comes back for what the desktop alone has.
 */
export function screenOf(route: string, tab?: string | null): readonly [id: string, p?: string] | undefined {
  const known = MODMAP[`${route}.${tab}`] ?? MODMAP[route];
  if (known !== undefined) {
    const [id, p] = known.split(' ');
    return id && (!p || can(p, 'view')) ? [id, p] : undefined;
  }
  const seen = Object.keys(ENT).filter((type) => can(type, 'view'));
  const own = seen.filter((type) => ENT[type]!.route === route);
  const isMeant = (type: string) => ENT[type]!.tab === tab;
  // Whatever a partner sees belongs to the one section. Another one may be all about the same records.
  const type = PER()?.ext ? seen.find(isMeant) : (own.find(isMeant) ?? (own.length === 1 ? own[0] : undefined));
  if (type) return ['xl', type];
  const [home, first] = homeOf(PER());
  return route === home && (!tab || tab === first) ? ['home'] : undefined;
}

/** Shows a section on the desktop. */
function goOnDesktop(route: string, tab?: string | null): void {
  run('mDesktop');
  go(route, tab);
}

/** Shows the phone's screen for a section, or says where that is to be found. */
export function mGoModule(route: string, tab?: string | null): void {
  const place = screenOf(route, tab);
  if (place) mgo(...place);
  if (place || stays()) return;
  const { name, tabs } = MODS[route]!;
  const [, label = name] = tabs.find(([id]) => id === tab) ?? [];
  toast(`«${label}» есть в версии для ПК`, 'info', { label: 'Открыть', fn: () => goOnDesktop(route, tab) });
}

// Chats have no screen here, so nothing offers to write there.
onPhone(toChat, () => undefined);
