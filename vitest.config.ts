import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import type { Reporter } from 'vitest/node';
import { needBrowser } from './tools/browser.mjs';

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

export default defineConfig({
  test: {
    reporters: ['default', closingLine],
    projects: [
      {
        test: {
          name: 'page',
          include: ['tests/**/*.test.ts'],
          exclude: ['tests/host/**'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: { executablePath: await needBrowser() } }),
            instances: [{ browser: 'chromium', viewport: { width: 1440, height: 900 } }],
          },
        },
      },
      {
        test: {
          name: 'host',
          include: ['tests/host/**/*.test.ts'],
          globalSetup: './tests/host/built-page.ts',
          // These start programs and browsers, and a machine may be busy with all the others.
          testTimeout: 120_000,
          hookTimeout: 60_000,
        },
      },
    ],
  },
});
