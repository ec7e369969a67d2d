import { ago, data, html, ibtn, ic, type Markup, note } from '#kit';
import type { AnyField, Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf } from '../engine/lookup.ts';
import { type HistoryEntry, xMeta } from '../engine/meta.ts';
import { xPlain } from '../engine/plain.ts';
import { can, seesNotes } from '../engine/rights.ts';
import { xFmt } from '../fields/display.ts';
import { isEmpty } from '../fields/empty.ts';
import { isOpenField } from '../fields/fixed.ts';
import { KIND } from '../fields/kinds.ts';
import { isSensitive } from '../fields/sensitive.ts';
import { canChange } from '../form/body.ts';
import { xInline } from '../list/row/inline-edit.ts';
import { onRecord } from '../list/row/record-of.ts';

/** Whether people see the field where the record is shown. */
export const isSeen = (f: AnyField, r: Row): boolean => f.detail !== false && !f.createOnly && (!f.when || f.when(r));

/** Whether a value is one that people take along to other programs. */
export const isCopied = ({ t }: AnyField, value: unknown): boolean =>
  ['phone', 'email', 'bin', 'iban', 'url'].includes(t) && !isEmpty(value);

/** The fields that the overview lists; the title and, with `hideField`, the status stand in the panel's head. */
function fieldsOf(type: string, r: Row): AnyField[] {
  const { fields, tk, status } = ENT[type]!;
  const inHead = (f: AnyField) => f.k === tk || (status?.hideField && f.k === status.k);
  return fields.filter((f) => isSeen(f, r) && !inHead(f));
}

/** Opens the editor of a value, as a click on the value itself does, for whoever can't click there. */
const pen = (f: AnyField, value: unknown, r: Row): Markup =>
  html`<button type="button" class="btn icon ghost xs" aria-label="Изменить ${f.l}${!isSensitive(f, r) && `: ${xPlain(f, value, r)}`}">${ic('pen', 14)}</button>`;

function line(type: string, r: Row, f: AnyField): Markup {
  const value = r[f.k];
  const editable = can(type, 'edit', r) && isOpenField(f, r);
  const wide = f.w === 2 || KIND[f.t].wide || f.t === 'tags' || f.t === 'users';
  return html`<div data-id="${f.k}" class="${wide && 'wide'}">
    <dt>${f.l}</dt>
    <dd${editable && html` class="edit" tabindex="-1" data-a="xdEdit" data-k="${f.k}"`}>
      <div>${xFmt(f, value, r, { t: type, id: idOf(type, r) })}</div>
      ${isCopied(f, value) && ibtn('copy', 'copy', 'Скопировать', { cls: 'ghost xs', s: 14, data: { copy: String(value) }, about: f.l })}
      ${editable && pen(f, value, r)}
    </dd>
  </div>`;
}

/** Turns a value, or the title, into its editor; but not when the click has ended a selection of text. */
onRecord('xdEdit', (type, id, el) => getSelection()?.type === 'Range' || xInline(el, type, id, el.dataset.k!));

/** Who made the record and who changed it last. */
function authors(type: string, r: Row): Markup {
  const { h } = xMeta(type, idOf(type, r));
  const tell = (label: string, entry?: HistoryEntry) => entry && `${label} ${ago(entry.at)}, ${entry.who ?? 'Система'}`;
  const created = h.findLast(({ k }) => k === 'create');
  const changed = h.find(({ k }) => k === 'upd');
  return html`<p class="muted">${[tell('Создано', created), tell('Изменено', changed)].filter(Boolean).join(' · ')}</p>`;
}

/** The record at a glance: what its type has to say, then its fields, edited where they stand. */
export function xdOverview(type: string, r: Row): Markup {
  const d = ENT[type]!;
  const isInside = seesNotes(type);
  const hint = isInside && d.mirel?.(r);
  return html`<div class="stack"${data({ t: type, id: idOf(type, r) })}>
    ${d.overview?.(r)}
    ${hint && note('mirel', html`<b>Mirel:</b> ${hint}`, 'acc')}
    <section class="details" data-id="details">
      <header><h3>Сведения</h3>${canChange(type, r) && html`<span class="muted">Нажмите на значение, чтобы изменить</span>`}</header>
      <dl>${fieldsOf(type, r).map((f) => line(type, r, f))}</dl>
    </section>
    ${isInside && authors(type, r)}
  </div>`;
}
