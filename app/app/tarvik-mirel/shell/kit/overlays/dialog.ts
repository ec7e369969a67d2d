import { run } from '../actions/registry.ts';
import { $ } from '../basics/dom.ts';
import { last } from '../basics/lists.ts';
import { hideTT } from '../charts/tooltip.ts';
import { ibtn } from '../controls/buttons.ts';
import { html, type Piece, plainText } from '../markup/html.ts';
import { element } from '../markup/place.ts';
import { mobileOn } from '../state/frame.ts';
import { focusBack, tabStops, topDialog, wayBack } from './focus.ts';
import { closePop, POP } from './popover.ts';
import { dropSecondPress, isSecond } from './second-click.ts';
import { closeOutdated } from './toast.ts';

/** What a dialog or drawer shows. */
export interface DialogContent {
  title?: Piece;
  sub?: Piece;
  body?: Piece;
  foot?: Piece;
  /** Whatever its actions will need; it stays on the element. */
  data?: unknown;
}

/** The element of an open dialog or drawer. The shade behind it is its parent. */
export interface Dialog extends HTMLElement {
  data?: unknown;
  /** Who gets the focus back when it closes. */
  way: HTMLElement[];
}

/**
 * Shades the page and shows a dialog above it. A click beside it runs the action that closes it,
 * but not a drag that begins inside and ends outside, as when text is selected,
 * nor the second half of a double click on a button that the dialog no longer reaches.
 */
export function showDialog(
  cls: string,
  close: string,
  content: DialogContent & { head?: Piece; acts?: Piece },
): Dialog {
  const { title, sub, foot } = content;
  const dialog = element<Dialog>(
    html`<section class="${cls}" role="dialog" aria-modal="true" aria-label="${plainText(title)}"${sub && html` aria-description="${plainText(sub)}"`} tabindex="-1">
      <header>
        ${content.head}
        <div class="grow">${title && html`<h2>${title}</h2>`}${sub && html`<p>${sub}</p>`}</div>
        ${content.acts}${ibtn('x', close, 'Закрыть')}
      </header>
      <div class="body">${content.body}</div>
      ${foot && html`<footer>${foot}</footer>`}
    </section>`,
  );
  dialog.data = content.data;
  dialog.way = POP?.el.contains(document.activeElement) ? POP.way : wayBack();

  // In a section, the head and foot of a dialog aren't taken for those of the page.
  const shade = element(html`<section class="shade"></section>`);
  let pressed = false;
  shade.addEventListener('mousedown', (event) => {
    pressed = event.target === shade;
    // A click beside the dialog leaves the focus in it.
    if (pressed) event.preventDefault();
  });
  shade.addEventListener('click', (event) => {
    if (pressed && event.target === shade && !isSecond(event)) run(close);
  });
  // On the phone, a message would lie over its title.
  if (mobileOn()) closeOutdated();
  shade.append(dialog);
  document.body.append(shade);
  dropSecondPress();
  if (dialog === topDialog()) dialog.focus();
  return dialog;
}

/** For a dialog whose content has changed: its main button gets the focus when what had it is gone. */
export function keepFocus(dialog: Dialog): void {
  const now = document.activeElement as HTMLElement;
  if (now === document.body || (dialog.contains(now) && now.tabIndex < 0))
    ($(':scope > footer > .pri', dialog) ?? dialog).focus();
}

/** Takes a dialog off the page, and with it the popover that it has opened. */
export function removeDialog(dialog: Dialog): void {
  closePop();
  dialog.parentElement?.remove();
  hideTT();
  focusBack(dialog.way);
  dropSecondPress();
}

/** Tab stays inside the top dialog, or inside the popover that it has opened. */
document.addEventListener('keydown', (event) => {
  const dialog = topDialog();
  const active = document.activeElement as HTMLElement;
  if (event.key !== 'Tab' || event.defaultPrevented || !dialog || POP?.el.contains(active)) return;
  const stops = tabStops(dialog);
  const ahead = event.shiftKey ? Node.DOCUMENT_POSITION_PRECEDING : Node.DOCUMENT_POSITION_FOLLOWING;
  if (dialog.contains(active) && stops.some((stop) => active.compareDocumentPosition(stop) & ahead)) return;
  event.preventDefault();
  (event.shiftKey ? last(stops) : stops[0])?.focus();
});
