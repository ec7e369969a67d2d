import type { Locator } from 'playwright';
import { App } from './app.ts';
import { Finger } from './finger.ts';
import { press } from './press.ts';

const PHONE = { width: 390, height: 844 };
const DESK = { width: 1440, height: 900 };

/** The application on a phone, used with one finger, and at the desks where others have the same. */
export class Phone extends App {
  protected override readonly hasTouch = true;
  #finger!: Finger;

  /** Opens it for somebody who works in that role, at that moment. */
  async start(role: string, now: string): Promise<void> {
    this.#finger = await Finger.on(await this.open('', now));
    await this.page.setViewportSize(PHONE);
    await this.page.evaluate((id) => localStorage.setItem('kolmo.persona', JSON.stringify(id)), role);
    await this.restart();
  }

  /** Somebody takes the phone to do the work of that role. */
  readonly take = async (role: string): Promise<void> => {
    await this.page.setViewportSize(PHONE);
    await press(this.page, { a: 'personaGo', id: role });
  };

  /** Somebody in that role looks at their desk, where those who begin there would be shown around first. */
  readonly sitDown = async (role: string): Promise<void> => {
    await this.take(role);
    await this.page.setViewportSize(DESK);
    await this.page.locator('#shell').waitFor();
  };

  /** Closes the application and opens it again. */
  async restart(): Promise<void> {
    await this.page.reload();
    await this.page.locator('.m-tabs').waitFor();
  }

  /** Presses a button by its name, or something else; so many times in haste. */
  readonly tap = (what: string | RegExp | Locator, times?: number) =>
    this.#finger.press(typeof what === 'string' || what instanceof RegExp ? this.button(what) : what, times);

  readonly fill = (field: string, value: string) => this.page.getByLabel(field).last().fill(value);

  /** Waits for a message. */
  readonly said = (text: string) => this.page.locator('.toast', { hasText: text }).last().waitFor();

  /** What somebody at a desk reads on such a page: the first element that says all of this. */
  readonly desk = async (role: string, address: string, selector: string, ...parts: string[]): Promise<string> => {
    await this.sitDown(role);
    const [r, t = ''] = address.split('.');
    await press(this.page, { a: 'go', r, t });
    return this.text(`#view ${selector}`, ...parts);
  };
}
