import { $, A, closePop, closeToast, dropSecondClick, html, ibtn, noteId, POP, place, toast } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { sayBelow } from '../../editing/message.ts';
import { xSetField } from '../../editing/set-field.ts';
import { startForm, xReadOne, xSet } from '../../editing/state.ts';
import { guard } from '../../engine/allow.ts';
import { xGet } from '../../engine/lookup.ts';
import { xEq } from '../../engine/plain.ts';
import { xRedraw } from '../../engine/redraw.ts';
import { formId, xCtl } from '../../fields/control.ts';
import { xFmt } from '../../fields/display.ts';
import { xForm } from '../../form/form.ts';
import { xDateBeside } from '../../pickers/of-fields.ts';
import { isIn, whenLeft } from './leaving.ts';
import { onRecord } from './record-of.ts';

/** The field that is being edited where it stands; there is never more than one. */
let editor: { save(): void; leave(): void; close(): void } | undefined;

/** The last field that was left with a wrong value, and the message that offers to correct it. */
let unsaved: { r: Row; k: string; message?: HTMLElement } | undefined;

function dropEnter(event: Event): void {
  if ((event as KeyboardEvent).key === 'Enter') event.stopPropagation();
}

/**
 * Turns an element that shows a field into an editor of it. What was entered is saved when a choice is made,
 * by Enter and when the focus leaves, whatever was clicked; Escape drops it.
 */
export function xInline(host: HTMLElement, type: string, id: string, k: string): void {
  const own = ENT[type]?.F[k];
  const r = xGet(type, id);
  if (!own || !r || 'busy' in host.dataset || !guard(type, 'edit', r)) return;
  editor?.leave();
  // There is no room for choices side by side.
  const f = { ph: own.l, ...own, seg: false };
  const fid = formId();
  const button = (icon: string, action: string, title: string) =>
    ibtn(icon, action, title, { cls: 'ghost sm', s: 16, attrs: html`tabindex="-1"` });
  place(
    host,
    html`<div class="inline">
      ${xCtl(f, r[k], r, fid)}${button('check', 'xIeSave', 'Сохранить')}${button('x', 'xIeClose', 'Отмена')}
      <p role="alert" popover="manual" id="${noteId(`${fid}-${k}`)}"></p>
    </div>`,
  );
  // Redraws leave the element alone meanwhile.
  host.dataset.busy = '';
  const root = $('.inline', host)!;
  const control = $('.ctl', root)!;
  const first = $('input, select, textarea, button', control)!;
  const watch = new AbortController();

  const close = () => {
    editor = undefined;
    watch.abort();
    if (POP && root.contains(POP.anchor)) closePop();
    const focused = root.contains(document.activeElement);
    delete host.dataset.busy;
    place(host, xFmt(own, r[k], r));
    xRedraw();
    if (focused) host.closest<HTMLElement>('[tabindex]')?.focus({ preventScroll: true });
  };
  const done = () => {
    // What was wrong before is settled.
    if (unsaved?.message && unsaved.r === r && unsaved.k === k) closeToast(unsaved.message);
    close();
  };
  /** Saves what was entered and closes. Returns what is wrong with it; then it stays open. */
  const store = (value: unknown) => (xEq(value, r[k]) ? done() : xSetField(type, id, k, value, done));
  const save = () => {
    const wrong = store(xReadOne(control));
    if (!wrong) return;
    // While choices are open, the message isn't seen.
    closePop();
    sayBelow(control, f, wrong);
    const message = $('[role=alert]', root)!;
    message.textContent = wrong;
    message.togglePopover(true);
    first.focus();
  };
  /** What the person types next is meant for something else, so a wrong value can't hold them here. */
  const leave = () => {
    if (watch.signal.aborted) return;
    const value = xReadOne(control);
    const wrong = store(value);
    if (!wrong) return;
    close();
    const message = toast(`«${f.l}» не сохранено: ${[value, wrong].filter(Boolean).join('. ')}`, 'warn', {
      label: 'Исправить',
      fn() {
        const form = xForm(type, id, { focus: k });
        if (form) xSet(form, k, value);
      },
    });
    unsaved = { r, k, message };
  };
  editor = { save, leave, close };

  startForm({
    root,
    fid,
    t: type,
    id,
    mode: 'edit',
    fields: { [k]: f },
    first: r,
    submit() {
      save();
      // The second half of a double Enter would open the record that has the focus now.
      if (watch.signal.aborted)
        document.activeElement?.addEventListener('keydown', dropEnter, { signal: AbortSignal.timeout(400) });
    },
    // Lists are complete only when the person says so.
    changed: (_, chosen) => chosen && !Array.isArray(r[k]) && save(),
  });

  whenLeft(root, leave, watch.signal);
  const dropByEscape = (event: KeyboardEvent) => {
    // From the days of a calendar one comes back to the field.
    const isHere = f.t === 'date' ? root.contains(event.target as Node) : isIn(root, event.target);
    if (event.key !== 'Escape' || !isHere) return;
    event.stopPropagation();
    close();
  };
  addEventListener('keydown', dropByEscape, { capture: true, signal: watch.signal });
  const begin = () => {
    first.focus();
    if (first instanceof HTMLInputElement) first.select();
    if (f.t === 'date') xDateBeside(first as HTMLInputElement);
    // Closed, a list would take the first arrow key for a choice.
    else if (first instanceof HTMLSelectElement && navigator.userActivation.isActive) first.showPicker();
    else $('[data-a=xpOpen]', control)?.click();
  };
  dropSecondClick(() => watch.signal.aborted || begin());
  // What is being typed is kept when the window closes.
  addEventListener('beforeunload', leave, { signal: watch.signal });
  begin();
}

A.xIeSave = () => editor?.save();
A.xIeClose = () => editor?.close();

onRecord('xlIE', (type, id, pen) => {
  const cell = pen.closest('td')!;
  xInline(cell, type, id, cell.dataset.k!);
});
