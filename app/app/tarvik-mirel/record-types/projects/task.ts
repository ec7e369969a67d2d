/*
 * Registers the task type with `ent`, which gets its rows, form, list, board card, actions and
 * save hooks as one object. The predicates for done, mine and late are shared by the views, the
 * card, the action conditions and `prep`, so a change to one of them shows in each of these. The
 * two actions with code of their own send their change through `xEnter` by id and don't write to
 * the row themselves.
 */
import { ME, TASKS, type Task, TPRI, TSTAT } from '#data';
import { A, avs, dateStr, dDiff, EMPTY, fmtD, html, ic, type Markup, named, pill, tag, tile, toast } from '#kit';
import { can, ent, isChanged, xEnter, xForm, xGet, xSeqAll } from '#records';
import { currentProject } from './current.ts';

export const isDone = ({ st }: Task): boolean => st === 'done';
export const isMyTask = (r: Task): boolean => r.who === ME.name;
/**
 * A finished task is not late, whatever its date. Where `dDiff` gives nothing, the difference
 * counts as 0, so a task without a due date isn't late either.
 */
export const isLate = (r: Task): boolean => !isDone(r) && (dDiff(r.due) ?? 0) < 0;

/** How much of the checklist is done: "2/5". */
const steps = ({ cl }: Task): string => (cl.length ? `${cl.filter(({ d }) => d).length}/${cl.length}` : '');

// `taskCard`, `takeOver` and `postpone` are read while this call runs, above their own code. That
// works because function declarations are hoisted; as `const` arrows they would throw here.
ent<Task>({
  type: 'task',
  one: 'Задача',
  many: 'Задачи',
  acc: 'задачу',
  forms: ['задача', 'задачи', 'задач'],
  icon: 'listtodo',
  route: 'projects',
  tab: 'list',

  rows: () => TASKS,
  newId: () => xSeqAll('LM-', TASKS),
  tk: 't',
  sub: (r) => `${r.id} · ${xGet('project', r.pr)?.n ?? 'Без проекта'}`,
  lead: (r, size) => (isDone(r) ? tile('check', 'ok', size) : tile('listtodo', 'acc', size)),
  owner: (r) => r.who,
  blank: { p: 2, tags: [], cl: [] },

  fields: [
    { k: 't', l: 'Что нужно сделать', req: true, max: 140, w: 2 },
    {
      k: 'pr',
      l: 'Проект',
      t: 'ref',
      ref: 'project',
      // Whoever sees no projects has none to choose from.
      when: ({ pr }) => !!pr || can('project', 'view'),
      def: () => currentProject()?.id ?? '',
    },
    { k: 'who', l: 'Исполнитель', t: 'user', req: true, def: () => ME.name },
    { k: 'st', l: 'Статус', t: 'select', opts: TSTAT, req: true, def: 'todo' },
    { k: 'p', l: 'Приоритет', t: 'select', opts: TPRI, seg: true },
    { k: 'due', l: 'Срок', t: 'date', def: () => dateStr(3), due: true, doneIf: isDone },
    { k: 'est', l: 'Оценка, ч', t: 'number', min: 0 },
    { k: 'tags', l: 'Теги', t: 'tags', sugg: ['frontend', 'backend', 'mobile', 'ai', 'security', 'design'] },
    { k: 'cl', l: 'Чек-лист', t: 'check', w: 2 },
    { k: 'desc', l: 'Описание', t: 'textarea', w: 2, rows: 4, adv: true },
    { k: 'watch', l: 'Наблюдатели', t: 'users', adv: true },
  ],

  searchPh: 'Задача, номер, исполнитель или тег',
  cols: [
    { k: 't', w: 300, r: (r) => named(EMPTY, r.t, [r.id, steps(r)].filter(Boolean).join(' · ')) },
    'st',
    'who',
    'p',
    'due',
    { k: 'pr', hide: true },
    { k: 'est', hide: true },
    { k: 'tags', hide: true },
  ],
  sort: { k: 'due', dir: 'asc' },
  grpDef: 'st',
  views: [
    { id: 'mine', l: 'Мои', icon: 'user', f: isMyTask },
    { id: 'late', l: 'Просроченные', icon: 'alert', f: isLate },
    { id: 'hi', l: 'Высокий приоритет', f: (r) => r.p === 1 && !isDone(r) },
  ],
  bcard: taskCard,

  status: { k: 'st' },
  acts: [
    { l: 'Завершить', icon: 'check', cls: 'okfill', primary: true, to: 'done' },
    { l: 'Взять в работу', icon: 'play', primary: true, when: (r) => ['todo', 'backlog'].includes(r.st), to: 'doing' },
    { l: 'Назначить мне', icon: 'user', when: (r) => !isMyTask(r), run: takeOver },
    { l: 'Отложить на неделю', icon: 'clock', when: (r) => !isDone(r), run: postpone },
  ],

  prep(r, mode, changes) {
    // What is finished has nothing left to do, unless someone says so.
    const isFinished = isDone(r) && (mode === 'create' || (isChanged(changes, 'st') && !isChanged(changes, 'cl')));
    // Builds new items instead of ticking the old ones, so whoever still holds the former list
    // sees it unchanged.
    if (isFinished) r.cl = r.cl.map((item) => ({ ...item, d: true }));
  },
  onCreate({ who }, { quiet }) {
    if (who !== ME.name && !quiet) toast(`${who} получит уведомление о задаче`, 'info');
  },

  anew: ['due'],
  // A copy starts over: a checklist at 3/5 becomes 0/5. Only the text of each step is carried
  // over, so a new property of a step has to be added here to survive copying.
  dup(copy) {
    copy.cl = copy.cl.map(({ t }) => ({ t, d: false }));
  },
  file: 'задачи',
});

A.newTask = () => xForm('task');

/** A task on a board. */
export function taskCard(r: Task): Markup {
  // A priority that isn't in the list is shown as the second entry of `TPRI`.
  const [, label, tone] = TPRI.find(([p]) => p === r.p) ?? TPRI[1];
  return html`
    <div class="row"><b class="grow">${r.t}</b>${avs([r.who], 22)}</div>
    <div class="row">${tag(r.id)}${pill(label, tone)}</div>
    <div class="row muted">
      ${steps(r) && html`<span class="row num">${ic('sqcheck', 14)}${steps(r)}</span>`}
      <span class="grow"></span><span class="${isLate(r) && 'toned err'}">${fmtD(r.due, { rel: true })}</span>
    </div>`;
}

function takeOver({ id }: Task): void {
  xEnter('task', id, { who: ME.name }, () => 'Задача назначена на вас');
}

function postpone({ id, due }: Task): void {
  // The week is added to the old due date, not to today: due in 2 days becomes 9 days from now, 3
  // days overdue becomes 4 days from now. Without a date it is a week from today.
  const later = dateStr((dDiff(due) ?? 0) + 7);
  xEnter('task', id, { due: later }, () => `Срок перенесён на ${fmtD(later)}`);
}
