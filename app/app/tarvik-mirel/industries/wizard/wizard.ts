import { A } from '#kit';
import { guard, guardFields } from '#records';
import { closeAll } from '#shell';
import { business } from './business.ts';
import { connections } from './connections.ts';
import './create.ts';
import { modules } from './modules.ts';
import { roles } from './roles.ts';
import { begin, dropEntered, isEntered, WZ } from './state.ts';
import { openWizard, STEPS, showStep } from './steps.ts';
import { summary } from './summary.ts';

STEPS.push(business, modules, roles, connections, summary);

/** Leads through opening a new business, from a template or from the one for cafés. */
export function bizWizard(template?: string, name?: string): void {
  if (!guard('biz', 'create')) return;
  closeAll();
  begin(template, name);
  // Whatever else closes the wizard, what was entered is there the next time.
  guardFields(openWizard(), isEntered, dropEntered);
}

A.bizWizard = ({ dataset: { t } }) => bizWizard(t);

A.wzPrev = () => showStep(WZ.i - 1);

A.wzStep = ({ dataset: { v } }) => showStep(Number(v));

A.wzNext = () => {
  if (STEPS[WZ.i].isComplete?.() ?? true) showStep(WZ.i + 1);
};
