import { A, btn, counter, html, type Markup } from '#kit';
import { commentBox, commentHTML, idOf, onRecord, type Row, xMeta } from '#records';
import { writeOn } from '../../shell/keyboard.ts';
import { mCard } from '../../shell/parts.ts';
import { isUnfolded, unfold } from './unfolded.ts';

/** So many comments show at first. */
const LATEST = 3;

const mention = btn('@', {
  cls: 'icon ghost',
  a: 'xdAt',
  attrs: html`title="Упомянуть коллегу" aria-label="Упомянуть коллегу"`,
});

/** What colleagues say about a record, the last words at the end, above the field for the next ones. */
export function comments(type: string, r: Row): Markup {
  const id = idOf(type, r);
  const all = xMeta(type, id).c.toSorted((a, b) => a.at - b.at);
  const shown = isUnfolded(type, id, 'c') ? all : all.slice(-LATEST);
  const hidden = all.length - shown.length;
  return html`<div data-tab="act">${mCard(
    html`Комментарии ${counter(all.length)}`,
    html`<div class="timeline">
      ${hidden > 0 && btn(`Показать ещё ${hidden}`, { cls: 'ghost wide', a: 'mxOpenSec', data: { s: 'c' } })}
      ${shown.map((comment) => commentHTML(type, id, comment))}
      ${!all.length && html`<p class="muted">Комментариев пока нет. Напишите первым — упомяните коллегу через @</p>`}
      ${commentBox(type, id, { send: 'mxSend', placeholder: 'Комментарий', long: false, tools: mention })}
    </div>`,
  )}</div>`;
}

/** Whoever says something sees the whole conversation from then on, and still where to write. */
onRecord('mxSend', (type, id, button) => {
  const { c } = xMeta(type, id);
  const before = c.length;
  A.xdSend!(button);
  if (c.length === before) return;
  unfold(type, id, 'c');
  writeOn(button.closest('.composer'));
});
