import { updateLive } from '#shell';
import { LM } from './lm.ts';

/** Asks the program around the page for a language model. */
export async function lmConnect(): Promise<void> {
  const fn = await globalThis.claude?.use?.('sample').catch(() => undefined);
  if (typeof fn === 'function') {
    LM.fn = fn;
    LM.state = 'on';
    const limits = await fn.limits?.().catch(() => undefined);
    LM.tools = Math.max(0, Number(limits?.tools?.maxCount) || 0);
  } else LM.state = 'off';
  updateLive();
}

LM.p = lmConnect();
