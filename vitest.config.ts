import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { BaseSequencer, type Reporter, type TestSpecification } from 'vitest/node';
import { lean } from './tools/browser.mjs';
import { onePage } from './tools/one-page.ts';

/**
 * Ends the output with the names of what failed, and one line that people and build machines read alike.
 * What can't be loaded or prepared is a failure, and so is an error outside of tests.
 */
const closingLines: Reporter = {
  onTestRunEnd(files, errors) {
    const tests = files.flatMap((file) => [...file.children.allTests()]);
    const passed = tests.filter((test) => test.result().state === 'passed');
    const failed = [
      ...files.filter((file) => file.errors().length).map((file) => file.relativeModuleId),
      ...[
        ...files.flatMap((file) => [...file.children.allSuites()]).filter((suite) => suite.errors().length),
        ...tests.filter((test) => test.result().state === 'failed'),
      ].map((test) => `${test.module.relativeModuleId} > ${test.fullName}`),
      ...(files.length ? [] : ['no test has run']),
      ...errors.map((error) => `outside of tests: ${error.message.split('\n')[0]}`),
    ];
    console.log([...failed, `${passed.length} passed, ${failed.length} failed`].join('\n'));
  },
};

/** How long a test waits for one thing to happen. A busy machine may take its time, so this only ends what hangs. */
const PATIENCE = 60_000;
const patient = {
  expect: { poll: { timeout: PATIENCE } },
  testTimeout: 10 * PATIENCE,
  hookTimeout: 10 * PATIENCE,
};

/** Where a short file does much, or starts many browsers. */
const LONG = /(all|buttons|new-business|storage|year|map|-chain)\.test\.ts$/;

/** Begins with what takes longest, so that nobody waits for it at the end. */
class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const sorted = await super.sort(files);
    return sorted.sort((a, b) => Number(LONG.test(b.moduleId)) - Number(LONG.test(a.moduleId)));
  }
}

export default defineConfig({
  test: {
    sequence: { sequencer: LongestFirst },
    reporters: ['dot', closingLines],
    silent: 'passed-only',
    // A change of the page, which tests get as one file, concerns them all.
    forceRerunTriggers: ['**/app/{app,model}/**', '**/app/*.ts'],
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
              launchOptions: await lean(),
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
