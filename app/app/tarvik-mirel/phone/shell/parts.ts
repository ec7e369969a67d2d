import {
  av,
  btn,
  count,
  type Data,
  data,
  EMPTY,
  empty,
  firstName,
  html,
  ibtn,
  ic,
  item,
  type KeyFigure,
  kpi,
  logoSVG,
  type Markup,
  type Piece,
  panel,
  S,
  type Tone,
  tile,
} from '#kit';
import { can, canChange, canCreate, ENT, gw, opens, type Row, xGet, xShown } from '#records';
import { engine, unread } from '#shell';
import { aMe, curApp, MAPPS } from './apps.ts';
import { MS, toScreen } from './screens.ts';

/** Where a line shouldn't break: before a dash, a dot or an arrow, behind a number, and behind a word of one letter. */
const TIES = /(?<=(?:^|[\s(])(?:\p{L}|[\d,.]+)) | (?=[—·→×] )/gu;

const tied = (text: Piece): Piece => (typeof text === 'string' ? text.replace(TIES, '\u00a0') : text);

const wayBack = (): Markup | false => S.m.stack.length > 0 && ibtn('chevl', 'mBack', 'Назад', { s: 24 });

/** Whether the screen belongs to a tab that the user's app doesn't have: nothing else leads on from there. */
function isGuest(): boolean {
  const tab = MS[S.m.screen]?.tab;
  return !!tab && MAPPS[curApp()].tabs.every(([id]) => id !== tab);
}

/** The bar at the top of a screen: the way back, its name, and what can be done there. */
export const mNav = (title: Piece, right?: Piece): Markup =>
  html`<header class="m-nav">
    <span>${wayBack()}</span><h1>${title}</h1><span class="acts">${right}</span>
  </header>`;

/** The large title of a screen that a tab leads to, or the first words of a longer one. */
export const mHead = (title: Piece, sub?: Piece, right?: Piece): Markup =>
  html`<header class="m-head">${isGuest() && wayBack()}<hgroup><h1>${title}</h1>${sub && html`<p>${tied(sub)}</p>`}</hgroup><span class="acts">${right}</span></header>`;

/**
 * How an app begins: with a face and whose it is, what can be done at once, and the bell. Below it stands in whose name the
 * user acts.
 */
export const mOwner = (face: Piece, sub: Piece, name: string, right?: Piece): Markup =>
  html`<header class="m-head">
      ${isGuest() && wayBack()}${face}<hgroup><p>${tied(sub)}</p><h1>${name}</h1></hgroup><span class="acts">${right}${mBell()}</span>
    </header>${engine.now?.bars()}`;

/** The same for an app that shows somebody's day. */
export function mTopHead(sub: Piece, right?: Piece): Markup {
  const { name } = aMe(curApp());
  const use = toScreen('settings');
  const face = use ? btn(av(name, 40), { cls: 'icon ghost', data: use, title: 'Настройки' }) : av(name, 40);
  return mOwner(face, sub, firstName(name), right);
}

/** A part of a screen: a list of rows, with its title and a button or link beside that. Without any rows, it isn't there. */
export const mSec = (title: Piece, rows: Piece, acts?: Piece): Markup =>
  Array.isArray(rows) && !rows.length ? EMPTY : panel(title, rows, { flush: true, acts });

/** The same for what is no list. */
export const mCard = (title: Piece, body: Piece, acts?: Piece): Markup => panel(title, body, { acts });

export interface RowOptions {
  /** What pressing it does. Without that it is mere text. */
  use?: Data;
  /** Stands in front: a face, a tile, or an icon in its tone. */
  lead?: Piece;
  icon?: string;
  tone?: Tone;
  title: Piece;
  sub?: Piece;
  /** Stands at the right end. */
  right?: Piece;
  /** How it stands: at the end of the second line, which leaves the first one to the title. */
  status?: Piece;
  cls?: string;
}

/** What something is called, with its figure, above what is said of it, with its status. */
export const mLines = (title: Piece, figure: Piece, sub: Piece, status: Piece): Markup =>
  html`<div class="m-lines"><p><b>${tied(title)}</b>${figure && html`<b class="num">${figure}</b>`}</p><p><small>${tied(sub)}</small>${status}</p></div>`;

/** A row of a list. One that leads on says so by an arrow, unless something stands in its place. */
export const mRow = ({ use, lead, icon, tone, title, sub, right, status, cls = '' }: RowOptions): Markup =>
  item(
    html`${lead ?? (icon && tile(icon, tone, 36))}${
      status
        ? mLines(title, right, sub, status)
        : html`<div><b>${tied(title)}</b>${sub && html`<small>${tied(sub)}</small>`}</div>${
            right ? html`<span class="end">${right}</span>` : use && html`<span class="muted">${ic('chevr', 18)}</span>`
          }`
    }`,
    use,
    cls,
  );

/** A few figures side by side: of a day, or of a person. */
export const mFigures = (figures: readonly KeyFigure[]): Markup =>
  html`<div class="kpis m-few">${figures.map(kpi)}</div>`;

/** The bell with the number of unread notifications. */
const mBell = (): Markup => {
  const n = unread();
  return html`<button type="button" class="btn icon ghost m-bell" data-a="mGo" data-v="notifs" title="Уведомления" aria-label="Уведомления${n > 0 && `, непрочитанных: ${n}`}">
    ${ic('bell')}${n > 0 && html`<i>${n > 99 ? '99+' : n}</i>`}
  </button>`;
};

/** Stands where there are no records of a type. */
export const mNone = (type: string): Markup => empty(ENT[type]!.icon, `Пока нет ${ENT[type]!.forms[2]}`);

/** Stands in place of a record that isn't there, or no longer. */
export function mGone(type: string): Markup {
  const d = ENT[type]!;
  const title = `${d.one} не ${gw(d, 'найден', 'найдена', 'найдено')}`;
  if (!can(type, 'delete')) return empty(d.icon, title, 'Возможно, запись удалили');
  return empty(
    d.icon,
    title,
    'Возможно, запись удалили. Удалённое можно вернуть из корзины',
    btn('Открыть корзину', { data: toScreen('xtrash') }),
  );
}

/** Rows that lead to the lists of some types of records, as far as the user may see those. */
export function mxLinks(types: readonly string[], title = 'Записи'): Markup {
  const rows = types
    .filter((type) => ENT[type] && can(type, 'view'))
    .map((type) => {
      const { icon, many, forms } = ENT[type]!;
      return mRow({ icon, title: many, sub: count(xShown(type).length, ...forms), use: toScreen('xl', type) });
    });
  return mSec(title, rows);
}

/** The buttons in the bar above a record: to edit it, for those who may, and all else. */
export function mxNavBtns(type: string, id: string): Markup {
  const r = xGet(type, id) as Row | null;
  const record = { t: type, id };
  return html`${r && canChange(type, r) && ibtn('edit', 'xActEdit', 'Изменить', { data: record })}${ibtn('more', 'mxMore', 'Все действия', { data: record })}`;
}

/** Leads from a short card of a record to the whole one. */
export const mxAllRow = (type: string, id: string, sub = 'Комментарии, связанные записи, изменения'): Markup =>
  mSec(null, mRow({ icon: 'list', title: 'Все поля, файлы и история', sub, use: opens(type, id) }));

export type Tile = readonly [label: string, icon: string, use?: Data];

/** Ways to many places, three side by side. */
export const mTiles = (all: readonly Tile[]): Markup =>
  html`<div class="m-tiles">${all.map(
    ([label, icon, use]) => html`<button type="button"${data(use)}>${ic(icon, 24)}<span>${label}</span></button>`,
  )}</div>`;

/** The few things that people take the phone out for: those that the user may do. Without an icon, it is Mirel's. */
export function mDo(
  all: readonly (readonly [label: string, icon: string, use?: Data | false])[],
  title = 'Быстрые действия',
): Markup | false {
  const open = all.flatMap(([label, icon, use]) =>
    use
      ? html`<button type="button"${data(use)}><i class="${!icon && 'own'}">${icon ? ic(icon, 24) : logoSVG(24)}</i>${label}</button>`
      : [],
  );
  // Two rows are as long as each other.
  const columns = open.length > 4 ? Math.ceil(open.length / 2) : open.length;
  return open.length > 1 && mCard(title, html`<div class="m-do" style="--columns:${columns}">${open}</div>`);
}

/** The next step on a screen: a button as wide as the phone. */
export const mBtn = (label: Piece, use: Data, cls = 'pri', icon?: string): Markup =>
  btn(label, { cls: `wide ${cls}`, data: use, icon });

/** The plus in the bar of a list, for those who may create such records. */
export const mNew = (type: string, label = ENT[type]!.nw): Markup | false =>
  canCreate(type) && ibtn('plus', 'xlNew', label!, { data: { t: type } });
