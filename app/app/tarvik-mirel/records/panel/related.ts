/*
 * Gathers the records that belong to a record and lists them, one panel for each group. Types and
 * rows that the user may not view are dropped in relatedTo, before anything is counted, so the
 * counters and the tab's total match what is shown. A group left without rows still gets its
 * panel, with a line that says so.
 */
import { A, btn, counter, html, type Markup, panel } from '#kit';
import type { Related } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { attempt } from '../engine/attempt.ts';
import { can } from '../engine/rights.ts';
import { xLine } from '../fields/record-line.ts';
import { xForm } from '../form/form.ts';

/** The records of other types that belong to a record, as far as the user may see them. */
export const relatedTo = (type: string, r: Row): Related[] =>
  (attempt(() => ENT[type]!.related?.(r)) ?? [])
    .filter(({ t }) => ENT[t] && can(t, 'view'))
    .map((group) => ({ ...group, rows: group.rows.filter((row) => can(group.t, 'view', row)) }));

/** Such records by their types. */
export const xdRelated = (groups: readonly Related[]): Markup =>
  html`<div class="stack">${groups.map(({ t, l = ENT[t]!.many, rows, add }) =>
    panel(
      html`${l} ${counter(rows.length)}`,
      rows.length ? rows.map((r) => xLine(t, r)) : html`<p class="muted">Нет связанных записей</p>`,
      {
        flush: rows.length > 0,
        acts:
          add &&
          can(t, 'create') &&
          btn('Создать', {
            cls: 'sm',
            icon: 'plus',
            a: 'xdRelNew',
            data: { t, p: JSON.stringify(add) },
            about: l,
          }),
      },
    ),
  )}</div>`;

// `p` is the group's `add`, written as JSON into the button and parsed back here to fill in the
// new record's form. Without it, the preset is an empty object.
A.xdRelNew = ({ dataset: { t = '', p = '{}' } }) => xForm(t, undefined, { preset: JSON.parse(p) });
