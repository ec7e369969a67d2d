import { run, toast } from '#kit';
import { can, ENT, modDenial, PER, xModDenied } from '#records';
import { homeOf } from '#roles/switching/home.ts';
import { go, isInUse, MODS } from '#shell';
import { curApp, headDept, homeScreen } from './apps.ts';
import { mgo } from './navigation.ts';
import { isLocked, isOpen, isThere } from './screens.ts';

/**
 * The phone's screen for each section of the desktop that has one, or for one of its tabs, and what that screen is about.
 * A section with a list has that for its first tab alone. Of a tab with an empty text, the phone has nothing, and of two
 * screens the user gets the first that their app has. Whatever leads somewhere asks here, by `screenOf`.
 */
const MODMAP: Record<string, string | undefined> = {
  accounting: 'xl jentry',
  'accounting.rates': 'm_tax',
  admin: 'xl user',
  'admin.users': 'xl user',
  ai: 'ai',
  'ai.agents': 'agents',
  'ai.decisions': '',
  'ai.models': '',
  'ai.policy': '',
  'ai.usage': '',
  apps: 'apps',
  automation: 'automation',
  bi: 'bi',
  booking: 'e_book',
  catalog: 'm_cat',
  'catalog.templates': 'm_cat tpl',
  'catalog.usage': 'm_cat use',
  chat: 'mc_list',
  client: 'k_home',
  'client.catalog': 'k_cat',
  'client.docs': 'k_more',
  'client.help': 'k_more',
  'client.invoices': 'k_inv',
  'client.orders': 'k_orders',
  'client.track': 'k_track',
  cms: 'cms',
  crm: 'crm',
  dashboard: 'home',
  delivery: 'xl delivery',
  desk: 'e_reqs',
  'desk.catalog': 'e_new',
  'desk.queue': 'xl req',
  erp: 'erp',
  'erp.wtasks': 'xl wtask',
  facility: 'xl req',
  'facility.rooms': 'e_book | xl booking',
  finance: 'finance',
  'finance.payments': 'approvals',
  flows: 'm_flows',
  gov: 'm_gov',
  'gov.egais': 'm_egais',
  'gov.epd': 'm_gov epd',
  'gov.mark': 'm_gov mark',
  guard: 'xl gshift',
  holding: 'holding',
  hr: 'hr',
  infra: 'servers',
  integrations: 'integrations',
  itdesk: 'xl req',
  legal: 'xl contract',
  logistics: 'xl ship',
  map: 'more',
  marketing: 'marketing',
  onec: 'm_onec',
  outstaff: 'xl osorder',
  portal: 'e_today',
  'portal.docs': 'e_me docs',
  'portal.learn': 'e_me learn',
  'portal.pay': 'e_me',
  'portal.team': 'e_team',
  'portal.today': 'tasks',
  procurement: 'xl prq',
  projects: 'projects',
  'projects.list': 'tasks',
  ru: 'm_ru',
  'ru.ads': 'xl ruad',
  'ru.certs': 'xl rucert',
  'ru.eaeu': 'xl ruimp',
  'ru.hr': 'xl ruemp',
  'ru.permits': 'xl rupermit',
  security: 'security',
  settings: 'settings',
  'settings.trash': 'xtrash',
  support: 'support',
  trade: 'xl sale',
  'trade.needs': 'xl sale',
  'trade.reports': 'xl sale',
  'trade.settle': 'xl sale',
  trading: 'markets',
  'trading.bots': 'bots',
  'trading.risk': 'bots',
  vendor: 'v_home',
  'vendor.claims': 'v_more',
  'vendor.pay': 'v_more',
  'vendor.po': 'v_po',
  'vendor.profile': 'v_more',
  'vendor.rfq': 'v_rfq',
  whdocs: 'xl rcpt',
};

/** The list of the records that the desktop has in a section, or on one of its tabs. */
function listOf(route: string, tab?: string | null): string {
  const own = Object.keys(ENT).filter((type) => ENT[type]!.route === route && can(type, 'view'));
  const type = own.find((one) => ENT[one]!.tab === tab) ?? (own.length === 1 ? own[0] : '');
  return type && `xl ${type}`;
}

/** A screen and what it is about, from a text such as "xl ship". */
const split = (place: string) => place.split(' ') as [id: string, p?: string];

/** Whether the user's work is with the holding's records, not with a few of their own. */
const isOffice = (): boolean => ['owner', 'head'].includes(curApp());

/**
 * The phone's screen for a section of the desktop, or for one of its tabs, and what that screen is about. Where there is
 * none, the records are listed that the desktop has there, and the section in which a role begins has the first screen of
 * its app. Nothing comes back for what the desktop alone has, and for what the user's app lacks.
 */
export function screenOf(route: string, tab?: string | null): readonly [id: string, p?: string] | undefined {
  const main = MODMAP[route];
  const isMain = !tab || tab === MODS[route]?.tabs[0]?.[0] || !main?.startsWith('xl ');
  const known = MODMAP[`${route}.${tab}`] ?? (isMain ? main : undefined);
  if (known === '') return;
  const place =
    known?.split(' | ').find((one) => isThere(...split(one))) ??
    (!known || isOffice() ? listOf(route, tab) : undefined);
  // A head has the own department behind a tab.
  if (place === headDept(PER())[2] && isOpen('h_dept')) return ['h_dept'];
  if (place) return split(place);
  const [home, first] = homeOf(PER());
  return route === home && (!tab || tab === first) ? [homeScreen()] : undefined;
}

/** Shows a section on the desktop. */
function goOnDesktop(route: string, tab?: string | null): void {
  run('mDesktop');
  go(route, tab);
}

/** Shows the phone's screen for a section. Without one, that is the first screen, which says whether the desktop has it. */
export function mGoModule(route: string, tab?: string | null): void {
  const place = screenOf(route, tab);
  mgo(...(place ?? [homeScreen()]));
  if (place || isLocked()) return;
  if (xModDenied(route) || !isInUse(route)) return void toast(modDenial(route), 'warn');
  const { name, tabs } = MODS[route]!;
  const [, label = name] = tabs.find(([id]) => id === tab) ?? [];
  toast(`«${label}» есть в версии для ПК`, 'info', { label: 'Открыть', fn: () => goOnDesktop(route, tab) });
}
