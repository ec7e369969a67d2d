import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import type { Reporter } from 'vitest/node';
import { needBrowser } from './tools/browser.mjs';
import { onePage } from './tools/one-page.ts';

/**
 * Ends the output with one line that people and build machines read alike.
 * A file that can't be loaded is a failure, and so is an error outside of tests.
 */
const closingLine: Reporter = {
  onTestRunEnd(files, errors) {
    const tests = files.flatMap((file) => [...file.children.allTests()]);
    const count = (state: string) => tests.filter((test) => test.result().state === state).length;
    const broken = errors.length + files.flatMap((file) => file.errors()).length;
    console.log(`${count('passed')} passed, ${count('failed') + broken} failed`);
  },
};

/** How long a test waits for one thing to happen. A busy machine may take its time, so this only ends what hangs. */
const PATIENCE = 60_000;
const patient = {
  expect: { poll: { timeout: PATIENCE } },
  testTimeout: 10 * PATIENCE,
  hookTimeout: 10 * PATIENCE,
};

export default defineConfig({
  test: {
    reporters: ['default', closingLine],
    // A change of the page, which tests get as one file, concerns them all.
    forceRerunTriggers: ['**/app/**'],
    projects: [
      {
        plugins: [onePage()],
        test: {
          ...patient,
          name: 'page',
          include: ['tests/**/*.test.ts'],
          exclude: ['tests/host/**'],
          setupFiles: './tests/page/fresh.ts',
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({
              launchOptions: { executablePath: await needBrowser() },
              actionTimeout: PATIENCE,
            }),
            instances: [{ browser: 'chromium', viewport: { width: 1440, height: 900 } }],
          },
        },
      },
      {
        test: {
          ...patient,
          name: 'host',
          include: ['tests/host/**/*.test.ts'],
          globalSetup: './tests/host/built-page.ts',
        },
      },
    ],
  },
});
