import { type Data, data, html, type Markup, type Piece, type Span, spanHTML } from '#kit';
import { tmStr } from '#records';

/** The hours that the grid shows, and how far apart its times are, in minutes. */
const [FIRST, LAST, STEP] = [8 * 60, 21 * 60, 30];

/** What is free is offered for an hour. */
export const STAY = 60;

/** A time that is taken, in minutes since midnight. */
export interface Taken extends Omit<Span, 'from' | 'long'> {
  from: number;
  to: number;
}

/** One line of the grid: a room, a table or a person. */
export interface Track {
  name: Piece;
  spans: readonly Taken[];
  /** What a click on a free time does, with the time in `data-at`, and what that is called. */
  free?: { label: string; use: Data };
}

const times = Array.from({ length: (LAST - FIRST) / STEP }, (_, i) => FIRST + i * STEP);
const hours = times.filter((at) => at % 60 === 0);

/** The time under the pointer is the nearest one, so each reaches a quarter of an hour to both sides. */
function freeTime(at: number, { spans, free }: Track): Markup | false {
  const isCovered = spans.some(({ from, to }) => from <= at - STEP / 2 && to >= at + STEP / 2);
  if (!free || isCovered) return false;
  return html`<button type="button" class="free" aria-label="${free.label}, ${tmStr(at)}"${data({ ...free.use, at, time: `${tmStr(at)}–${tmStr(at + STAY)}` })}></button>`;
}

/** A day by the hour, each thing on a line of its own. The arrows walk through its times. */
export function dayGrid(what: string, tracks: readonly Track[], now?: number): Markup {
  const isNow = (at: number, length: number) => now !== undefined && now >= at && now < at + length;
  const head = (at: number) => html`<th colspan="2"${isNow(at, 60) && html` aria-current="time"`}>${at / 60}:00</th>`;
  const row = (track: Track) => {
    // What reaches beyond the hours shown ends at the edge.
    const spans = track.spans
      .map((span) => ({ ...span, from: Math.max(span.from, FIRST), to: Math.min(span.to, LAST) }))
      .filter(({ from, to }) => from < to);
    const taken = (at: number) =>
      spans
        .filter(({ from }) => from >= at && from < at + STEP)
        .map(({ from, to, ...span }) => spanHTML({ ...span, from: (from - at) / STEP, long: (to - from) / STEP }));
    const cell = (at: number) => html`<td>
      ${freeTime(at, track)}${taken(at)}
      ${at + STEP === LAST && freeTime(LAST, track)}
      ${isNow(at, STEP) && html`<i class="now" style="--from:${(now! - at) / STEP}"></i>`}
    </td>`;
    return html`<tr focusgroup="toolbar inline"><td>${track.name}</td>${times.map(cell)}</tr>`;
  };
  return html`<div class="tw"><table class="tbl pinned sheet spans day-grid">
    <thead><tr><th>${what}</th>${hours.map(head)}</tr></thead>
    <tbody>${tracks.map(row)}</tbody>
  </table></div>`;
}
