import { person } from '#data';
import { xGet } from '#records';

/** The founder's name. */
export const founder = (): string => person('u1').name;

/** The name of the HR director, or of the founder while nobody holds that post. */
export const hrHead = (): string => xGet('employee', 'u6')?.name ?? founder();
