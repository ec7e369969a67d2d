import { A, btn, counter, data, html, type Markup, panel } from '#kit';
import type { Related } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf, xTitle } from '../engine/lookup.ts';
import { xOpen } from '../engine/open-record.ts';
import { can } from '../engine/rights.ts';
import { xFmt } from '../fields/display.ts';
import { xLead } from '../fields/lead.ts';
import { xForm } from '../form/form.ts';

/** A record as a line that opens it. */
function line(type: string, r: Row): Markup {
  const { sub, status, F } = ENT[type]!;
  const id = idOf(type, r);
  return html`<button type="button" class="item"${data({ a: 'xOpenRef', t: type, id })}>
    ${xLead(type, r, 30)}
    <div><b>${xTitle(type, r)}</b><small>${sub?.(r) ?? id}</small></div>
    ${status && xFmt(F[status.k]!, r[status.k], r)}
  </button>`;
}

/** The records of other types that belong to a record. */
export const xdRelated = (groups: readonly Related[]): Markup =>
  html`<div class="stack">${groups.map(({ t, l = ENT[t]!.many, rows, add }) =>
    panel(
      html`${l} ${counter(rows.length)}`,
      rows.length ? rows.map((r) => line(t, r as Row)) : html`<p class="muted">Нет связанных записей</p>`,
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

A.xdRelNew = ({ dataset: { t = '', p = '{}' } }) => xForm(t, undefined, { preset: JSON.parse(p) });

A.xOpenRef = ({ dataset: { t = '', id } }) => xOpen(t, id);
