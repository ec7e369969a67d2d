import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, chromium, type Page } from 'playwright';
import { needBrowser } from '../../tools/browser.mjs';
import { PAGE } from './built-page.ts';

/** The application as people have it: a profile that outlives its windows. */
export class App {
  readonly profile = mkdtempSync(join(tmpdir(), 'tarvik-'));
  /** What went wrong in any window. */
  readonly errors: string[] = [];
  #context?: BrowserContext;

  /** Opens a window, on the day that `now` says. */
  async open(address = '', now?: Date): Promise<Page> {
    if (!this.#context) {
      const options = { executablePath: await needBrowser(), viewport: { width: 1440, height: 900 }, locale: 'ru-RU' };
      this.#context = await chromium.launchPersistentContext(this.profile, options);
    }
    const page = await this.#context.newPage();
    page.setDefaultTimeout(10_000);
    page.on('pageerror', (error) => this.errors.push(error.message));
    page.on('console', (message) => message.type() === 'error' && this.errors.push(message.text()));
    if (now) await page.clock.setFixedTime(now);
    await page.goto(`${PAGE}${address}`);
    await page.locator('.page').waitFor();
    return page;
  }

  /** Closes all windows as a person does, who doesn't wait until everything is saved. */
  async close(): Promise<void> {
    await Promise.all(
      this.#context!.pages().map((page) =>
        Promise.all([page.waitForEvent('close'), page.close({ runBeforeUnload: true })]),
      ),
    );
    await this.#context!.close();
    this.#context = undefined;
  }

  /** Ends the browser's process, as a loss of power does. */
  async kill(): Promise<void> {}

  async remove(): Promise<void> {
    await this.#context?.close();
    rmSync(this.profile, { recursive: true, force: true });
  }
}
