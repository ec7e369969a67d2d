import { execSync } from 'node:child_process';
import { statSync } from 'node:fs';

// Installs the packages that package-lock.json names, unless that has been done since the file last changed.

/** @param {string} file */
const changed = (file) => statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0;

if (changed('node_modules/.package-lock.json') < changed('package-lock.json'))
  execSync('npm install --include=dev --no-audit --no-fund --loglevel error', { stdio: 'inherit' });
