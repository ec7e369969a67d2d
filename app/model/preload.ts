import { contextBridge, ipcRenderer } from 'electron';
import { offerClaude } from './claude.ts';
import type { FromPage, ToPage } from './messages.ts';

// Runs in Electron's window before the page does, if there is a language model to offer.

contextBridge.executeInMainWorld({
  func: offerClaude,
  args: [
    (message: FromPage) => ipcRenderer.send('model', message),
    (listener: (message: ToPage) => void) => {
      ipcRenderer.on('model', (_event, message) => listener(message));
    },
  ],
});
