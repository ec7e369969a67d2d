import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, chromium, type Page } from 'playwright';
import { lean } from '../../tools/browser.mjs';
import { PAGE } from './built-page.ts';

/** Runs in the window: nobody looks at it here, so it needn't be painted. Frames come as ever. */
function unseen() {
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(':root { opacity: 0 !important }');
  document.adoptedStyleSheets.push(sheet);
}

/** The application as people have it: windows that come and go on a profile that stays. */
export class App {
  /** What went wrong in any of the windows. */
  readonly errors: string[] = [];
  readonly #profile = mkdtempSync(join(tmpdir(), 'tarvik-'));
  #browser?: BrowserContext;
  readonly #prepare?: (page: Page) => unknown;
  /** Whether it is also used by a finger. */
  protected readonly hasTouch: boolean = false;

  /** The window that was opened last. What follows is done there. */
  page!: Page;
  readonly button = (name: string | RegExp) => button(this.page, name);
  /** A control of the dialog that was opened last. */
  readonly field = (name: string) => this.page.getByRole('dialog').last().getByLabel(name, { exact: true });
  readonly tab = (name: string | RegExp) => this.page.getByRole('tab', { name }).click();
  readonly text = (selector: string, ...parts: string[]) => textOf(this.page, selector, ...parts);
  readonly back = () => this.page.keyboard.press('Escape');

  /** Opens a section from the sidebar, where its group may be folded. */
  readonly section = async (name: string) => {
    const group = this.page.locator('#side section', { hasText: name });
    const folded = group.locator('h2 [aria-expanded=false]');
    if (await folded.count()) await folded.click();
    await group.locator('[data-r]', { hasText: name }).click();
  };

  /** What surrounds the page in its window, `prepare` adds before the page starts. */
  constructor(prepare?: (page: Page) => unknown) {
    this.#prepare = prepare;
  }

  /** Opens a window at an address like "#crm.deals", on the day that `now` says. */
  async open(address = '', now?: string): Promise<Page> {
    this.#browser ??= await chromium.launchPersistentContext(this.#profile, {
      ...(await lean()),
      viewport: { width: 1440, height: 900 },
      hasTouch: this.hasTouch,
      locale: 'ru-RU',
      reducedMotion: 'reduce',
    });
    const opened = this.#browser.waitForEvent('page');
    // As a window of its own: in a tab behind others, frames hardly come.
    await this.#browser.pages()[0].evaluate(() => void window.open('about:blank', '', 'popup,noopener'));
    const page = await opened;
    this.page = page;
    await page.addInitScript(unseen);
    page.setDefaultTimeout(60_000);
    page.on('pageerror', (error) => this.errors.push(error.message));
    page.on('console', (message) => message.type() === 'error' && this.errors.push(message.text()));
    if (now) await page.clock.setFixedTime(now);
    await this.#prepare?.(page);
    await page.goto(PAGE + address);
    await page.locator('.page').waitFor();
    return page;
  }

  /** Closes the windows as a person does, who doesn't wait until everything is saved. */
  async close(): Promise<void> {
    const pages = this.#browser?.pages() ?? [];
    await Promise.all(pages.flatMap((page) => [page.waitForEvent('close'), page.close({ runBeforeUnload: true })]));
    await this.#browser?.close();
    this.#browser = undefined;
  }

  /** Ends the browser without any warning, as a power cut does. */
  async crash(): Promise<void> {
    const browser = this.#browser!;
    const session = await browser.newCDPSession(browser.pages()[0]);
    const closed = new Promise((resolve) => browser.on('close', resolve));
    session.send('Browser.crash').catch(() => {});
    await closed;
    this.#browser = undefined;
  }

  /** Ends everything, and leaves nothing behind. */
  async remove(): Promise<void> {
    await this.#browser?.close();
    this.#browser = undefined;
    rmSync(this.#profile, { recursive: true, force: true });
  }
}

/** The button of that name that was drawn last. */
export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true }).last();

/** The text of the first such element that says all of this, with plain spaces. */
export async function textOf(page: Page, selector: string, ...parts: string[]): Promise<string> {
  let found = page.locator(selector);
  for (const part of parts) found = found.filter({ hasText: part });
  return (await found.first().innerText()).replace(/\s+/g, ' ');
}

/** Fills in the form of a new deal. Ctrl+Enter then creates it. */
export async function fillDeal(page: Page, name: string, closing?: string): Promise<void> {
  await button(page, 'Новая сделка').click();
  await page.getByLabel('Название сделки').fill(name);
  await page.getByRole('combobox', { name: 'Компания' }).click();
  await page.keyboard.type('Velmora');
  await page.keyboard.press('Enter');
  await page.getByLabel('Сумма').fill('4,5 млн');
  if (closing) await page.getByLabel('Дата закрытия').fill(closing);
}

export async function createDeal(page: Page, name: string, closing?: string): Promise<void> {
  await fillDeal(page, name, closing);
  await page.keyboard.press('Control+Enter');
}
