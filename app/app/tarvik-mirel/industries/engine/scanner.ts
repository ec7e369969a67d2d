import { inFrame, isTyping } from '#kit';

/**
 * Lets a scanner type into a field, found by its selector, wherever the focus is. On a button its Enter would press that, so
 * what it reads goes to the field, before its letters mean something else. `before` runs at every letter.
 * Returns what brings the user there, where the next code takes the place of what stands in it.
 */
export function scansInto(selector: string, before?: () => void): () => void {
  const readNext = (): void => {
    const field = inFrame<HTMLInputElement>(selector);
    field?.focus({ preventScroll: true });
    field?.select();
  };
  document.addEventListener(
    'keydown',
    ({ key, ctrlKey, altKey, metaKey }) => {
      const field = inFrame(selector);
      if (!field || !/^[\p{L}\d]$/u.test(key) || ctrlKey || altKey || metaKey) return;
      before?.();
      // A dialog that lies above the field takes the keys itself.
      const layer = (el: Element) => el.closest('.shade, .pop');
      if (!isTyping('') && layer(document.activeElement!) === layer(field)) readNext();
    },
    true,
  );
  return readNext;
}
