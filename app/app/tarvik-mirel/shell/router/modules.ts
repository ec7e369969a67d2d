import { html, type Markup, open, type Piece, S, type Tone, tabsHTML } from '#kit';

/** A screen of the desktop shell, registered with `mod`. */
export interface Module {
  /** Also the route and the location hash. */
  id: string;
  name: string;
  icon: string;
  /** More words by which the command palette finds it. */
  kw?: string;
  /** The first is the one that opens. `count` tells how much awaits there. Later sections may add to them. */
  tabs?: [id: string, label: string, body?: () => Piece, count?: () => number][];
  /** The title above the tabs, with the buttons of the module. */
  head?(tab: string | null): Markup;
  /** One paragraph on what the module is for. */
  help?: string;
  /** A small count beside the name in the sidebar. */
  badge?(): number;
  /** The tone of that count, where it is urgent. */
  badgeTone?: Tone;
  /** The whole page. Unless a module draws its own, that is the head, the tabs and the body of the current one. */
  render(tab: string | null): Markup;
  /** Runs after every drawing, for what needs live elements. Those of the last drawing may still be there. */
  mount?(view: HTMLElement, tab: string | null): void;
}

/** Modules by id. Sections may change the registered ones in place. An address may ask for any word: none is inherited. */
export const MODS: Record<string, Module | undefined> = Object.create(null);

/** Whether a module is in use. Those of the industries are once a business has taken them. */
export const isInUse = open((_module: string): boolean => true);

function pageHTML({ id, head, tabs = [] }: Module, current: string | null): Markup {
  const strip = tabs.map(([tab, label, , count]) => [tab, label, count?.() || null] as const);
  const [, label, body] = tabs.find(([tab]) => tab === current) ?? [];
  const pane = body && html`<div role="tabpanel" id="pane" aria-label="${label}">${body()}</div>`;
  return html`${head?.(current)}${tabsHTML(strip, current ?? '', id, body && 'pane')}${pane}`;
}

/** Registers a module, or replaces the one of the same id. Its `tabs` may be a getter, where they depend on who looks. */
export function mod(description: Omit<Module, 'render'> & Partial<Module>): void {
  const module = description as Module;
  module.render ??= (tab) => pageHTML(module, tab);
  MODS[module.id] = module;
}

/** Puts what another section has to say below a tab of a module, where there is such a module. */
export function addToTab(route: string, tab: string, more: () => Piece): void {
  const module = MODS[route];
  if (!module) return;
  const { render } = module;
  module.render = (current) => (current === tab ? html`${render(current)}${more()}` : render(current));
}

/** The groups of the sidebar: label and module ids. Ids without a module are skipped wherever this is read. */
export const NAV: [label: string, ids: string[]][] = [
  ['Главное', ['dashboard', 'portal', 'desk', 'ai', 'bi']],
  ['Продажи и клиенты', ['crm', 'marketing', 'support']],
  ['Склад и логистика', ['erp', 'procurement', 'logistics', 'delivery', 'quality']],
  ['Деньги', ['finance', 'accounting', 'trading']],
  ['Люди', ['hr', 'outstaff']],
  ['Охрана и офис', ['guard', 'facility', 'booking', 'legal']],
  ['IT и продукт', ['itdesk', 'projects', 'apps', 'infra', 'cms', 'integrations', 'automation']],
  ['Холдинг и система', ['holding', 'admin', 'catalog', 'security', 'settings', 'map']],
  ['Внешние кабинеты', ['client', 'vendor']],
];

/** The tab on screen; an unknown one falls back to the module's first. */
export const curTab = ({ tabs }: Module): string | null =>
  tabs?.length ? (tabs.find(([id]) => id === S.tab) ?? tabs[0])[0] : null;

/** The module on screen. */
export const curMod = (): Module | undefined => MODS[S.route] ?? MODS.dashboard;
