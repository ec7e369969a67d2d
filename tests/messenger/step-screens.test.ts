/*
 * Makes one test of each process step: the persona of its role must have access to the step's
 * module, and a tab named by the step must exist there.
 */
import { expect, test } from 'vitest';
import '../page/whole.ts';
import { S } from '#kit';
import { FLOWS } from '#messenger/processes/processes.ts';
import { PER_BY } from '#roles/personas/personas.ts';
import { pMod } from '#roles/rights/levels.ts';
import { personaApply } from '#roles/switching/apply.ts';
import { MODS } from '#shell';

S.logged = true;

/**
 * Steps are counted from 1 in the test names.
 */
const steps = FLOWS.flatMap(({ id, steps: all }) => all.map((step, i) => ({ name: `${id} ${i + 1}`, ...step })));

test('there are forty steps', () => expect(steps).toHaveLength(40));

test.each(steps)('$name, $t: whoever does it can open its screen', ({ role, r: [module, tab] }) => {
  personaApply(role);
  expect(pMod(PER_BY()[role], module)).not.toBe('none');
  if (tab) expect(MODS[module]!.tabs.map(([id]) => id)).toContain(tab);
});
