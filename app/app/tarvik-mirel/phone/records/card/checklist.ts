/*
 * Draws a checklist field of a record and takes new items for it. The boxes and the add button
 * carry the type, id and key in their data, which mxCkAdd reads back to tell addItem where the
 * text belongs. A field with a format of its own is drawn by that instead.
 */
import type { CheckItem } from '#data';
import { $, A, aboutItem, btn, data, html, inp, type Markup, prog, userId } from '#kit';
import { addItem, can, ENT, idOf, isFixed, mkey, type Row, xFmt } from '#records';
import { writeOn } from '../../shell/keyboard.ts';
import { mCard, mSec } from '../../shell/parts.ts';

/** A checklist of a record: ticked here, and added to. */
export function mxChecks(type: string, r: Row, key: string): Markup {
  const f = ENT[type]!.F[key]!;
  const id = idOf(type, r);
  // Some have more to say than what is done.
  if (f.fmt) return mCard(f.l, xFmt(f, r[key], r, { t: type, id }));
  const items = (r[key] ?? []) as CheckItem[];
  // With 3 of 4 done the bar gets 75. An empty list has neither bar nor count, so 0 is never
  // divided by 0.
  const done = items.filter(({ d }) => d).length;
  const isOpen = can(type, 'edit', r) && !f.ro && !isFixed(f, r);
  const at = data({ t: type, id, k: key });
  return mSec(
    f.l,
    html`<div class="m-todo">${items.length > 0 && prog((done / items.length) * 100, done === items.length ? 'ok' : 'acc', true)}
      ${items.map(
        ({ t, d }, i) =>
          html`<label class="item"><input type="checkbox" data-ch="xCkTog" data-i="${i}"${at}${d && html` checked`}${!isOpen && html` disabled`}><span>${t}</span></label>`,
      )}
      ${
        isOpen &&
        aboutItem(
          `${userId}${mkey(type, id)}:${key}`,
          html`<form class="item">
            ${inp(`mxNew-${key}`, 'Добавить пункт', '', 'text', html`aria-label="Новый пункт" autocomplete="off" enterkeyhint="done"`)}
            ${btn('', { cls: 'icon ghost', icon: 'plus', is: 20, a: 'mxCkAdd', submit: true, title: 'Добавить', attrs: html`aria-label="Добавить пункт"${at}` })}
          </form>`,
        )
      }</div>`,
    items.length > 0 && html`<span class="muted num">${done} из ${items.length}</span>`,
  );
}

A.mxCkAdd = (button) => {
  const input = $<HTMLInputElement>('input', button.closest('form')!)!;
  const { t = '', id, k = '' } = button.dataset;
  // The field is cleared only if addItem took the text, so a refused one can be corrected. The
  // focus returns either way, for the next item.
  if (addItem(t, id, k, input.value.trim())) input.value = '';
  input.focus();
  writeOn(input);
};
