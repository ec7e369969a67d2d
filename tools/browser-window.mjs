import { spawn } from 'node:child_process';
import { homedir } from 'node:os';
import { join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { findBrowser } from './browser.mjs';

/**
 * Opens a page as an application window of an installed browser, with a profile of its own in which its data last.
 * When the program is started again, the browser opens a second window and tells us; we close that one and show ours.
 * @param {string} file
 */
export function openInBrowser(file) {
  const browser = findBrowser();
  if (!browser) {
    console.error(`Electron can't be fetched and no Chrome, Edge or Chromium is installed. Open ${file} in a browser.`);
    process.exitCode = 1;
    return;
  }
  console.log(`Electron can't be fetched here, so the application opens in a window of ${browser}`);

  const address = pathToFileURL(resolve(file)).href;
  const { stdio } = spawn(
    browser,
    [
      `--app=${address}`,
      `--user-data-dir=${join(homedir(), '.tarvik-mirel')}`,
      '--lang=ru',
      '--start-maximized',
      '--no-first-run',
      '--no-default-browser-check',
      '--remote-debugging-pipe',
      ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
    ],
    { stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'] },
  );
  const commands = /** @type {import('node:stream').Writable} */ (stdio[3]);
  const events = /** @type {import('node:stream').Readable} */ (stdio[4]);
  const say = (/** @type {string} */ method, /** @type {object} */ params) =>
    commands.write(`${JSON.stringify({ id: 1, method, params })}\0`);

  let ours = '';
  const hear = (/** @type {any} */ { method, params, result }) => {
    if (result?.bounds?.windowState === 'minimized')
      say('Browser.setWindowBounds', { windowId: result.windowId, bounds: { windowState: 'maximized' } });
    if (method === 'Target.targetDestroyed' && params.targetId === ours) ours = '';
    if (method !== 'Target.targetCreated' || !params.targetInfo.url.startsWith(address)) return;
    const { targetId } = params.targetInfo;
    if (ours) {
      say('Target.closeTarget', { targetId });
      say('Browser.getWindowForTarget', { targetId: ours });
      say('Target.activateTarget', { targetId: ours });
    } else ours = targetId;
  };
  let text = '';
  events.setEncoding('utf8').on('data', (chunk) => {
    const messages = (text + chunk).split('\0');
    text = messages.pop() ?? '';
    for (const message of messages) hear(JSON.parse(message));
  });
  // A browser that hands over to one already running closes its pipes at once.
  for (const pipe of [commands, events]) pipe.on('error', () => {});
  say('Target.setDiscoverTargets', { discover: true });
}
