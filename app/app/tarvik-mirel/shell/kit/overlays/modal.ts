import { $ } from '../basics/dom.ts';
import { last } from '../basics/lists.ts';
import { open } from '../basics/open.ts';
import { drawCharts } from '../charts/chart.ts';
import { html, type Piece, plainText } from '../markup/html.ts';
import { place } from '../markup/place.ts';
import { type Dialog, type DialogContent, keepFocus, removeDialog, showDialog } from './dialog.ts';

export interface Modal extends Dialog {
  /** What the dialog is for, run by the action of its main button. */
  onSubmit?: () => void;
  /** Protects typed work: while it is `dirty`, closing the dialog calls `ask` instead. */
  guard?: { dirty(): boolean; ask(): void };
}

export interface ModalOptions extends DialogContent {
  title: Piece;
  size?: 'sm' | 'lg' | 'xl';
  onSubmit?: () => void;
  /** Leaves the first text field without the focus. */
  noFocus?: boolean;
}

/** The open dialogs, the newest last. */
export const MODALS: Modal[] = [];

export const topModal = (): Modal | undefined => last(MODALS);

/** Opens a dialog above everything that is open. */
export const openModal = open((options: ModalOptions): Modal => {
  const modal: Modal = showDialog(`modal ${options.size ?? ''}`, 'closeModal', options);
  modal.onSubmit = options.onSubmit;
  MODALS.push(modal);
  if (!options.noFocus) {
    const field = 'textarea, input:not([type=checkbox], [type=radio], [type=range], [type=file], [type=hidden])';
    $(`.body :is(${field})`, modal)?.focus();
  }
  drawCharts(modal);
  return modal;
});

/** Changes what the top dialog shows. What isn't given stays; a line below the title has to be there from the start. */
export function setModal({ title, sub, body, foot }: Omit<DialogContent, 'data'>): void {
  const modal = topModal();
  if (!modal) return;
  if (body != null) place($('.body', modal)!, html`${body}`);
  if (foot != null) {
    if (!$(':scope > footer', modal)) modal.append(document.createElement('footer'));
    place($(':scope > footer', modal)!, html`${foot}`);
  }
  if (title != null) {
    place($('h2', modal)!, html`${title}`);
    modal.ariaLabel = plainText(title);
  }
  if (sub != null) {
    place($('header p', modal)!, html`${sub}`);
    modal.ariaDescription = plainText(sub);
  }
  keepFocus(modal);
  drawCharts(modal);
}

/** Closes the top dialog, or another one. One with unsaved changes asks first, unless `force` is set. */
export const closeModal = open((force?: boolean, modal: Modal | undefined = topModal()): void => {
  if (!modal || !MODALS.includes(modal)) return;
  if (!force && modal.guard?.dirty()) modal.guard.ask();
  else {
    MODALS.splice(MODALS.indexOf(modal), 1);
    removeDialog(modal);
  }
});

/** Ctrl+Enter presses the main button, wherever in the dialog the person is, but for what has a use of its own for it. */
addEventListener('keydown', (event) => {
  const modal = topModal();
  const isMeant = event.key === 'Enter' && (event.ctrlKey || event.metaKey) && !event.repeat && !event.defaultPrevented;
  const button = isMeant && modal?.contains(event.target as Node) && $(':scope > footer .pri:enabled', modal);
  if (!button) return;
  event.preventDefault();
  // What is still being typed is complete then, as it is for the pointer.
  button.focus();
  button.click();
});
