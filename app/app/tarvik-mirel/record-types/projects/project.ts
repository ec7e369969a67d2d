/*
 * Registers the project as a record type and connects it with its business, its tasks and the
 * board. Health is normally set by hand, but `isLate` overrules it: a late project is held at
 * 'err', offers no other status, and gets its earlier health back when it is no longer late. Tasks
 * are not stored in the project; `tasksOf` finds them by their `pr` whenever they are needed. The
 * board learns which project to show through the shared `S.proj`.
 */
import { BIZ, BIZ_BY, ME, PH, PROJECTS, type Project, TASKS } from '#data';
import { bizTileOf, dateStr, dDiff, fmtD, html, type Markup, money, named, pillOf, prog, ring, S, stats } from '#kit';
import { ent, xdGenDoc, xNew, xOpen } from '#records';
import { go, MODS } from '#shell';
import { spentOf } from '../spent.ts';

/** The project's business, or the first when that is gone. */
export const bizOf = ({ biz }: Project) => BIZ_BY[biz] ?? BIZ[0];
const face = (r: Project, size: number): Markup => bizTileOf(bizOf(r), size);

function spentBar({ spent, budget, prog: done }: Project): Markup {
  // Compares the share of money used with the share of work done, allowing 10 points between them.
  // Spending 600 of 1000 is 60%: at 45% done it warns, at 50% it does not. The 1 stands in for an
  // empty budget to avoid dividing by zero.
  const used = (spent / (budget || 1)) * 100;
  return prog(used, used > done + 10 ? 'warn' : 'acc', true, 'Израсходовано из бюджета');
}

/**
 * A project at 100% is never late, whatever its date.
 */
const isLate = ({ due, prog }: Project): boolean => prog < 100 && dDiff(due)! < 0;

ent<Project>({
  type: 'project',
  one: 'Проект',
  many: 'Проекты',
  forms: ['проект', 'проекта', 'проектов'],
  g: 'm',
  icon: 'kanban',
  route: 'projects',
  tab: 'portfolio',

  rows: () => PROJECTS,
  newId: 'pr',
  tk: 'n',
  sub: (r) => `${bizOf(r).name} · срок ${fmtD(r.due)}`,
  lead: face,
  owner: (r) => r.owner,
  bizK: 'biz',

  fields: [
    { k: 'n', l: 'Название', req: true, max: 100, w: 2 },
    { k: 'biz', l: 'Бизнес', t: 'biz', req: true, noAll: true, def: () => (S.biz === 'all' ? 'tech' : S.biz) },
    { k: 'owner', l: 'Руководитель проекта', t: 'user', req: true, def: () => ME.name },
    { k: 'due', l: 'Срок', t: 'date', req: true, def: () => dateStr(60), due: true, doneIf: (r) => r.prog >= 100 },
    { k: 'health', l: 'Состояние', t: 'select', opts: PH, req: true, def: 'ok' },
    { k: 'budget', l: 'Бюджет', t: 'money', min: 0 },
    { k: 'spent', l: 'Израсходовано', t: 'money', min: 0 },
    { k: 'prog', l: 'Готовность', t: 'range', def: 0 },
    { k: 'team', l: 'Команда, человек', t: 'number', min: 1, def: 3 },
    { k: 'desc', l: 'Цель проекта', t: 'textarea', w: 2, adv: true },
  ],

  cols: [
    { k: 'n', w: 280, r: (r) => named(face(r, 28), r.n, bizOf(r).name) },
    'owner',
    'prog',
    'due',
    'health',
    {
      k: 'budget',
      w: 208,
      r: (r) => spentOf(r, spentBar(r)),
    },
    { k: 'team', hide: true },
  ],
  sort: { k: 'due', dir: 'asc' },
  views: [
    { id: 'risk', l: 'Под риском', icon: 'alert', f: (r) => r.health !== 'ok' },
    { id: 'mine', l: 'Мои', f: (r) => r.owner === ME.name },
  ],
  card: (r) => html`
    ${named(face(r, 36), r.n, r.owner)}
    ${prog(r.prog, r.health === 'ok' ? 'acc' : r.health, false, 'Готовность')}
    <div class="row">${pillOf(PH, r.health)}<span class="grow"></span><span class="muted">до ${fmtD(r.due)}</span></div>`,

  status: { k: 'health', next: (r) => (isLate(r) ? [] : PH.map(([id]) => id)) },
  acts: [
    { l: 'Открыть доску', icon: 'kanban', primary: true, perm: 'view', desktop: true, when: () => !!MODS.projects, run: openBoard },
    { l: 'Добавить задачу', makes: 'task', icon: 'plus', primary: true, run: ({ id }) => xNew('task', { pr: id }) },
    { l: 'Mirel: отчёт по проекту', icon: 'spark', run: report },
  ],

  prep(r, mode) {
    if (mode === 'create') r.start = dateStr(0);
    // Empty amounts become 0, so that the sums and comparisons made with them elsewhere work on
    // numbers.
    r.budget ||= 0;
    r.spent ||= 0;
    r.prog ||= 0;
  },
  now(r) {
    // `before` remembers the health from when the project was on time. It is set once: on later
    // runs `??` keeps it, or 'err' would overwrite it. A project at 'warn' becomes 'err' with
    // `before` 'warn', and returns to 'warn' when its date is put off.
    if (isLate(r)) return { health: 'err', before: r.before ?? r.health };
    return r.before ? { health: r.before, before: undefined } : {};
  },
  // Without a budget there is no limit to check, and spending exactly the budget is allowed.
  check: ({ budget, spent }) => (budget && spent > budget ? { spent: 'Расходы больше бюджета: проверьте цифры или увеличьте бюджет' } : {}),

  overview(r) {
    const tasks = tasksOf(r);
    const done = tasks.filter(({ st }) => st === 'done').length;
    // The number of finished tasks is added only when there are some: "12, готово 5", but plain
    // "12" for none.
    const figures = stats([
      ['Срок', fmtD(r.due)],
      ['Бюджет', money(r.budget)],
      ['Израсходовано', money(r.spent)],
      ['Задач', done ? `${tasks.length}, готово ${done}` : tasks.length],
    ]);
    return html`<div class="row" style="gap:20px">${ring(r.prog, 64, 6, 'var(--accent)')}<div class="grow">${figures}</div></div>`;
  },
  deleteNote(projects) {
    // Takes the tasks of all projects being deleted together, leaving out the finished ones.
    const open = projects.flatMap(tasksOf).filter(({ st }) => st !== 'done');
    // With no open tasks this gives 0, which is falsy, in place of a note.
    return open.length && `Скроются и открытые задачи: ${open.length}.`;
  },
  related: (r) => [{ t: 'task', rows: tasksOf(r), add: { pr: r.id } }],
  docs: [{ l: 'Mirel: статус-отчёт', name: ({ n }) => `Статус_${n.replace(/[^\wа-яё]+/gi, '_').slice(0, 40)}.pdf` }],

  began: 'start',
  anew: ['due', 'prog', 'spent'],
  file: 'проекты',
});

/**
 * Being a const below the `ent` call, it can only be used by callbacks that run after the module
 * has loaded.
 */
const tasksOf = ({ id }: Project) => TASKS.filter(({ pr }) => pr === id);

export function openBoard({ id }: Pick<Project, 'id'>): void {
  // Has to be set before the move, as the board's project is looked up from it by
  // `currentProject`.
  S.proj = id;
  go('projects', 'board');
}

/** Opens the project's files, where the assistant prepares the report. */
function report({ id }: Project): void {
  xOpen('project', id, { tab: 'files' });
  xdGenDoc('project', id, 0);
}
