import type { Workflow } from '#data';
import { nowT, toast } from '#kit';
import { type Later, xUpdate } from '#records';

/** What stands in place of the last run while somebody has a scenario run. */
const NOW = 'идёт сейчас';

export function runNow({ id, n }: Workflow): void {
  if (xUpdate('workflow', id, { last: NOW })?.length) toast(`Сценарий «${n}» запущен…`, 'info');
}

export const manualRun: Later<Workflow> = {
  ms: 1200,
  when: ({ last }) => last === NOW,
  run({ id, runs, ok }) {
    xUpdate('workflow', id, { runs: runs + 1, ok: runs ? ok : 100, last: nowT() });
    toast('Запуск завершён без ошибок за 1,8 с');
  },
};
