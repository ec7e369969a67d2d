import { liveTick } from '#shell';
import { drawn } from './command-center/page.ts';

export async function ours() {
  liveTick();
  await drawn();
}

/** An empty frame. */
export const plain = drawn;
