import { type Browser, chromium, type Locator, type Page } from 'playwright';
import { lean } from '../../tools/browser.mjs';
import { button, textOf } from './app.ts';
import { PAGE } from './built-page.ts';
import { Finger } from './finger.ts';
import { press } from './press.ts';

/** Somebody at work on a phone, with one finger. */
export class Phone {
  /** What has gone wrong in the page. */
  readonly errors: string[] = [];
  readonly page: Page;
  readonly #browser: Browser;
  readonly #finger: Finger;

  private constructor(browser: Browser, page: Page, finger: Finger) {
    this.#browser = browser;
    this.page = page;
    this.#finger = finger;
    page.on('pageerror', ({ message }) => this.errors.push(message));
  }

  /** Opens the app of that role, at that moment. */
  static async open(role: string, now: string): Promise<Phone> {
    const browser = await chromium.launch(await lean());
    const page = await browser.newPage({
      hasTouch: true,
      viewport: { width: 390, height: 844 },
      locale: 'ru-RU',
      reducedMotion: 'reduce',
    });
    page.setDefaultTimeout(60_000);
    await page.clock.setFixedTime(now);
    const phone = new Phone(browser, page, await Finger.on(page));
    await page.goto(PAGE);
    await page.locator('#phone .m-tabs').waitFor();
    await press(page, { a: 'mRoleSet', v: role });
    return phone;
  }

  /** Presses a button by its name, or something else. */
  readonly tap = (what: string | RegExp | Locator) =>
    this.#finger.tap(typeof what === 'string' || what instanceof RegExp ? button(this.page, what) : what);

  readonly fill = (field: string, value: string) => this.page.getByLabel(field).last().fill(value);

  /** Waits for a message. */
  readonly said = (text: string) => this.page.locator('.toast', { hasText: text }).waitFor();

  /** Closes the app and opens it again. */
  async restart(): Promise<void> {
    await this.page.reload();
    await this.page.locator('#phone .m-tabs').waitFor();
  }

  /** What somebody at a desk reads on such a page: the first element that says all of this. */
  readonly desk = async (role: string, address: string, selector: string, ...parts: string[]): Promise<string> => {
    await this.page.setViewportSize({ width: 1440, height: 900 });
    await press(this.page, { a: 'personaGo', id: role });
    const [r, t = ''] = address.split('.');
    await press(this.page, { a: 'go', r, t });
    return textOf(this.page, `#view ${selector}`, ...parts);
  };

  readonly close = () => this.#browser.close();
}
