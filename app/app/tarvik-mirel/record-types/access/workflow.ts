/*
 * Registers automation scenarios with their trigger, owner and run figures. A manual start marks
 * `last` as running; `manualRun`, attached under `later`, recognises that mark, counts the run and
 * puts the time in its place. Steps are arranged elsewhere: another module can fill
 * `showInBuilder`, and until then the builder is neither offered nor opened.
 */
import { ME, WF_TRIG, WORKFLOWS, type Workflow } from '#data';
import { closeDrawer, fmx, html, type Markup, named, slot, tile, toast } from '#kit';
import { ent, freshId, xUpdate } from '#records';
import { manualRun, runNow } from './manual-run.ts';

/** Opens a scenario where its steps are arranged, once there is such a place. */
export const showInBuilder = slot<(workflow: Workflow) => void>();

/**
 * Shared by the record's icon and the name column, so both show the same colour for on and off.
 */
const lead = ({ on }: Workflow, size: number): Markup => tile('flow', on ? 'acc' : 'mute', size);

ent<Workflow>({
  type: 'workflow',
  one: 'Сценарий',
  many: 'Сценарии',
  forms: ['сценарий', 'сценария', 'сценариев'],
  g: 'm',
  icon: 'flow',
  route: 'automation',
  tab: 'list',
  noImport: true,

  rows: () => WORKFLOWS,
  newId: () => freshId('w'),
  tk: 'n',
  sub: (r) => `Триггер: ${r.trig}`,
  lead,
  owner: (r) => r.owner,

  fields: [
    { k: 'n', l: 'Название', req: true, max: 100, w: 2 },
    {
      k: 'trig',
      l: 'Триггер',
      t: 'select',
      // Adds the record's own trigger, so that one outside WF_TRIG isn't lost when the form opens.
      // The set removes it if it is listed already, and the filter removes the empty one of a new
      // record: A and B with trigger C give A, B, C; with trigger B they stay A, B.
      opts: (r) => [...new Set([...WF_TRIG, r.trig])].filter(Boolean),
      req: true,
      def: 'Новая сделка в CRM',
    },
    { k: 'on', l: 'Состояние', t: 'bool', on: 'Включён', off: 'Выключен', def: false },
    { k: 'owner', l: 'Владелец', t: 'user', def: () => ME.name },
    { k: 'desc', l: 'Что должно происходить', t: 'textarea', w: 2, ph: 'Когда… тогда…' },
    { k: 'runs', l: 'Запусков', t: 'number', ro: true },
    { k: 'ok', l: 'Успешных, %', t: 'pct', ro: true },
    { k: 'last', l: 'Последний запуск', ro: true, nolog: true },
  ],

  cols: [
    { k: 'n', w: 320, r: (r) => named(lead(r, 30), r.n, r.trig) },
    'on',
    { k: 'runs', r: (r) => fmx(r.runs) },
    { k: 'ok', r: ({ runs, ok }) => (runs ? html`<b class="${ok < 97 && 'px-down'}">${fmx(ok)}%</b>` : '—') },
    'last',
    'owner',
  ],
  sort: { k: 'runs', dir: 'desc' },
  views: [
    { id: 'on', l: 'Включённые', f: (r) => r.on },
    { id: 'off', l: 'Выключенные', f: (r) => !r.on },
  ],

  acts: [
    { l: 'Открыть конструктор', icon: 'flow', cls: 'pri', primary: true, desktop: true, when: () => !!showInBuilder.now, run: openBuilder },
    { l: 'Запустить вручную', icon: 'play', primary: true, run: runNow },
    {
      l: 'Включить',
      icon: 'zap',
      primary: true,
      // Opposite of the condition for switching off, so one of the two is offered at a time.
      when: (r) => !r.on,
      run({ id }) {
        xUpdate('workflow', id, { on: true });
        toast('Сценарий включён');
      },
    },
    {
      l: 'Выключить',
      icon: 'pause',
      when: (r) => r.on,
      run({ id }) {
        xUpdate('workflow', id, { on: false });
        toast('Сценарий выключен', 'info');
      },
    },
  ],

  later: { manualRun },

  prep(r, mode) {
    // Zero runs make the success column show a dash instead of 0%. The first manual run then sets
    // `ok` to 100, and later ones leave it alone.
    if (mode === 'create') Object.assign(r, { runs: 0, ok: 0, last: 'не запускался' });
  },
  onCreate(r, { quiet }) {
    const action = { label: 'Конструктор', fn: () => openBuilder(r), ms: 7000 };
    // Stays silent for quiet creation, without a builder, and for a record that already has a
    // plan, such as a copy that took its steps along.
    if (!quiet && showInBuilder.now && !r.plan) toast('Сценарий создан. Откройте конструктор, чтобы настроить шаги', 'info', action);
  },

  anew: ['on'],
  copied: ['plan'],
});

/**
 * Reads the slot at the moment of the call, so the builder may register after this type does. With
 * the slot empty the drawer just closes.
 */
function openBuilder(workflow: Workflow): void {
  closeDrawer();
  showInBuilder.now?.(workflow);
}
