import { toast } from '../overlays/toast.ts';
import { A } from './registry.ts';

/** The way that also works where the page may not use the clipboard by itself. */
function copySelected(text: string): boolean {
  const area = document.createElement('textarea');
  area.value = text;
  area.style.cssText = 'position: fixed; opacity: 0';
  document.body.append(area);
  area.select();
  const copied = document.execCommand('copy');
  area.remove();
  return copied;
}

/** Puts a text on the clipboard and says whether that worked. */
export async function copyText(text: string, message = 'Скопировано в буфер обмена'): Promise<void> {
  const copied = await navigator.clipboard.writeText(text).then(
    () => true,
    () => copySelected(text),
  );
  if (copied) toast(message);
  else toast('Не удалось скопировать', 'err');
}

A.copy = (el) => copyText(el.dataset.copy ?? '');
