import { $, A, html, type Markup, type Piece, sum, tabsHTML } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { xMeta } from '../engine/meta.ts';
import { seesNotes } from '../engine/rights.ts';
import { xdActivity } from './activity/activity.ts';
import { xdFiles } from './files/files.ts';
import { xdOverview } from './overview.ts';
import { relatedTo, xdRelated } from './related.ts';
import { type Shown, shown } from './shown.ts';

export interface PanelTab {
  id: string;
  l: string;
  /** How many things it holds. */
  n?: number;
  pane(): Piece;
}

/** The tabs of a record: what it is, what its type adds, and what every record has. */
export function tabsOf(now: Shown, r: Row): PanelTab[] {
  const { t: type, id } = now;
  const d = ENT[type]!;
  const { c, f } = xMeta(type, id);
  const related = relatedTo(type, r);
  const tabs: PanelTab[] = [
    { id: 'ov', l: 'Обзор', pane: () => xdOverview(type, r) },
    ...(d.dtabs ?? []).map((tab) => ({ ...tab, n: tab.n?.(r), pane: () => tab.r(r) })),
  ];
  if (seesNotes(type))
    tabs.push(
      { id: 'act', l: 'Активность', n: c.length, pane: () => xdActivity(type, r, now.af) },
      { id: 'files', l: 'Файлы', n: f.length, pane: () => xdFiles(type, r) },
    );
  if (related.length)
    tabs.push({
      id: 'rel',
      l: 'Связи',
      n: sum(related.map(({ rows }) => rows.length)),
      pane: () => xdRelated(related),
    });
  return tabs;
}

/** The tabs in a line, which ends with the record's place in its list. */
export function tabStrip(tabs: readonly PanelTab[], current: string, place?: string): Markup {
  const strip = tabsHTML(
    tabs.map(({ id, l, n }) => [id, l, n || null]),
    current,
    { a: 'xdTab' },
    'record-pane',
  );
  return html`<div class="record-tabs">${strip}${place && html`<span class="muted num">${place}</span>`}</div>`;
}

A.xdTab = ({ dataset: { t = 'ov' } }, event) => {
  const now = shown()!;
  now.tab = t;
  now.draw();
  // Arrows that pass by press it, too, and go on from there.
  if (t === 'act' && event?.isTrusted) $('.composer textarea', now.drawer)?.focus();
};
