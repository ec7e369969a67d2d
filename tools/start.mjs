import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { openInBrowser } from './browser-window.mjs';

// Opens the built application in its own window: Electron's, or a browser's where Electron can't be fetched.

const run = (/** @type {string[]} */ args, /** @type {'inherit' | 'ignore'} */ stdio) =>
  spawnSync(process.execPath, args, { stdio }).status;

if (!existsSync('node_modules/electron/dist')) console.log('Fetching Electron, once...');
if (run(['node_modules/electron/install.js'], 'ignore') === 0) {
  const asRoot = process.getuid?.() === 0 ? ['--no-sandbox'] : [];
  process.exitCode = run(['node_modules/electron/cli.js', '.', ...asRoot], 'inherit') ?? 1;
} else {
  openInBrowser('dist/page/index.html', await import(new URL('../dist/host/browser.js', import.meta.url).href));
}
