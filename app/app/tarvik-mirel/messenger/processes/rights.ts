import { allow, mayChange, modDenial, PER, XS } from '#records';
import type { Step } from './process.ts';

/** Whether the user runs the processes. The owner who tries out the rights of a role only looks at them meanwhile. */
export const mayRun = (): boolean => mayChange('flows') && XS.asRole === null;

/** Whether the user may do a step: any for those who run the processes, and for all others those of their own role. */
export const mayDo = ({ role }: Step): boolean => mayRun() || PER()?.id === role;

/** `mayDo`, which also tells the user when the answer is no. */
export const guardStep = (step: Step): boolean =>
  allow(
    () => mayDo(step),
    () => modDenial('flows'),
  );
