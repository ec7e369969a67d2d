import { page } from 'vitest/browser';

const shown = () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));

/**
 * Gives the window another size, between two moments at which it shows what has changed: a page that is drawn anew in the
 * same frame is sometimes never laid out again.
 */
export async function resize(width: number, height: number): Promise<void> {
  await shown();
  await page.viewport(width, height);
  await shown();
}
