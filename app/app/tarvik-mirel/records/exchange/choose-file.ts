import { $, A, html, type Markup } from '#kit';

/**
 * A button of the action "chooseFile" with the file choice that it opens. The action named in `change`
 * gets the choice as its element, with the files in it.
 */
export const fileButton = (button: Markup, change: string, attrs: Markup = html`multiple`): Markup =>
  html`${button}<input type="file" hidden data-ch="${change}" ${attrs}>`;

A.chooseFile = (button) => (button.nextElementSibling as HTMLInputElement).click();

/** The files chosen; the choice is empty after that, so that the same file can be chosen again. */
export function takeFiles(choice: HTMLElement): File[] {
  const input = choice as HTMLInputElement;
  const files = [...(input.files ?? [])];
  input.value = '';
  return files;
}

// Files dropped on a block of the class "drop" count as chosen with the button in it. Elsewhere a drop does nothing:
// the browser would leave the page and open the file.

const zoneAt = (event: DragEvent): HTMLElement | null => (event.target as Element).closest?.<HTMLElement>('.drop');

const mark = (zone: HTMLElement | null): void => {
  $('.drop.over')?.classList.remove('over');
  zone?.classList.add('over');
};

document.addEventListener('dragover', (event) => {
  if (!event.dataTransfer?.types.includes('Files')) return;
  event.preventDefault();
  const zone = zoneAt(event);
  event.dataTransfer.dropEffect = zone ? 'copy' : 'none';
  mark(zone);
});

document.addEventListener('dragleave', ({ relatedTarget }) => relatedTarget || mark(null));

document.addEventListener('drop', (event) => {
  const files = event.dataTransfer?.files;
  if (!files?.length) return;
  event.preventDefault();
  mark(null);
  const choice = zoneAt(event)?.querySelector<HTMLInputElement>('[type=file]');
  if (!choice) return;
  choice.files = files;
  choice.dispatchEvent(new Event('change', { bubbles: true }));
});
