import { $$ } from '../basics/dom.ts';
import { data, html, type Markup, type Piece } from '../markup/html.ts';
import { ic } from '../markup/icons.ts';

/**
 * A place for files, which are dropped on it or chosen by a click.
 * The action runs for its input, whose `files` are what came.
 */
export const dropZone = (
  action: string,
  text: Piece,
  { accept, multiple }: { accept?: string; multiple?: boolean } = {},
): Markup =>
  html`<label class="drop-zone">
    ${ic('upload', 24)}<div>${text}</div>
    <input type="file"${data({ ch: action })}${accept && html` accept="${accept}"`}${multiple && html` multiple`}>
  </label>`;

const zoneAt = ({ target }: DragEvent) => (target instanceof Element ? target.closest('.drop-zone') : null);

const mark = (zone: Element | null): void => {
  for (const el of $$('.drop-zone')) el.classList.toggle('over', el === zone);
};

// A file that is dropped beside a zone would otherwise open in place of the page.
document.addEventListener('dragover', (event) => {
  if (!event.dataTransfer?.types.includes('Files')) return;
  event.preventDefault();
  const zone = zoneAt(event);
  event.dataTransfer.dropEffect = zone ? 'copy' : 'none';
  mark(zone);
});

document.addEventListener('dragleave', ({ relatedTarget }) => {
  if (!relatedTarget) mark(null);
});

document.addEventListener('drop', (event) => {
  if (!event.dataTransfer?.files.length) return;
  event.preventDefault();
  mark(null);
  const input = zoneAt(event)?.querySelector('input');
  if (!input) return;
  input.files = event.dataTransfer.files;
  input.dispatchEvent(new Event('change', { bubbles: true }));
});
