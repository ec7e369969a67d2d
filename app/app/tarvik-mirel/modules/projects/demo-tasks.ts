import { ME, PEOPLE, type Project, TASKS, type Task, TPRI, TSTAT } from '#data';
import { dateStr, hashStr, rnd } from '#kit';
import { bizOf } from '#record-types/projects/project.ts';
import { DB, demoValue, freeId, xGet, xMeta } from '#records';
import { markSeeded } from '#records/engine/demo-past.ts';
import { remember } from '#records/storage/unsaved.ts';

const TASK_TPL = [
  'Собрать требования и согласовать объём',
  'Подготовить смету и график',
  'Найти подрядчиков',
  'Запустить пилот',
  'Обучить команду',
  'Провести приёмку',
  'Подготовить отчёт для руководства',
  'Настроить интеграции',
];

/** The tasks of projects in which nobody has changed any yet. */
const untouched = new Map<string, readonly Task[]>();

/** The projects in which somebody has: they get no others, also when none is left. */
const planned = demoValue<string[]>('planned', []);

/** Gives a project that is shown without any task its first ones, the same at every start. */
export function ensureTasks(project: Project): void {
  const { id, biz, owner } = project;
  if (TASKS.some(({ pr }) => pr === id) || planned.get().includes(id)) return;
  const next = rnd(hashStr(id));
  const people = PEOPLE.filter((one) => one.biz === biz || one.name === owner);
  const first = TASKS.length;
  for (const [i, t] of TASK_TPL.entries()) {
    // More than a task needs, so that the others stay the same when it gets a further field.
    const [st, who, p, due] = Array.from({ length: 6 }, next);
    TASKS.push({
      id: freeId('task', `${id.toUpperCase().replace('PR', 'P')}-${10 + i}`),
      t,
      pr: id,
      st: TSTAT[Math.floor(st * TSTAT.length)][0],
      who: people[Math.floor(who * people.length)]?.name ?? ME.name,
      p: TPRI[Math.floor(p * TPRI.length)][0],
      due: dateStr(Math.floor(due * 30) - 5),
      tags: [bizOf(project).name.replace('Tarvik ', '').toLowerCase()],
      cl: [],
    });
  }
  const tasks = TASKS.slice(first);
  untouched.set(id, tasks);
  markSeeded(tasks);
  remember();
}

/** To look at them stores nothing. The first change stores them all, since a project that has any task gets no others. */
DB.save.wrap((inner) => (type, id, fields) => {
  const r = type === 'task' ? xGet('task', id) : null;
  if (r?.pr && !planned.get().includes(r.pr)) planned.set([...planned.get(), r.pr]);
  for (const [pr, tasks] of untouched) {
    if (!r || (r.pr !== pr && !tasks.includes(r))) continue;
    untouched.delete(pr);
    for (const one of tasks) {
      xMeta('task', one.id);
      inner('task', one.id);
    }
  }
  inner(type, id, fields);
});
