import type { SourceName } from '#assistant/context/sources.ts';
import type { Section } from '#data';
import type { CatalogGroup } from '#industries/sets/catalog.ts';
import { html, type Markup, open, type Piece, S, type Tone, tabsHTML } from '#kit';
import type { ModuleId } from './nav.ts';

/** A tab of a module; `count` tells how much awaits there. */
export type Tab = readonly [id: string, label: string, body?: () => Piece, count?: () => number];

/** A screen of the desktop shell. */
export interface Module {
  /** Also the route and the location hash. */
  id: ModuleId;
  name: string;
  icon: string;
  /** The section of the rights table that decides about it and about its records; null: it is open to all. */
  perm: Section | null;
  /** Where businesses find it in the catalog, and what that says of it. Others belong to the system itself. */
  catalog?: readonly [group: CatalogGroup, about: string];
  /** The assistant's source that it belongs to: people can switch these off. */
  source?: SourceName;
  /** More words by which the command palette finds it. */
  kw?: string;
  /** The first is the one that opens. */
  tabs: readonly Tab[];
  /** The title above the tabs, with the buttons of the module. */
  head?(tab: string | null): Markup;
  /** One paragraph on what the module is for. */
  help?: string;
  /** A small count beside the name in the sidebar. */
  badge?(): number;
  /** The tone of that count, where it is urgent. */
  badgeTone?: Tone;
  /** The whole page. */
  render(tab: string | null): Markup;
  /** Runs after every drawing, for what needs live elements. Those of the last drawing may still be there. */
  mount?(view: HTMLElement, tab: string | null): void;
}

/** What a section says of its module. */
export interface ModuleDescription extends Omit<Module, 'tabs' | 'render'> {
  /** A function where they depend on who looks. */
  tabs?: readonly Tab[] | (() => readonly Tab[]);
  /** Without this, the page is the head, the tabs and the body of the current one. */
  render?: Module['render'];
}

/** Modules by id. An address may ask for any word: none is inherited. */
export const MODS: Record<string, Module | undefined> = Object.create(null);

/** Whether a module is in use. Those of the industries are once a business has taken them. */
export const isInUse = open((_module: string): boolean => true);

/** A tab of another section, and where it stands: at the end, or after that other tab. */
interface AddedTab {
  route: ModuleId;
  tab: Tab;
  after?: string;
  /** Whether it is for the user. */
  when?(): boolean;
  head?: () => Markup;
}

/** What others have added to modules: tabs, and what stands below a tab. */
const TABS: AddedTab[] = [];
const BELOW: { route: ModuleId; tab: string; more(): Piece }[] = [];

function allTabs(id: string, own: readonly Tab[]): readonly Tab[] {
  const tabs = [...own];
  for (const { route, tab, after, when } of TABS) {
    if (route !== id || (when && !when())) continue;
    const at = tabs.findIndex(([one]) => one === after);
    tabs.splice(at < 0 ? tabs.length : at + 1, 0, tab);
  }
  return tabs;
}

function pageHTML({ id, head, tabs }: Module, current: string | null): Markup {
  const strip = tabs.map(([tab, label, , count]) => [tab, label, count?.() || null] as const);
  const [, label, body] = tabs.find(([tab]) => tab === current) ?? [];
  const pane = body && html`<div role="tabpanel" id="pane" aria-label="${label}">${body()}</div>`;
  const added = TABS.find(({ route, tab: [tab] }) => route === id && tab === current);
  return html`${(added?.head ?? head)?.(current)}${tabsHTML(strip, current ?? '', id, body && 'pane')}${pane}`;
}

/** Registers a module, or replaces the one of the same id. */
export function mod(description: ModuleDescription): void {
  const { id, tabs = [], render } = description;
  const module = Object.defineProperty(description as Module, 'tabs', {
    get: () => allTabs(id, typeof tabs === 'function' ? tabs() : tabs),
  });
  module.render = (tab) => {
    const below = BELOW.filter((one) => one.route === id && one.tab === tab);
    return html`${render ? render(tab) : pageHTML(module, tab)}${below.map(({ more }) => more())}`;
  };
  MODS[id] = module;
}

/**
 * Gives another section's module with tabs one more, at its end unless it belongs `after` a certain one. With a `head`, that
 * stands in place of the module's own.
 */
export function addTab(route: ModuleId, tab: Tab, place: Omit<AddedTab, 'route' | 'tab'> = {}): void {
  TABS.push({ route, tab, ...place });
}

/** Puts what another section has to say below a tab of a module. */
export function addToTab(route: ModuleId, tab: string, more: () => Piece): void {
  BELOW.push({ route, tab, more });
}

/** The tab on screen; an unknown one falls back to the module's first. */
export const curTab = ({ tabs }: Module): string | null =>
  tabs.length ? (tabs.find(([id]) => id === S.tab) ?? tabs[0])[0] : null;

/** The module on screen. */
export const curMod = (): Module | undefined => MODS[S.route] ?? MODS.dashboard;
