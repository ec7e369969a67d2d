import { $, A, counter, EMPTY, html, ic, type Markup, open, patch, store, sum } from '#kit';
import { engine } from '../engine.ts';
import { curMod, isInUse, MODS, type Module } from '../router/modules.ts';
import { NAV } from '../router/nav.ts';

type Group = readonly [label: string, modules: readonly Module[]];

/** The sections that the user finds in the sidebar and in the palette, by groups. */
export const navGroups = open((): readonly Group[] =>
  NAV.map(([label, ids]): Group => [label, ids.filter(isInUse).flatMap((id) => MODS[id] ?? [])]).filter(
    ([, { length }]) => length > 0,
  ),
);

/** Whether the user may look around in a section, but change nothing there. */
export const isViewOnly = open((_module: string): boolean => false);

/** Which groups the user has folded, and which opened again. */
const folded: Record<string, boolean | undefined> = store.get('navc', {});

/** A menu of more sections than that is too long for most windows: it begins with only these groups open. */
const LONG = 20;
const DAILY = ['Главное', 'Продажи и клиенты', 'Деньги и учёт'];

/** How much waits for the user in a section. */
const waitingIn = ({ id, badge }: Module): number => (engine.now?.denied(id) ? 0 : (badge?.() ?? 0));

/** What stands after a section's name: how much waits for the user there, or that the way is barred. */
function endOf(module: Module): Markup {
  const { id, badgeTone } = module;
  if (engine.now?.denied(id)) return ic('lock', 14);
  const waiting = waitingIn(module);
  if (waiting) return counter(waiting, badgeTone);
  return isViewOnly(id) ? html`<span class="row" title="Только просмотр">${ic('eye', 14)}</span>` : EMPTY;
}

function itemHTML(module: Module): Markup {
  const { id, name, icon } = module;
  const on = module === curMod();
  const title = isViewOnly(id) ? `${name} (просмотр)` : name;
  return html`<button type="button" class="${on && 'on'}" data-a="go" data-r="${id}" title="${title}"${on && html` aria-current="page"`}>
    ${ic(icon, 18)}<span class="name">${name}</span>${endOf(module)}
  </button>`;
}

/** The sections by groups. The one that holds the current section is always open. */
export function navHTML(): Markup {
  const groups = navGroups();
  const isLong = sum(groups.map(([, { length }]) => length)) > LONG;
  return html`${groups.map(([label, modules]) => {
    const isHere = modules.includes(curMod()!);
    const isOpen = isHere || !(folded[label] ?? (isLong && !DAILY.includes(label)));
    // A folded group still says that something waits in it.
    const waiting = isOpen ? 0 : sum(modules.map(waitingIn));
    return html`<section role="group" aria-label="${label}">
      <h2><button type="button" data-a="navGrp" data-v="${label}" title="${label}" aria-expanded="${String(isOpen)}"${isHere && html` aria-disabled="true"`}>
        <span class="name">${label}</span>${waiting > 0 && counter(waiting)}${ic('chevd', 14)}
      </button></h2>
      <div${!isOpen && html` hidden`}>${modules.map(itemHTML)}</div>
    </section>`;
  })}`;
}

/** Brings the sections in the sidebar up to date. */
export function updNav(): void {
  const nav = $('#side nav');
  if (nav) patch(nav, navHTML());
}

A.navGrp = ({ dataset: { v = '' }, ariaExpanded, ariaDisabled }) => {
  if (ariaDisabled) return;
  folded[v] = ariaExpanded === 'true';
  store.set('navc', folded);
  updNav();
};

/** Unfolds the group of a section that somebody has just got, and points at it. */
export function showInNav(id: string): void {
  const [label] = navGroups().find(([, modules]) => modules.includes(MODS[id]!)) ?? [];
  if (!label) return;
  folded[label] = false;
  store.set('navc', folded);
  updNav();
  const line = $(`#side nav [data-r="${id}"]`);
  line?.scrollIntoView({ block: 'nearest' });
  line?.animate([{ backgroundColor: 'color-mix(in srgb, var(--accent) 24%, transparent)', offset: 0 }], 2400);
}
