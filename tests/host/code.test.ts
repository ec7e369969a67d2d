/*
 * Reads the style sheets as text and fails when two of them both have a rule for the same bare
 * class.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

test('no class gets its look from two style sheets', () => {
  const page = 'app/app/tarvik-mirel/';
  // Printed papers are documents of their own.
  const sheets = readdirSync(page, { recursive: true, encoding: 'utf8' }).filter((file) =>
    /(?<!paper)\.css$/.test(file),
  );
  // Counts only lines like `.btn {`, not `.btn:hover {`. The Set lets a sheet repeat its own
  // class.
  const classes = sheets.flatMap((file) => [...new Set(readFileSync(page + file, 'utf8').match(/^\.[\w-]+(?= \{)/gm))]);
  // Guards against an empty list, with which the next check would pass unnoticed.
  expect(classes).toContain('.btn');
  expect(classes.filter((name, i) => classes.indexOf(name) < i)).toEqual([]);
});
