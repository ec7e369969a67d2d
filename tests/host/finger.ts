import type { CDPSession, Locator, Page } from 'playwright';

export type Point = readonly [x: number, y: number];

/** What a finger is put on: the middle of something, once it stands still and nothing lies above it, or a place in the window. */
type Target = Locator | Point;

/**
 * A finger on the page, by the browser's own input: what it does there scrolls, flings and presses as on a real screen,
 * and the browser may take it away. The page has to be opened with `hasTouch`.
 */
export class Finger {
  /** Where it is, and when it was lifted last. */
  private at: Point = [0, 0];
  private lifted = 0;
  private readonly page: Page;
  private readonly session: CDPSession;

  private constructor(page: Page, session: CDPSession) {
    this.page = page;
    this.session = session;
  }

  static async on(page: Page): Promise<Finger> {
    return new Finger(page, await page.context().newCDPSession(page));
  }

  private send(type: 'Start' | 'Move' | 'End' | 'Cancel', ...points: Point[]): Promise<unknown> {
    const touchPoints = points.map(([x, y], id) => ({ x, y, id }));
    return this.session.send('Input.dispatchTouchEvent', { type: `touch${type}`, touchPoints });
  }

  private async find(target: Target): Promise<Point> {
    if (!('scrollIntoViewIfNeeded' in target)) return target;
    // Playwright's own trials press the page, which counts them as the first half of a double tap.
    await target.scrollIntoViewIfNeeded();
    const element = await target.elementHandle();
    await element!.waitForElementState('stable');
    const middle = await this.page.waitForFunction((el) => {
      const { x, y, width, height } = el!.getBoundingClientRect();
      const at = [x + width / 2, y + height / 2] as const;
      return el!.contains(document.elementFromPoint(...at)) && at;
    }, element);
    return (await middle.jsonValue()) as Point;
  }

  async down(target: Target): Promise<void> {
    this.at = await this.find(target);
    await this.send('Start', this.at);
  }

  /** Moves on by so many pixels of the window. */
  async move(dx: number, dy = 0, steps = 8): Promise<void> {
    const [x, y] = this.at;
    for (let i = 1; i <= steps; i++) {
      this.at = [x + (dx * i) / steps, y + (dy * i) / steps];
      await this.send('Move', this.at);
    }
  }

  /** A second finger comes down elsewhere. */
  async join(other: Point): Promise<void> {
    await this.send('Start', this.at, other);
  }

  /** Lifts it, and the second one. */
  async up(): Promise<void> {
    await this.send('End');
    this.lifted = Date.now();
  }

  /** The browser or the system takes it away, as for a call. */
  async cancel(): Promise<void> {
    await this.send('Cancel');
  }

  async tap(target: Target): Promise<void> {
    await this.down(target);
    await this.up();
  }

  /** Taps so many times in haste, after a look: what has just come to the place of the last tap isn’t taken for its second half. */
  async press(target: Target, times = 1): Promise<void> {
    const [x, y] = this.at;
    const next = await this.find(target);
    const isNear = Math.hypot(next[0] - x, next[1] - y) < 24;
    if (isNear) await this.page.waitForTimeout(Math.max(0, this.lifted + 400 - Date.now()));
    for (let i = 0; i < times; i++) await this.tap(next);
  }

  /** Rests on something for so many milliseconds. */
  async hold(target: Target, ms = 700): Promise<void> {
    await this.down(target);
    await this.page.waitForTimeout(ms);
    await this.up();
  }

  /** Moves over something and is lifted at once, so that what it scrolls goes on by itself. */
  async swipe(target: Target, dx: number, dy = 0, steps?: number): Promise<void> {
    await this.down(target);
    await this.move(dx, dy, steps);
    await this.up();
  }

  /** Moves over something and rests before it is lifted, so that what it scrolls stands still. */
  async scroll(target: Target, dx: number, dy = 0): Promise<void> {
    await this.down(target);
    await this.move(dx, dy);
    await this.page.waitForTimeout(150);
    await this.up();
  }
}
