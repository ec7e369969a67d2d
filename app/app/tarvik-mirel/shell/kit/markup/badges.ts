import { inStatus } from '../basics/lists.ts';
import { slot } from '../basics/open.ts';
import { hashStr } from '../basics/random.ts';
import { AVC, initials } from '../format/names.ts';
import { fmx, pct } from '../format/numbers.ts';
import { html, type Markup, type Piece } from './html.ts';
import { ic } from './icons.ts';
import type { Status, Tone } from './tones.ts';

/** A status in a word. The class `nd` leaves out the dot, `live` lets it blink. */
export const pill = (text: Piece, tone: Tone = 'mute', cls = ''): Markup =>
  html`<span class="pill ${tone} ${cls}">${text}</span>`;

/** Says of what stands below that it shows what happens now. */
export const onAir = pill('В эфире', 'ok', 'live');

/** What the table of statuses calls one of them. */
export const labelOf = (statuses: readonly Status[], id: string): string =>
  statuses.find(([status]) => status === id)?.[1] ?? id;

/** The pill of one of the statuses in a table. */
export function pillOf(statuses: readonly Status[], id: string): Markup {
  const [, label = id, tone] = statuses.find(([status]) => status === id) ?? [];
  return pill(label, tone);
}

/** A count beside the name of what is counted, in a tone where it is new or urgent. */
export const counter = (n: number | string, tone?: Tone): Markup =>
  html`<span class="cnt ${tone}">${typeof n === 'number' ? fmx(n) : n}</span>`;

/** How many of the rows have each status of a table, each number in the pill of its status. */
export const tally = <Id extends string>(statuses: readonly Status<Id>[], rows: readonly { st: Id }[]): Markup =>
  html`<div class="row">${statuses.map(([id, label, tone]) =>
    pill(html`${label} <b class="num">${fmx(inStatus(rows, id))}</b>`, tone),
  )}</div>`;

export const tag = (text: Piece): Markup => html`<span class="tag">${text}</span>`;

/** The states of whatever runs: servers, links, services. */
export const ST_PILL: Record<string, Status> = {
  ok: ['ok', 'В норме', 'ok'],
  warn: ['warn', 'Внимание', 'warn'],
  err: ['err', 'Сбой', 'err'],
  mute: ['mute', 'Выключен', 'mute'],
};

/** The pill of a running system's state. */
export function stp(state: string): Markup {
  const [, label, tone] = ST_PILL[state] ?? ST_PILL.mute;
  return pill(label, tone);
}

/** The colour that a person or company keeps everywhere. */
const colorOf = (name: string): string => AVC[hashStr(name) % AVC.length];

/** The photo of a person as a CSS background, where there is one. */
export const photoOf = slot<(name: string) => string | undefined>();

function face(name: string, size: number, heard: Markup): Markup {
  const photo = photoOf.now?.(name);
  return html`<span class="av" ${heard} title="${name}" style="--size:${size}px;font-size:${Math.round(size * 0.38)}px;background:${photo ?? colorOf(name)}">${!photo && initials(name)}</span>`;
}

/** A person's monogram in a colour of their own. It stands beside the name; without one, use `avs`. */
export const av = (name: string, size = 28): Markup => face(name, size, html`aria-hidden="true"`);

/** One or more people by their monograms alone, which are read out as their names. */
export const avs = (names: readonly string[], size = 24): Markup =>
  html`<span class="avs">${names.map((name) => face(name, size, html`role="img" aria-label="${name}"`))}</span>`;

/** A square with a monogram or an icon on a colour. It stands beside the name, which says it all. */
export const monoTile = (text: Piece, color: string, size = 36, radius = 10, font = 13): Markup =>
  html`<span class="mono" aria-hidden="true" style="--size:${size}px;background:${color};border-radius:${radius}px;font-size:${font}px">${text}</span>`;

/** An icon on a soft square in its tone. */
export const tile = (icon: string, tone: Tone = 'acc', size = 32): Markup =>
  html`<span class="tile ${tone}" style="--size:${size}px">${ic(icon, Math.round(size * 0.48))}</span>`;

export const bizTileOf = (biz: { short: string; color: string }, size = 28): Markup =>
  monoTile(biz.short, biz.color, size, Math.round(size * 0.28), Math.round(size * 0.4));

/** A company's monogram on a square in a colour of its own. */
export const coTile = (name: string, size = 28): Markup =>
  monoTile(initials(name), colorOf(name), size, Math.round(size * 0.28), Math.round(size * 0.36));

/** A name over a quieter line. */
export const nameHTML = (name: Piece, sub?: Piece): Markup =>
  html`<span class="name"><b>${name}</b>${sub && html`<small>${sub}</small>`}</span>`;

/** A tile or avatar with the name beside it. */
export const named = (lead: Markup, name: Piece, sub?: Piece): Markup =>
  html`<div class="named">${lead}${nameHTML(name, sub)}</div>`;

/** An amount in the colour of a gain or a loss. It is shown as a percentage unless a text is given. */
export const signed = (value: number, text: Piece = pct(value)): Markup =>
  html`<span class="num toned ${value < 0 ? 'err' : 'ok'}">${text}</span>`;

/**
 * A change, in the colour of good news when it goes the wanted way: up, or down with `good` false.
 * It is in percent unless another unit is given.
 */
export function delta(value: number, good = true, unit?: string): Markup {
  const rising = value >= 0;
  const change = unit ? `${value > 0 ? '+' : ''}${fmx(value)} ${unit}` : pct(value);
  return html`<span class="delta ${rising === good ? 'ok' : 'err'}">${ic(rising ? 'arrowur' : 'arrowdr', 13)}<b>${change}</b></span>`;
}
