import type { ProcessRun } from '#data';
import { $, A, eachUser, S } from '#kit';
import { go } from '#shell';
import type { Process } from './process.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The id of the process whose diagram is shown. */
    flowSel: Process['id'];
    /** The id of the run that is shown there; without one, the latest that isn't finished. */
    flowRun: ProcessRun['id'] | null;
    /** The step that is chosen there; without one, that to which the run has come. */
    flowNode: number | null;
  }
}

/** Chooses what the diagram shows: a process, and one of its runs. */
export function chooseFlow(flow: Process['id'], run: ProcessRun['id'] | null = null): void {
  Object.assign(S, { flowSel: flow, flowRun: run, flowNode: null });
}

// The most common one. The processes themselves come later.
eachUser(() => chooseFlow('o2c'));

/** Scrolls the diagram, where it is open, to the chosen step: it goes along with its run. */
export const showChosen = (): void => $('.flow .on')?.scrollIntoView({ block: 'nearest' });

/** Opens the diagram of a process, with one of its runs. */
export function openFlow(flow: Process['id'], run?: ProcessRun['id']): void {
  chooseFlow(flow, run);
  go('flows', 'map');
}

A.flowMap = ({ dataset: { id, run } }) => openFlow(id!, run);
