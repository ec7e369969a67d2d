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

async function write(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    return copySelected(text);
  }
}

/** Puts a text on the clipboard and says whether that worked. */
export async function copyText(text: string, message = 'Скопировано в буфер обмена'): Promise<void> {
  if (await write(text)) toast(message);
  else toast('Не удалось скопировать', 'err');
}

A.copy = ({ dataset: { copy = '', said } }) => copyText(copy, said);
