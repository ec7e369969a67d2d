/*
 * Draws a record's fields as rows that show the value and, as the case may be, a copy button, a
 * pen or a lock. Callers either name the fields they want or take all sections of the form; both
 * ways end in the same row builder. The wrapper around the rows carries the record's type and id,
 * while each row carries only its field's key.
 */
import { count, data, html, ibtn, ic, type Markup } from '#kit';
import {
  type AnyField,
  can,
  ENT,
  fixedMsg,
  idOf,
  isCopied,
  isFixed,
  isOpenField,
  isSeen,
  type Row,
  sectionsOf,
  xFmt,
} from '#records';
import { mSec } from '../../shell/parts.ts';
import './edit-field.ts';
import { stateInHead } from './head.ts';
import { foldBtn, isUnfolded } from './unfolded.ts';

function row(type: string, r: Row, f: AnyField): Markup {
  const value = r[f.k];
  // Open and locked are worked out apart, so a row can be neither: a plain field shows no pen and
  // no lock to somebody who may not edit the record.
  const isOpen = can(type, 'edit', r) && isOpenField(f, r);
  const isLocked = f.ro || f.calc || isFixed(f, r);
  return html`<div class="item"${data({ id: f.k })}${isOpen && html` tabindex="-1"${data({ a: 'mxField', k: f.k })}`}>
    <div><small>${f.l}</small>${xFmt(f, value, r, { t: type, id: idOf(type, r) })}${isLocked && html`<small>${fixedMsg(f, r)}</small>`}</div>
    ${isCopied(f, value) && ibtn('copy', 'copy', 'Скопировать', { data: { copy: String(value) }, about: f.l })}
    ${isOpen ? ibtn('pen', 'mxField', `Изменить: ${f.l}`, { s: 16, data: { k: f.k } }) : isLocked && html`<span class="muted">${ic('lock')}</span>`}
  </div>`;
}

const rowsOf = (type: string, r: Row, fields: readonly AnyField[]): Markup =>
  html`<div class="m-fields"${data({ t: type, id: idOf(type, r) })}>${fields.map((f) => row(type, r, f))}</div>`;

/** Some fields of a record as rows of an `mSec`. Each opens its editor for those who may change it. */
export const mxFieldRows = (type: string, r: Row, keys: readonly string[]): Markup =>
  rowsOf(
    type,
    r,
    keys.flatMap((k) => ENT[type]!.F[k] ?? []),
  );

/** All fields of a record but for those that have a place of their own on its card, in the sections of its form. */
export function fieldSections(type: string, r: Row): Markup {
  const { fields, tk } = ENT[type]!;
  const state = stateInHead(type);
  // Without a state in the head, `state?.k` is undefined and rules out no field.
  const own = (f: AnyField) => f.k === tk || f.k === state?.k || f.items || f.t === 'check' || f.t === 'secret';
  const isListed = (f: AnyField) => isSeen(f, r) && !own(f);
  const id = idOf(type, r);
  // Advanced fields are left out of the sections below and gathered behind one button, whose count
  // covers only those that are listed.
  const more = fields.filter((f) => f.adv && isListed(f));
  return html`${sectionsOf(fields.filter((f) => !f.adv)).map(({ title = 'Сведения', fields: all }) => {
    const listed = all.filter(isListed);
    return listed.length > 0 && mSec(title, rowsOf(type, r, listed));
  })}${
    more.length > 0 &&
    mSec(
      null,
      html`${isUnfolded(type, id, 'adv') && rowsOf(type, r, more)}${foldBtn(type, id, 'adv', `Ещё ${count(more.length, 'поле', 'поля', 'полей')}`, 'Скрыть дополнительные поля')}`,
    )
  }`;
}
