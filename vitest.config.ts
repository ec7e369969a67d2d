import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { needBrowser } from './tools/browser.mjs';

export default defineConfig({
  test: {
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
      { test: { name: 'host', include: ['tests/host/**/*.test.ts'] } },
    ],
  },
});
