import { execSync } from 'node:child_process';
import { resolve } from 'node:path';
import { pathToFileURL } from 'node:url';

/** The page as users get it. */
export const PAGE = pathToFileURL(resolve('dist/page/index.html')).href;

/** Builds the page once, before the tests that open it. */
export default (): void => {
  execSync('npm run build', { stdio: 'pipe' });
};
