/*
 * Times a tick of the open trading terminal: `liveTick` against the handwritten `tickByHand`, on
 * the same page.
 */
import { go, liveTick } from '#shell';
import { drawn } from './command-center/page.ts';
import { tickByHand } from './trading/by-hand.ts';

go('trading');
await drawn();

export async function ours() {
  liveTick();
  await drawn();
}

export async function plain() {
  tickByHand();
  await drawn();
}
