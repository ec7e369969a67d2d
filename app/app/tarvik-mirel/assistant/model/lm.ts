import { store } from '#kit';
import { XS } from '#records';
import type { Sample, Tier } from './sample.ts';

/** Who answers: the model, in seconds or thoroughly, or this program from its own data. */
export type AnswerMode = Tier | 'demo';

/** What the assistant knows of its language model. */
export const LM = {
  fn: undefined as Sample | undefined,
  /** Denied access stays so until the page is reloaded. */
  state: 'wait' as 'wait' | 'on' | 'off' | 'denied',
  /** How many tools a question may bring. */
  tools: 0,
  mode: store.get<AnswerMode>('lmMode', 'quick'),
  /** Ends once it is known whether there is a model. */
  p: Promise.resolve(),
  /** Stops the answer that is being written. There is never more than one. */
  ctl: undefined as AbortController | undefined,
  get busy() {
    return !!this.ctl;
  },
};

/** Whether there is a model now. Working offline, there is none. */
export const lmState = (): typeof LM.state | 'offline' => (XS.offline ? 'offline' : LM.state);

/** Whether the model is asked now. */
export const lmLive = (): boolean => lmState() === 'on' && LM.mode !== 'demo';

/** Waits until it is known whether there is a model, though not for ever. */
export async function lmKnown(): Promise<void> {
  if (lmState() === 'wait') await Promise.race([LM.p, new Promise((done) => setTimeout(done, 2500))]);
}
