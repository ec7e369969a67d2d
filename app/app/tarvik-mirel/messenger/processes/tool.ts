/*
 * Gives the assistant a tool that describes a process step by step and, where the chat can show
 * screens, opens its diagram too. Importing the module is enough to register it.
 */
import { isOpen } from '#assistant/context/lines.ts';
import { TOOLS, textOf } from '#assistant/tools/registry.ts';
import { canShow, expectFree } from '#assistant/tools/screen.ts';
import '#assistant/tools/tools.ts';
import { running } from './answers.ts';
import { flowPW } from './process.ts';
import { FLOWS } from './processes.ts';
import { openFlow } from './shown.ts';

const ids = FLOWS.map(({ id }) => id).join(', ');

TOOLS.push({
  name: 'show_process',
  description: `Показывает схему сквозного процесса между отделами (${ids}): шаги, роли и где сейчас экземпляр.`,
  inputSchema: { type: 'object', properties: { flow: { type: 'string' } }, required: ['flow'] },
  execute(input, { step, chat }) {
    if (!isOpen('flows')) throw new Error('Раздел недоступен роли: flows');
    const flow = textOf(input.flow);
    const process = FLOWS.find(({ id }) => id === flow);
    // Naming the valid ids lets the caller try again with one of them. Both checks come before
    // anything is opened.
    if (!process) throw new Error(`Нет процесса ${flow}. Есть: ${ids}`);
    if (canShow(chat)) {
      expectFree();
      openFlow(flow);
    }
    const { n, lanes, steps } = process;
    step('split', `Смотрю процесс «${n}»`);
    // Takes the first running instance of this process. Without one, the answer has no "running"
    // key at all. Positions are told from 1, so i = 2 becomes current_step 3.
    const run = running().find((one) => one.flow === flow);
    return {
      process: n,
      steps: steps.map((one, i) => ({
        n: i + 1,
        dept: lanes[one.lane],
        who: one.auto ? 'автоматически' : flowPW(one),
        what: one.t,
        systems: one.sys.join(', '),
      })),
      ...(run && { running: { id: run.id, object: run.who, current_step: run.i + 1 } }),
    };
  },
});
