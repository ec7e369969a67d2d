import { page } from 'vitest/browser';

/**
 * Gives the window another size, once it shows what has changed: a page that is drawn anew and resized before the next
 * frame is sometimes never laid out again.
 */
export async function resize(width: number, height: number): Promise<void> {
  await new Promise((shown) => requestAnimationFrame(() => requestAnimationFrame(shown)));
  await page.viewport(width, height);
}
