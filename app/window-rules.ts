import { join } from 'node:path';
import type { BrowserWindow, Input, SaveDialogOptions } from 'electron';

// What the window does with keys, links, downloads and a second start. `main.ts` carries it out.

export type KeyCommand = 'reload' | 'fullScreen' | 'zoomIn' | 'zoomOut' | 'zoomReset' | 'devTools';

export type Key = Pick<Input, 'type' | 'key' | 'code' | 'control' | 'meta' | 'shift' | 'alt'>;

/** The Latin letter on a key, whatever layout is on: Ctrl+R is Ctrl+К on a Russian one. */
const latin = ({ key, code }: Key): string => (/^[а-яё]$/i.test(key) ? code.replace('Key', '') : key).toLowerCase();

/** What a key does to the window. Nothing means that the key belongs to the page. */
export function keyCommand(key: Key): KeyCommand | undefined {
  if (key.type !== 'keyDown') return;
  if (key.key === 'F5') return 'reload';
  if (key.key === 'F11') return 'fullScreen';
  if (!(key.control || key.meta) || key.alt) return;
  switch (latin(key)) {
    case 'r':
      return 'reload';
    case 'i':
      return key.shift ? 'devTools' : undefined;
    case '=':
    case '+':
      return 'zoomIn';
    case '-':
      return 'zoomOut';
    case '0':
      return 'zoomReset';
  }
}

/** Whether an address may be handed to the system's browser. */
export const isWeb = (address: string): boolean => /^https?:/i.test(address);

/** Whether two addresses are the same page, at whatever place in it. */
export const isSamePage = (one: string, other: string): boolean => one.split('#')[0] === other.split('#')[0];

export const saveDialog = (folder: string, fileName: string): SaveDialogOptions => ({
  title: 'Сохранить файл',
  defaultPath: join(folder, fileName),
});

/** Shows the window that is already open to a user who starts the program again. */
export function bringToFront(window: Pick<BrowserWindow, 'isMinimized' | 'restore' | 'focus'>): void {
  if (window.isMinimized()) window.restore();
  window.focus();
}
