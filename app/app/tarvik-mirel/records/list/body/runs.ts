import { $, $$, EMPTY, html, isAmongMarked, type Markup, patchItems, place, raw } from '#kit';
import { xGet } from '../../engine/lookup.ts';
import type { Body } from './body.ts';

// A list may hold thousands of items. They stand in runs, and only the runs in sight are drawn.

/** The places of the items `from` to `to` of a body, as so many runs of `size`. */
export const runs = (from: number, to: number, size: number, tag: 'div' | 'tbody' = 'div'): Markup[] =>
  Array.from({ length: Math.ceil((to - from) / size) }, (_, i) => {
    const start = from + i * size;
    const end = Math.min(start + size, to);
    const place = html`class="run" data-own="run" data-from="${start}" data-to="${end}" style="--n:${end - start}"`;
    return html`<${raw(tag)} ${place}></${raw(tag)}>`;
  });

export interface Run extends HTMLElement {
  body?: Body;
  inSight?: boolean;
}

/** Draws the items of a run, or only one of them. */
export function draw(run: Run, only?: Element): void {
  const { body, dataset } = run;
  if (!body) return;
  const from = Number(dataset.from);
  const items = body.items.slice(from, Number(dataset.to));
  patchItems(
    run,
    items.map((item, i) => (only && run.children[i] !== only ? undefined : body.item(item, from + i))),
  );
}

const sight = new IntersectionObserver(
  (entries) => {
    for (const { target, isIntersecting } of entries) {
      const run = target as Run;
      run.inSight = isIntersecting;
      if (isIntersecting) draw(run);
    }
  },
  { rootMargin: '300px', scrollMargin: '300px' },
);

/** Where people begin to read: at the top of a list, and at the end of a conversation. Its ends are always there. */
const BEGINNING = ':not(.chat) > :nth-child(1 of .run)';
const ENDS = '.chat > :is(:nth-child(1 of .run), :nth-last-child(-n + 2 of .run))';

/** Brings the runs inside `root` up to date: those in sight now, the others when they come into sight. */
export function drawRuns<R>(root: Element, body: Body<R>): void {
  for (const run of $$<Run>('.run', root)) {
    if (!run.body) sight.observe(run);
    run.body = body as Body;
    // Most of a long list has never been looked at.
    if (run.inSight === false && !run.firstChild) continue;
    const seen = (run.inSight ?? run.matches(BEGINNING)) || run.matches(ENDS);
    // What has the focus or is marked stays, also when it is scrolled away.
    if (seen || run.contains(document.activeElement) || isAmongMarked(run)) draw(run);
    else place(run, EMPTY);
  }
}

/** Draws the run in which an item stands, so that it can be brought into sight from anywhere. */
export function drawItem<R>(root: Element, { items }: Body<R>, item: R): void {
  const at = items.indexOf(item);
  const run = $$<Run>('.run', root).find(({ dataset: { from, to } }) => Number(from) <= at && at < Number(to));
  if (!run) return;
  // It soon will be, also when the page is redrawn before the browser has seen that.
  run.inSight = true;
  draw(run);
}

/** Draws records anew that have changed, as long as all of them stand as rows of a table. Returns whether that is so. */
export function redrawRows(type: string, ids: Iterable<string>): boolean {
  const rows: Element[] = [];
  for (const id of ids) {
    const row = $(`.run > tr[data-x="${type}"][data-id="${CSS.escape(id)}"]`);
    if (!row || !xGet(type, id)) return false;
    rows.push(row);
  }
  for (const row of rows) draw(row.parentElement as Run, row);
  return true;
}
