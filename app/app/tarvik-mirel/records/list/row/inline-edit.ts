import { $, A, closePop, html, ibtn, POP, place, toast } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { xSetField } from '../../editing/set-field.ts';
import { formOf, startForm, xReadOne, xSet } from '../../editing/state.ts';
import { xGet } from '../../engine/lookup.ts';
import { xEq } from '../../engine/plain.ts';
import { xRedraw } from '../../engine/redraw.ts';
import { guard } from '../../engine/rights.ts';
import { formId, xCtl } from '../../fields/control.ts';
import { xFmt } from '../../fields/display.ts';
import { xForm } from '../../form/form.ts';
import { xDateBeside } from '../../pickers/of-fields.ts';
import { recordOf } from './record-of.ts';

/** The field that is being edited where it stands; there is never more than one. */
let editor: { save(): void; leave(): void; close(): void } | undefined;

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
      <p role="alert"></p>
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
  /** Saves what was entered and closes. Returns what is wrong with it; then it stays open. */
  const store = (value: unknown) => (xEq(value, r[k]) ? close() : xSetField(type, id, k, value, close));
  const save = () => {
    const wrong = store(xReadOne(control));
    if (!wrong) return;
    // The message needs its room.
    closePop();
    $('[role=alert]', root)!.textContent = wrong;
    first.focus();
  };
  /** What the person types next is meant for something else, so a wrong value can't hold them here. */
  const leave = () => {
    if (watch.signal.aborted) return;
    const value = xReadOne(control);
    const wrong = store(value);
    if (!wrong) return;
    close();
    toast(`«${f.l}» не сохранено: ${[value, wrong].filter(Boolean).join('. ')}`, 'warn', {
      label: 'Исправить',
      fn() {
        const form = formOf(xForm(type, id, { focus: k }) ?? null);
        if (form) xSet(form, k, value);
      },
    });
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
    byEnter: true,
    // Lists are complete only when the person says so.
    changed: (_, chosen) => chosen && !Array.isArray(r[k]) && save(),
  });

  const on = <K extends keyof WindowEventMap>(event: K, act: (event: WindowEventMap[K]) => void) =>
    addEventListener(event, act, { capture: true, signal: watch.signal });
  const isHere = (el: EventTarget | null) =>
    root.contains(el as Node) || (!!POP && root.contains(POP.anchor) && POP.el.contains(el as Node));
  const leaveNow = () => setTimeout(() => isHere(document.activeElement) || leave());

  on('focusout', ({ target, relatedTarget: to }) => {
    // A form above the page may be creating what will be chosen here.
    const isAbove = to instanceof Element && to.closest('.modal')?.contains(root) === false;
    if (!isHere(target) || isHere(to) || isAbove || !document.hasFocus()) return;
    // A redraw while the pointer is held would take away what the click is meant for.
    if (!$(':active')) leaveNow();
    else for (const end of ['mouseup', 'dragend'] as const) on(end, leaveNow);
  });
  on('keydown', (event) => {
    // From the days of a calendar one comes back to the field.
    if (event.key !== 'Escape' || !(f.t === 'date' ? root.contains(event.target as Node) : isHere(event.target)))
      return;
    event.stopPropagation();
    close();
  });
  const begin = () => {
    first.focus();
    if (first instanceof HTMLInputElement) first.select();
    if (f.t === 'date') xDateBeside(first as HTMLInputElement);
    // Closed, a list would take the first arrow key for a choice.
    else if (first instanceof HTMLSelectElement && navigator.userActivation.isActive) first.showPicker();
    else $('[data-a=xpOpen]', control)?.click();
  };
  // The second half of a double click isn't meant for what has come beneath the pointer.
  let pressed = false;
  for (const half of ['mousedown', 'click'] as const)
    on(half, (event) => {
      pressed ||= event.detail === 1;
      if (pressed || event.detail < 2) return;
      event.preventDefault();
      event.stopPropagation();
      if (half === 'click') begin();
    });
  begin();
}

A.xIeSave = () => editor?.save();
A.xIeClose = () => editor?.close();

A.xlIE = (pen) => {
  const { type, id } = recordOf(pen);
  const cell = pen.closest('td')!;
  xInline(cell, type, id, cell.dataset.k!);
};
