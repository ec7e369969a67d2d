import { count, html, type Markup } from '#kit';
import type { Ent } from '../descriptor/descriptor.ts';
import type { AnyField, FormState, Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { asksMore, beginsAt, leadsTo } from '../engine/process.ts';
import { can } from '../engine/rights.ts';
import { xFld } from '../fields/control.ts';
import { defaultOf, emptyOf } from '../fields/empty.ts';
import { fixedMsg, isFixed } from '../fields/fixed.ts';
import { xOpts } from '../fields/options.ts';

type Mode = FormState['mode'];

/** The fields that a person fills in when a record is created or edited. */
export const formFields = (d: Ent, mode: Mode): AnyField[] =>
  d.fields.filter((f) => !f.calc && f.form !== false && !(mode === 'create' ? f.editOnly || f.ro : f.createOnly));

/** Whether the form offers the record that status, since it can be reached from here without another question. */
export const offersStatus = (d: Ent, mode: Mode, r: Row, to: string): boolean =>
  !asksMore(d.type, to, formFields(d, mode)) && (mode === 'create' ? beginsAt : leadsTo)(d.type, r, to);

/** The fields as the form shows them. */
export function shownFields(d: Ent, mode: Mode, r: Row): AnyField[] {
  const isOffered = (to: string, now: string) => to === now || offersStatus(d, mode, r, to);
  return formFields(d, mode).map((f) => ({
    ...f,
    ro: f.ro || (mode === 'edit' && isFixed(f, r)),
    hint: (mode === 'edit' && !f.ro && fixedMsg(f, r)) || f.hint,
    ...(f.k === d.status?.k && { opts: xOpts(f, r).filter(([to]) => isOffered(String(to), String(r[f.k]))) }),
  }));
}

/** Whether the user may create records of the type by hand. */
export const canCreate = (type: string): boolean => can(type, 'create') && !ENT[type]?.noCreate;

/** Whether the user may change something of that record in its form. */
export const canChange = (type: string, r: Row): boolean =>
  can(type, 'edit', r) && shownFields(ENT[type]!, 'edit', r).some(({ ro }) => !ro);

/** What a new record starts with: the given values, and the defaults of all other fields. */
export function xDefaults(d: Ent, preset?: Row): Row {
  const values: Row = structuredClone({ ...d.blank, ...preset });
  for (const f of d.fields) if (f.def !== undefined) values[f.k] ??= defaultOf(f, values);
  for (const f of formFields(d, 'create')) values[f.k] ??= emptyOf(f);
  return values;
}

interface Section {
  title?: string;
  fields: AnyField[];
}

/** A section begins with the field that names it and goes on until the next one. */
export function sectionsOf(fields: readonly AnyField[]): Section[] {
  const sections: Section[] = [{ fields: [] }];
  for (const f of fields) {
    if (f.sect && f.sect !== sections.at(-1)!.title) sections.push({ title: f.sect, fields: [] });
    sections.at(-1)!.fields.push(f);
  }
  return sections.filter((section) => section.fields.length);
}

/** The fields of a form, in their sections; those that are seldom needed stand folded at the end. */
export function xFormBody(fields: readonly AnyField[], values: Row, fid: string): Markup {
  const more = fields.filter((f) => f.adv);
  const grid = (some: AnyField[]) =>
    html`<div class="fields">${some.map((f) => xFld(f, values[f.k], values, fid))}</div>`;
  return html`<div class="note" role="alert" hidden></div>
    ${sectionsOf(fields.filter((f) => !f.adv)).map(
      (section) => html`<section>${section.title && html`<h3>${section.title}</h3>`}${grid(section.fields)}</section>`,
    )}
    ${
      more.length > 0 &&
      html`<details><summary>Дополнительно <span class="muted">${count(more.length, 'поле', 'поля', 'полей')}</span></summary>${grid(more)}</details>`
    }`;
}
