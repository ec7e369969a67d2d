import { ME, type Plan, WF_TPL, WORKFLOWS, type Workflow, type WorkflowStep } from '#data';
import { S, toast } from '#kit';
import { can, DB, demoValue, xCreate, xGet } from '#records';
import { go } from '#shell';

/** What is on the canvas: the steps of an automation, or of one that is yet to be saved. */
export interface Scheme extends Plan {
  /** The automation's id, once there is one. */
  id?: string;
  /** What an automation made of it will be called. */
  n: string;
  /** How it was last kept, if somebody has changed it. */
  plan?: Plan;
  /** Whether its steps have found their places; for that there has to be a canvas. */
  placed?: boolean;
  /** The steps that the last test run has come to, and whether it still goes on. */
  ran: string[];
  runs?: boolean;
  /** How it stood before each change, and before each that was taken back; and what the last change was part of. */
  past: Moment[];
  undone: Moment[];
  part?: string;
}

/** How a scheme stood, and which step was selected. */
export interface Moment {
  plan: Plan;
  selected: string | null;
}

declare module '#kit/state/state.ts' {
  interface State {
    wf: Scheme | null;
    /** The id of the selected step. */
    wfSel: string | null;
  }
}

S.wf = null;
S.wfSel = null;

type Source = Pick<Scheme, 'id' | 'n' | 'plan'>;

/** The scheme that belongs to no automation, and the id of the automation that was on the canvas last. */
const draft = demoValue<Source | null>('scheme', null);
const last = demoValue<string | null>('automation', null);

/** Schemes by how they were kept: whoever comes back to one finds its history, too. */
const kept = new WeakMap<Plan, Scheme>();

/** Puts an automation on the canvas: with its own steps, or with those with which every one begins. */
export function wfLoad(source: Source, selected?: string): Scheme {
  const before = S.wf ?? draft.get();
  // What was drawn there and belongs to none yet isn't lost.
  if (before && !before.id && before.plan?.nodes.length && can('workflow', 'create'))
    toast(`Сценарий «${wfSave().n}» сохранён`, 'info');
  return put(source, selected);
}

function put({ id, n, plan }: Source, selected = 'n2'): Scheme {
  const { nodes, edges } = structuredClone(plan) ?? {
    nodes: WF_TPL.nodes.map((step) => ({ ...step, x: 0, y: 0, set: {} })),
    edges: WF_TPL.edges,
  };
  const known = plan && kept.get(plan);
  S.wf = known ?? { id, n, plan, nodes, edges, placed: !!plan, ran: [], past: [], undone: [] };
  S.wfSel = selected;
  if (id) last.set(id);
  return S.wf;
}

DB.reset.wrap((inner) => () => {
  inner();
  S.wf = null;
});

/** The automation on the canvas; a new one is none until it is saved. */
export const automation = (): Workflow | null => xGet('workflow', theScheme().id);

/** The scheme on the canvas, as its automation has it by now: at first the one that was there last, or else the first. */
export function theScheme(): Scheme {
  const { wf } = S;
  const workflow = xGet('workflow', wf?.id);
  if (wf && (!wf.id || (workflow && workflow.plan === wf.plan))) return wf;
  return put(
    (wf ? workflow : draft.get()) ??
      xGet('workflow', last.get()) ??
      xGet('workflow', 'w1') ??
      WORKFLOWS[0] ?? { n: 'Новый сценарий' },
  );
}

/** Keeps a scheme that somebody has changed. */
export function keepScheme(): void {
  const scheme = theScheme();
  const { id, n, nodes, edges } = scheme;
  const plan = structuredClone({ nodes, edges });
  scheme.plan = plan;
  kept.set(plan, scheme);
  const workflow = xGet('workflow', id);
  if (workflow) {
    workflow.plan = plan;
    DB.save('workflow', id, ['plan']);
  } else if (!id) draft.set({ n, plan });
}

/** The automation on the canvas. A new scheme becomes one, switched off. */
export function wfSave(): Workflow {
  const known = automation();
  if (known) return known;
  const scheme = theScheme();
  keepScheme();
  const { n, nodes, plan } = scheme;
  const trig = nodes.find(({ type }) => type === 'trigger')?.title.trim() || 'Вручную';
  const made = xCreate('workflow', { n: n.trim() || 'Новый сценарий', trig, on: false, owner: ME.name, plan });
  scheme.id = made.id;
  draft.set(null);
  last.set(made.id);
  return made;
}

/** Whether the user may change what is on the canvas. */
export function canDraw(): boolean {
  const workflow = automation();
  return can('workflow', workflow ? 'edit' : 'create', workflow);
}

export const showBuilder = (): void => go('automation', 'builder');

export const stepOf = (id: string | null | undefined): WorkflowStep | undefined =>
  S.wf?.nodes.find((step) => step.id === id);
