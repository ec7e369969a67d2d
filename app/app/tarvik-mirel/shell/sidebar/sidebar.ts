import { AI_TOKENS, BIZ_BY, type Biz, bizN, HSTAFF, ME } from '#data';
import {
  $,
  APP,
  av,
  bizTileOf,
  count,
  fcomp,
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
import { navHTML } from './navigation.ts';

/** The business whose data are shown; none for the whole holding. */
export const bizCur = (): Biz | undefined => BIZ_BY[S.biz];

/** The holding's logo. */
export const holdingTile = open((size?: number): Markup => bizTileOf({ short: 'T', color: '#1E2A78' }, size));

/** What the product is to the user. */
export const brandSub = open((): string => APP.sub);

/** The product's name over the whole sidebar. */
const brandHTML = (): Markup =>
  html`<header class="brand">
    ${logoSVG(22)}${nameHTML(APP.name, brandSub())}
    <span class="glide" data-own="pulse" aria-hidden="true"><canvas data-pulse="mini"></canvas></span>
  </header>`;

/** A picture and a name that open a choice. Folded, the sidebar shows the picture alone, which the title names. */
export const whoButton = (
  a: string,
  title: string,
  picture: Markup,
  name: string,
  about: string,
  opens = 'menu',
): Markup =>
  html`<button type="button" class="who" data-a="${a}" title="${title}" aria-haspopup="${opens}">
    ${picture}${nameHTML(name, about)}${ic('updown', 12)}
  </button>`;

/** The button that says whose data are shown, and changes it. */
export const bizButton = open((): Markup => {
  const biz = bizCur();
  const name = biz?.name ?? 'Холдинг Tarvik Group';
  const about = biz?.type ?? `${bizN()}, ${count(HSTAFF(), 'сотрудник', 'сотрудника', 'сотрудников')}`;
  return whoButton('bizMenu', 'Выбрать бизнес', biz ? bizTileOf(biz) : holdingTile(), name, about);
});

const userButton = (): Markup => whoButton('userMenu', ME.name, av(ME.name), ME.name, ME.role);

/** What stands above the user's name: how much of the month's AI budget is used. */
export const aboveUser = open((): Markup => {
  const { used, limit } = AI_TOKENS;
  const share = Math.round((used / limit) * 100);
  return html`<div class="usage">
    <p><span>AI-токены за ${monthName()}</span><b>${share}%</b></p>
    ${prog(share, 'acc', true)}
    <small>${fcomp(used)} из ${fcomp(limit)}, лимит обновится ${spokenDay(monthDay(today0(), 1))}</small>
  </div>`;
});

/** The sidebar's content. */
export const sideHTML = open(
  (): Markup =>
    html`${brandHTML()}${bizButton()}<nav aria-label="Разделы">${navHTML()}</nav><footer>${aboveUser()}${userButton()}</footer>`,
);

/** Brings the sidebar up to date with the data. */
export function updSide(): void {
  const side = $('#side');
  if (side) patch(side, sideHTML());
}
