import { type Data, data, html, type Markup, type Piece } from './html.ts';
import { ic } from './icons.ts';
import { seriesColor, type Tone } from './tones.ts';

export interface PanelOptions {
  cls?: string;
  id?: string;
  data?: Data;
  /** A line below the title. */
  sub?: Piece;
  /** Buttons and links at the right end of the head, or all of the head where there is no title. */
  acts?: Piece;
  /** For a body that is a table or a list: its lines reach the edges. */
  flush?: boolean;
  /** Stands at the bottom, level with that of its neighbours, as the buttons of a card do. */
  foot?: Piece;
}

/** A card of a screen. Without a title it is a mere surface. */
export function panel(title: Piece, body: Piece, options: PanelOptions = {}): Markup {
  const { cls = '', id, sub, acts, flush, foot } = options;
  return html`<section class="panel ${cls}"${id && html` id="${id}"`}${data(options.data)}>${
    (title != null || acts) &&
    html`<header class="panel-head">${title != null && html`<div><h3>${title}</h3>${sub && html`<p>${sub}</p>`}</div>`}${acts && html`<div class="acts">${acts}</div>`}</header>`
  }<div class="panel-body ${flush && 'flush'}">${body}</div>${foot && html`<footer class="panel-foot">${foot}</footer>`}</section>`;
}

export const pageHead = (title: Piece, subtitle?: Piece, actions?: Piece): Markup =>
  html`<header class="page-head"><hgroup><h1>${title}</h1>${subtitle && html`<p>${subtitle}</p>`}</hgroup>${
    actions && html`<div class="acts">${actions}</div>`
  }</header>`;

/**
 * A line of a list: `item(html`${named(av(name), name, role)}${pill('Руководитель')}`, { a: 'openPerson', id })`.
 * It is a button when it has an action, and plain text otherwise. The class `on` marks the one on show.
 */
export const item = (inside: Piece, action?: Data, cls = ''): Markup =>
  action
    ? html`<button type="button" class="item ${cls}"${data(action)}>${inside}</button>`
    : html`<div class="item ${cls}">${inside}</div>`;

/** A card that is one button, such as an article to open. */
export const cardBtn = (inside: Piece, action: Data): Markup =>
  html`<button type="button" class="panel"${data(action)}><div class="panel-body stack">${inside}</div></button>`;

/** Names and values under each other. */
export const facts = (pairs: readonly (readonly [name: Piece, value: Piece])[]): Markup =>
  html`<dl class="facts">${pairs.map(([name, value]) => html`<dt>${name}</dt><dd>${value}</dd>`)}</dl>`;

/** Figures side by side, each below its name and in its tone. Larger ones with a change are `kpi`s. */
export const stats = (figures: readonly (readonly [name: Piece, value: Piece, tone?: Tone])[]): Markup =>
  html`<dl class="stats">${figures.map(
    ([name, value, tone]) => html`<div><dt>${name}</dt><dd class="${tone && `toned ${tone}`}">${value}</dd></div>`,
  )}</dl>`;

/** What stands where there is nothing to show, and how to begin. */
export const empty = (icon: string, title: string, text?: Piece, action?: Piece): Markup =>
  html`<div class="empty">${ic(icon, 28)}<b>${title}</b>${text && html`<p>${text}</p>`}${action}</div>`;

/** A remark beside what it is about, and a button for what can be done about it. */
export const note = (icon: string, text: Piece, tone: Tone = 'mute', act?: Piece): Markup =>
  html`<div class="note ${tone}">${ic(icon)}<div>${act ? html`<div class="row"><div class="grow">${text}</div>${act}</div>` : text}</div></div>`;

/** What the colours of a chart mean; with `line`, for one drawn in lines. */
export const legend = (items: readonly { n: string; c?: string }[], line = false): Markup =>
  html`<div class="legend ${line && 'line'}">${items.map(
    ({ n, c }, i) => html`<span><i style="background:${c ?? seriesColor(i)}"></i>${n}</span>`,
  )}</div>`;
