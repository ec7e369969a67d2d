import { spawn } from 'node:child_process';
import { homedir } from 'node:os';
import { join, resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import { findBrowser } from './browser.mjs';
import { devtools } from './devtools.mjs';

/** @typedef {typeof import('../app/model/browser.ts')} Model */

/**
 * Opens a page as an application window of an installed browser, with a profile of its own in which its data last.
 * When the program is started again, the browser opens a second window and tells us; we close that one and show ours.
 * @param {string} file
 * @param {Model} model
 */
export function openInBrowser(file, { hasModel, offerInBrowser }) {
  const browser = findBrowser();
  if (!browser) {
    console.error(`Electron can't be fetched and no Chrome, Edge or Chromium is installed. Open ${file} in a browser.`);
    process.exitCode = 1;
    return;
  }
  console.log(`Electron can't be fetched here, so the application opens in a window of ${browser}`);

  const address = pathToFileURL(resolve(file)).href;
  const running = spawn(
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
  let ours = '';
  /** @type {Awaited<ReturnType<Model['offerInBrowser']>> | undefined} */
  let model;
  const say = devtools(running, (method, params) => {
    if (method === 'Runtime.bindingCalled') model?.hear(params.payload);
    if (method === 'Target.targetDestroyed' && params.targetId === ours) {
      ours = '';
      model?.close();
    }
    if (method !== 'Target.targetCreated' || !params.targetInfo.url.startsWith(address)) return;
    const { targetId } = params.targetInfo;
    if (ours) {
      void say('Target.closeTarget', { targetId });
      void showOurs();
    } else {
      ours = targetId;
      if (hasModel()) void offerModel();
    }
  });
  running.on('exit', () => model?.close());

  async function showOurs() {
    const { windowId, bounds } = await say('Browser.getWindowForTarget', { targetId: ours });
    // A minimized window can't be maximized at once.
    if (bounds.windowState === 'minimized')
      for (const windowState of ['normal', 'maximized'])
        await say('Browser.setWindowBounds', { windowId, bounds: { windowState } });
    await say('Target.activateTarget', { targetId: ours });
  }

  async function offerModel() {
    const { sessionId } = await say('Target.attachToTarget', { targetId: ours, flatten: true });
    model = await offerInBrowser((method, params) => say(method, params, sessionId));
    // The page may have begun before it could know.
    const expression = 'self.claude || location.protocol === "about:" || location.reload()';
    await say('Runtime.evaluate', { expression }, sessionId);
  }

  void say('Target.setDiscoverTargets', { discover: true });
}
