/*
 * Compares docs/pieces.md with the source files it links to, and fails with the labels of links
 * whose file is missing or lacks the expected names.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';

/** Whether there is such a file, and its code has one of the names, if any are given. */
function has(path: string, names: string[]): boolean {
  // Comment lines are cut out first, so a name that is merely mentioned there doesn't count.
  const code = existsSync(path) && readFileSync(path, 'utf8').replace(/^\s*(\/\/|\/?\*).*$/gm, '');
  return !!code && new RegExp(`\\b(${names.join('|')})\\b`).test(code);
}

test('each piece stands where docs/pieces.md says, and its example uses it', () => {
  const page = readFileSync('docs/pieces.md', 'utf8');
  const files = new Map([...page.matchAll(/^\[(.+)\]: (.+)$/gm)].map(([, link, to]) => [link, join('docs', to)]));
  const stale = page.split('\n').flatMap((line) => {
    const links = [...line.matchAll(/\[(.+?)\]/g)].map(([, link]) => link);
    const names = links.flatMap((link) => /^`(.+)`$/.exec(link)?.[1] ?? []);
    // A label in backticks must occur in its own file. Any other label is an example and must use
    // one of the names on its line. A label without a definition gets an empty path and counts as
    // stale.
    return links.filter((link) => !has(files.get(link) ?? '', link[0] === '`' ? [link.slice(1, -1)] : names));
  });
  expect(stale).toEqual([]);
});
