import type { Task } from '#data';
import { ENT, xCreate, xDefaults } from '#records';

/** Gives somebody an urgent task. */
export const assign = (t: string, who: string): Task =>
  xCreate('task', xDefaults(ENT.task!, { t, who, p: 1, pr: '' }), { silent: true, src: 'mirel' });
