/*
 * Times one order taking its next status: `ours` writes through `xUpdate`, `plain` sets the field
 * and redraws fifty rows.
 */
import { xUpdate } from '#records';
import { drawn, find, SALES, show } from './lists/lists.ts';

let turn = 0;
const next = () => ['new', 'work', 'done'][turn++ % 3];

export async function ours() {
  xUpdate('sold', SALES[5].id, { status: next() });
  await drawn();
}

export async function plain() {
  SALES[5].status = next();
  show(find(''));
  await drawn();
}
