import { spawnSync } from 'node:child_process';

// What is wrong in seconds is told before the tests begin. The output then ends as theirs does: what failed, and how much.

const { status } = spawnSync('npm run check', { shell: true, stdio: 'inherit' });
if (status !== 0) {
  console.log('\nnpm run check: formatting, lint, layers or types\n0 passed, 1 failed');
  process.exitCode = 1;
}
