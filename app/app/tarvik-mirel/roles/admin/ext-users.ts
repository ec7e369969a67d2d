import { EXT_USERS } from '#data';
import { keptTable } from '#records';

/** Changes a partner's user, or adds one. */
export const setExtUser = keptTable('extUsers', EXT_USERS, 'id');
