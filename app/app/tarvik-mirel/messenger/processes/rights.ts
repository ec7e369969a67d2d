import { allow, mayChange, modDenial, PER } from '#records';
import type { Step } from './process.ts';

/** Whether the user may do a step: any for those who run the processes, and for all others those of their own role. */
export const mayDo = ({ role }: Step): boolean => mayChange('flows') || PER()?.id === role;

/** `mayDo`, which also tells the user when the answer is no. */
export const guardStep = (step: Step): boolean =>
  allow(
    () => mayDo(step),
    () => modDenial('flows'),
  );
