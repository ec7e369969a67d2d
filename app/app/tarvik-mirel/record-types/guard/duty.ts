import type { GuardShift } from '#data';
import { isCurrent } from '../today.ts';

/** Whether the guard has come, and the shift isn't over. */
export const hasCome = ({ st }: GuardShift): boolean => st === 'on' || st === 'late';

/** Whether the guard stands on the post now. */
export const isOnDuty = (r: GuardShift): boolean => hasCome(r) && isCurrent(r);
