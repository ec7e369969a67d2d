import type { Page } from 'playwright';

/** Presses a button with that action and its arguments, wherever on the page one may be: `{ a: 'mGo', v: 'ai' }`. */
export const press = (page: Page, use: Record<string, string>): Promise<void> =>
  page.evaluate((data) => {
    const button = document.createElement('button');
    Object.assign(button.dataset, data);
    document.body.append(button);
    button.click();
    button.remove();
  }, use);
