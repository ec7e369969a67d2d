import { $$, type Data, data, html, type Markup, type Piece, panel, patch, type Tone } from '#kit';
import { minuteNow, tmMin, tmStr } from '#records';
import { LIVE_HOOKS } from '#shell';
import { freeTimes, type Placed, sideBySide } from './side-by-side.ts';
import './time-grid-keys.ts';

/** Who or what is booked: a doctor, a hall, a post. */
interface GridColumn {
  k: string;
  l: string;
  sub?: Piece;
}

/** A booking on the grid. */
export interface GridItem {
  /** The key of its column. */
  col: string;
  /** "09:30" */
  tm: string;
  /** Minutes. */
  dur: number;
  t: string;
  /** More about it, below `t`. */
  s?: string;
  tone?: Tone;
  /** What the tone says, in a word. */
  st?: string;
  /** Nobody comes: its time can be given to others. */
  gone?: boolean;
  /** What a click does. Without it, nothing. */
  use?: Data;
}

export interface TimeGrid {
  cols: readonly GridColumn[];
  /** The hours that show. Bookings outside of them add theirs. */
  from: number;
  to: number;
  /** How far apart its times are, in minutes. */
  step: number;
  /** Whether it is today's. */
  now: boolean;
  /**
   * The action of a click on free time. It finds the column in `data-col` and the time in `data-tm`.
   * Without it, as for people who may not book, no free time is offered.
   */
  empty?: string | false;
  items: readonly GridItem[];
}

/** The height of a step in pixels, as in time-grid.css. */
const STEP = 40;

/** The line of the present time, while that is among the hours shown. */
function nowLine(from: number, to: number): Markup {
  const at = minuteNow();
  return html`${at >= from && at < to && html`<i class="now" style="--at:${at}"></i>`}`;
}

LIVE_HOOKS.push(() => {
  for (const clock of $$('.time-grid > .clock')) {
    const { from, to } = clock.dataset;
    patch(clock, nowLine(Number(from), Number(to)));
  }
});

/** Where the keys come to a column first. */
const START = html` focusgroupstart`;

/** Its place on the grid, as time-grid.css reads it. */
const where = ({ from, to, lane, lanes }: Placed<unknown>): string =>
  `--at:${from};--long:${to - from};--lane:${lane};--lanes:${lanes.length}`;

function slotHTML(item: GridItem, place: Placed<unknown>, step: number, isFirst: boolean): Markup {
  const { from, to } = place;
  const { t, s, tone, st, use } = item;
  const tm = tmStr(from);
  // As many lines of text as it has room for.
  const lines = Math.max(1, Math.floor((((to - from) / step) * STEP - 4) / 16));
  const size = lines === 1 ? 'low' : lines > 6 && 'high';
  const tt = [`${tm} ${t}`, s, st].filter(Boolean).join(' · ');
  const about = html`class="slot ${tone} ${size}" style="${where(place)};--lines:${lines}"${data({ ...use, tt })}${isFirst && START}`;
  const inside = html`<span><b>${tm} · ${t}</b>${s && html` <small>${s}</small>`}</span>${st && html`<i class="heard">, ${st}</i>`}`;
  return use ? html`<button type="button" ${about}>${inside}</button>` : html`<div ${about}>${inside}</div>`;
}

/** A day by the hour, with a column for each person or place. The arrows walk through free times and bookings. */
export function vxGrid({ cols, step, now, empty, items, ...hours }: TimeGrid): Markup {
  const spans = items
    .map((item) => {
      const from = tmMin(item.tm) ?? 0;
      // Half a step has room for a line of text. Nothing is drawn shorter than that.
      return { from, to: Math.max(from + step / 2, Math.min(from + item.dur, 24 * 60)), item };
    })
    .sort((a, b) => a.from - b.from);
  const from = Math.min(hours.from, ...spans.map((span) => Math.floor(span.from / 60))) * 60;
  const to = Math.max(hours.to, ...spans.map((span) => Math.min(24, Math.ceil(span.to / 60)))) * 60;
  const present = now ? minuteNow() : from;

  const freeHTML = (place: Placed<unknown>, { k, l }: GridColumn, isFirst: boolean) => {
    const at = place.from;
    const line = at % 60 === 0 ? 'hour' : at % step === 0 && 'dash';
    return html`<button type="button" class="free ${line}" style="${where(place)}" aria-label="Свободно: ${l}, ${tmStr(at)}"${data({ a: String(empty), col: k, tm: tmStr(at) })}${isFirst && START}></button>`;
  };

  const column = (col: GridColumn) => {
    const own = spans.filter(({ item }) => item.col === col.k);
    const taken = own.filter(({ item }) => !item.gone);
    const freed = own.filter(({ item }) => item.gone);
    const free = empty ? freeTimes(taken, freed, from, to, step) : [];
    const all = sideBySide<GridItem | undefined>([...freed, ...taken, ...free]);
    const first = all.find((one) => one.to > present);
    const most = Math.max(1, ...all.map(({ item, lane }) => (item ? lane + 1 : 1)));
    return html`<div role="group" aria-label="${col.l}" focusgroup="toolbar block" class="col" style="--most:${most}">
      <header><b>${col.l}</b>${col.sub && html`<small>${col.sub}</small>`}</header>
      ${all.map((one) => (one.item ? slotHTML(one.item, one, step, one === first) : freeHTML(one, col, one === first)))}
    </div>`;
  };

  const marks = Array.from({ length: (to - from) / 60 }, (_, i) => from + i * 60);
  // Today's is an element of its own, so that it opens at the present time whatever day was there before.
  return panel(
    null,
    html`<div class="tw" data-id="${now ? 'now' : 'day'}"><div class="pinned time-grid" style="--from:${from};--to:${to};--step:${step}">
      <div class="hours" aria-hidden="true">${marks.map((at) => html`<time style="--at:${at}">${tmStr(at)}</time>`)}</div>
      ${cols.map(column)}
      ${now && html`<div class="clock"${data({ from, to })}>${nowLine(from, to)}</div>`}
    </div></div>`,
    { flush: true, cls: 'fill day' },
  );
}
