import { $, A, closePop, html, ibtn, POP, place } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { xSetField } from '../../editing/set-field.ts';
import { startForm, xReadOne } from '../../editing/state.ts';
import { xGet } from '../../engine/lookup.ts';
import { xEq } from '../../engine/plain.ts';
import { guard } from '../../engine/rights.ts';
import { formId, xCtl } from '../../fields/control.ts';
import { recordOf } from './record-of.ts';

/** The field that is being edited where it stands; there is never more than one. */
let editor: { save(): void; close(): void } | undefined;

/**
 * Turns an element that shows a field into an editor of it. What was entered is saved when a choice is made,
 * by Enter and when the focus leaves, whatever was clicked; Escape drops it.
 */
export function xInline(host: HTMLElement, type: string, id: string, k: string): void {
  const f = ENT[type]?.F[k];
  const r = xGet(type, id);
  if (!f || !r || 'busy' in host.dataset || !guard(type, 'edit', r)) return;
  const before = [...host.childNodes];
  const fid = formId();
  const button = (icon: string, action: string, title: string) => ibtn(icon, action, title, { cls: 'ghost sm', s: 16 });
  place(
    host,
    html`<div class="inline">
      ${xCtl({ ph: f.l, ...f }, r[k], r, fid)}${button('check', 'xIeSave', 'Сохранить')}${button('x', 'xIeClose', 'Отмена')}
      <p role="alert"></p>
    </div>`,
  );
  // Redraws leave the element alone meanwhile.
  host.dataset.busy = '';
  const root = $('.inline', host)!;
  const control = $('.ctl', root)!;
  const first = $('input, select, textarea, button', control)!;

  const close = () => {
    editor = undefined;
    if (POP && root.contains(POP.anchor)) closePop();
    const focused = root.contains(document.activeElement);
    delete host.dataset.busy;
    host.replaceChildren(...before);
    if (focused) host.closest<HTMLElement>('[tabindex]')?.focus({ preventScroll: true });
  };
  const save = () => {
    if (!editor) return;
    const value = xReadOne(control);
    const wrong = xEq(value, r[k]) ? '' : xSetField(type, id, k, value);
    if (wrong) {
      $('[role=alert]', root)!.textContent = wrong;
      if (!$('.modal')) first.focus();
      return;
    }
    close();
  };
  editor = { save, close };

  startForm({
    root,
    fid,
    t: type,
    id,
    mode: 'edit',
    fields: { [k]: f },
    first: r,
    submit: save,
    byEnter: true,
    // Lists are complete only when the person says so.
    changed: (_, done) => done && !Array.isArray(r[k]) && save(),
  });
  root.addEventListener('focusout', ({ relatedTarget }) => {
    const inside = root.contains(relatedTarget as Node) || POP?.el.contains(relatedTarget as Node);
    if (!inside && document.hasFocus()) save();
  });
  root.addEventListener('keydown', (event) => {
    if (event.key !== 'Escape') return;
    event.stopPropagation();
    close();
  });
  first.focus();
  if (first instanceof HTMLInputElement) first.select();
  $('[data-a=xpOpen], [data-a=xDateOpen]', control)?.click();
}

A.xIeSave = () => editor?.save();
A.xIeClose = () => editor?.close();

A.xlIE = (pen) => {
  const { type, id } = recordOf(pen);
  const cell = pen.closest('td')!;
  xInline(cell, type, id, cell.dataset.k!);
};
