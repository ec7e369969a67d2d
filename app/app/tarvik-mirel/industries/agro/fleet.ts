import { MACH } from '#data';
import { keptTable } from '#records';

/** Changes where a machine is and how it stands. */
export const setMachine = keptTable('machines', MACH, 'id');
