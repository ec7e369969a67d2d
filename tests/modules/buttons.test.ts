import { beforeAll, describe, test } from 'vitest';
import { $$, S } from '#kit';
import { expectSound, opened } from '../page/sound.ts';
import { expectUsable } from '../page/usable.ts';
import { open, screens } from './screens.ts';

beforeAll(() => {
  S.biz = 'all';
});

/** Presses a button for each action in a part of the page, and looks at what opens. */
async function press(screen: string, part: string): Promise<void> {
  const pressed = new Set<string>();
  const use = ({ dataset: { a, fn, menu } }: HTMLElement) => [a, fn, menu].join(' ');
  for (;;) {
    open(screen);
    // Lists of records have tests of their own.
    const buttons = $$(`${part} [data-a]:not(:disabled, [data-a=go], record-list *)`);
    const button = buttons.find((el) => !pressed.has(use(el)));
    if (!button) return;
    pressed.add(use(button));
    button.click();
    await Promise.resolve();
    expectSound(...opened());
    await expectUsable(...opened());
  }
}

describe('the buttons of', () => {
  test.each(['#side', '#top', '#dock'])('%s', (part) => press('dashboard', part));
  test.each(screens)('%s', (screen) => press(screen, '#view'));
});
