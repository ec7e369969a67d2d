import { AI_TOKENS, BIZ_BY, type Biz, bizN, HSTAFF, ME } from '#data';
import {
  $,
  APP,
  av,
  bizTileOf,
  counter,
  EMPTY,
  fcomp,
  fnum,
  html,
  ic,
  logoSVG,
  type Markup,
  monthDay,
  monthName,
  nameHTML,
  open,
  patch,
  prog,
  S,
  spokenDay,
  today0,
} from '#kit';
import { engine } from '../engine.ts';
import { curMod, MODS, type Module, NAV } from '../router/modules.ts';

/** The business whose data are shown; none for the whole holding. */
export const bizCur = (): Biz | undefined => BIZ_BY[S.biz];

/** The holding's logo. */
export const holdingTile = open((size?: number): Markup => bizTileOf({ short: 'T', color: '#1E2A78' }, size));

/** The product's name over the whole sidebar. */
export const brandHTML = (sub = APP.sub): Markup =>
  html`<header class="brand">
    ${logoSVG(22)}${nameHTML(APP.name, sub)}
    <span class="glide" data-own="pulse" aria-hidden="true"><canvas data-pulse="mini"></canvas></span>
  </header>`;

/** A picture and a name that open a menu. Folded, the sidebar shows the picture alone, which the title names. */
const who = (a: string, title: string, picture: Markup, name: string, about: string): Markup =>
  html`<button type="button" class="who" data-a="${a}" title="${title}" aria-haspopup="menu">
    ${picture}${nameHTML(name, about)}${ic('updown', 12)}
  </button>`;

/** The button that says whose data are shown, and changes it. */
export function bizButton(): Markup {
  const biz = bizCur();
  const name = biz?.name ?? 'Холдинг Tarvik Group';
  const about = biz?.type ?? `${bizN()}, ${fnum(HSTAFF())} сотрудников`;
  return who('bizMenu', 'Выбрать бизнес', biz ? bizTileOf(biz) : holdingTile(), name, about);
}

/** A module in the navigation; `end` is what stands after its name. */
export const navItem = ({ id, name, icon }: Module, end: Markup = EMPTY): Markup => {
  const on = id === curMod()?.id;
  return html`<button type="button" class="${on && 'on'}" data-a="go" data-r="${id}" title="${name}"${on && html` aria-current="page"`}>
    ${ic(icon, 18)}<span class="name">${name}</span>${end}
  </button>`;
};

export const userButton = (): Markup => who('userMenu', ME.name, av(ME.name), ME.name, ME.role);

/** How much of the month's AI budget is used. */
export function aiUsage(): Markup {
  const { used, limit } = AI_TOKENS;
  const share = Math.round((used / limit) * 100);
  return html`<div class="usage">
    <p><span>AI-токены за ${monthName()}</span><b>${share}%</b></p>
    ${prog(share, 'acc', true)}
    <small>${fcomp(used)} из ${fcomp(limit)}, лимит обновится ${spokenDay(monthDay(today0(), 1))}</small>
  </div>`;
}

/** How much waits for the user in a module. */
function badgeOf({ badge, badgeTone }: Module): Markup {
  const waiting = badge?.() ?? 0;
  return waiting ? counter(waiting, badgeTone) : EMPTY;
}

/** The sidebar's content. */
export const sideHTML = open((): Markup => {
  const groups = NAV.map(([label, ids]) => {
    const modules = ids.map((id) => MODS[id]).filter((module) => module !== undefined);
    return (
      modules.length > 0 &&
      html`<section role="group" aria-label="${label}"><h2>${label}</h2>${modules.map((module) =>
        navItem(module, engine.now?.denied(module.id) ? ic('lock', 14) : badgeOf(module)),
      )}</section>`
    );
  });
  return html`${brandHTML()}${bizButton()}<nav aria-label="Разделы">${groups}</nav><footer>${aiUsage()}${userButton()}</footer>`;
});

/** Brings the sidebar up to date with the data. */
export function updSide(): void {
  const side = $('#side');
  if (side) patch(side, sideHTML());
}
