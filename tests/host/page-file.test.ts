/*
 * Checks that the built page stands alone, and that what it prepares late still works. The first
 * test opens the file in a bare browser and records each request and error; the others use App to
 * reach parts that are needed only on some screens, or just after the first one. Those tests
 * remove their App in a finally block, so a failed expectation leaves none behind.
 */
import { readdirSync } from 'node:fs';
import { chromium } from 'playwright';
import { expect, test } from 'vitest';
import { lean } from '../../tools/browser.mjs';
import { App } from './app.ts';
import { PAGE } from './built-page.ts';

// A browser may take long to start for the first time.
test('the built page is one file that runs from disk and asks no network', async () => {
  expect(readdirSync('dist/page')).toEqual(['index.html']);

  const asked: string[] = [];
  const errors: string[] = [];
  const browser = await chromium.launch(await lean());
  const page = await browser.newPage();
  // The listeners have to be in place before the page is opened, or its first requests and errors
  // would go unrecorded.
  page.on('request', (request) => asked.push(request.url()));
  page.on('pageerror', (error) => errors.push(error.message));
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  await page.goto(PAGE);
  await page.locator('#app > *').first().waitFor();
  // Browsers fetch a font only when some text uses it. Loading all of them here brings out a font
  // that would come from elsewhere, and one that fails rejects the whole evaluation.
  const fonts = await page.evaluate(() => Promise.all([...document.fonts].map((font) => font.load())));
  await browser.close();

  expect(fonts).not.toHaveLength(0);
  // Data addresses are part of the file itself; apart from them, the page may be asked for once
  // and nothing else.
  expect(asked.filter((url) => !url.startsWith('data:'))).toEqual([PAGE]);
  expect(errors).toEqual([]);
});

test.each([
  ['#cms.editor', 'Текст статьи'],
  ['#bi.sql', 'SQL-запрос'],
])('what %s imports only when it is needed comes from the same file', async (address, name) => {
  const app = new App();
  try {
    const page = await app.open(address);
    await page.getByRole('textbox', { name }).waitFor();
    expect(app.errors).toEqual([]);
  } finally {
    await app.remove();
  }
});

/** Runs in the page: asks for the list of all keys as soon as there is a first screen. */
function askAtOnce() {
  // Playwright sends this function to the page as source, so it can use nothing from this module.
  // It watches the document because the body may not exist yet, and disconnects before the key is
  // sent so that it is sent once.
  new MutationObserver((_, observer) => {
    if (!document.querySelector('#view > .page')) return;
    observer.disconnect();
    document.body.dispatchEvent(new KeyboardEvent('keydown', { key: '?', bubbles: true }));
  }).observe(document, { childList: true, subtree: true });
}

test('whoever is quicker than what comes after the first screen finds all of it', async () => {
  const app = new App((page) => page.addInitScript(askAtOnce));
  try {
    const page = await app.open();
    const keys = page.getByRole('dialog', { name: 'Горячие клавиши' });
    const early = await keys.innerText();
    await page.keyboard.press('Escape');
    // Without this wait, the next reading could still find the first dialog.
    await keys.waitFor({ state: 'detached' });
    await page.keyboard.press('?');
    expect(await keys.innerText()).toBe(early);
    expect(app.errors).toEqual([]);
  } finally {
    await app.remove();
  }
});
