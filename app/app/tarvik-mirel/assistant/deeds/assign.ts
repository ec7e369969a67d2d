import { ME, type Task } from '#data';
import { toast } from '#kit';
import { ENT, xCreate, xDefaults, xRows } from '#records';
import type { Deed } from '#shell';
import { deed, toRecord } from './deed.ts';

type Given = Pick<Task, 't' | 'who'> & Partial<Task>;

/** Gives somebody an urgent task, which belongs to no project. */
export const giveTask = (task: Given): Task =>
  xCreate('task', xDefaults(ENT.task!, { p: 1, pr: '', ...task }), { quiet: true, src: 'mirel' });

/** Gives somebody a task, unless they are still at it. */
export const giving = (taskFor: (about: string) => Given): Deed =>
  deed({
    may: () => ['task', 'create'],
    idle(about) {
      const { t, who } = taskFor(about);
      const known = xRows('task').find((task) => task.t === t && task.who === who && task.st !== 'done');
      return known && [`Задача ${known.id} уже поставлена`, toRecord('task', known.id)];
    },
    run(about) {
      const { id, who } = giveTask(taskFor(about));
      toast(`Задача ${id} создана${who === ME.name ? '' : `, её выполнит ${who}`}`, 'ok', toRecord('task', id));
    },
  });
