import { execSync } from 'node:child_process';
import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';
import type { TestProject } from 'vitest/node';

/** The page as users get it. */
export const PAGE = pathToFileURL(resolve('dist/page/index.html')).href;

const build = (): void => {
  execSync('npm run build', { stdio: ['ignore', 'ignore', 'inherit'] });
};

/** Builds the page before the tests that open it, and again before they follow a change. */
export default (project: TestProject): void => {
  build();
  project.onTestsRerun(async () => build());
};
