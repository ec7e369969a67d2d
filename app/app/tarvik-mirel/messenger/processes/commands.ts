import { deed } from '#assistant/deeds/deed.ts';
import { element, html, run } from '#kit';
import { modDenial, xModDenied } from '#records';
import { cmdItems, command, DO } from '#shell';
import type { Process } from './process.ts';
import { FLOWS } from './processes.ts';

const walk = (flow: Process['id']) => run('flowWalk', element(html`<i data-id="${flow}"></i>`));

// A button of an answer names the process: "do:walk:hire".
DO.walk = deed({
  idle: () => xModDenied('flows') && [modDenial('flows')],
  run: walk,
});

const walking = ({ id, n, lanes }: Process) =>
  command(
    'Процессы',
    'split',
    `Пройти по ролям: ${n}`,
    'Процесс',
    () => walk(id),
    `сквозной процесс роли ${lanes.join(' ')}`,
  );

cmdItems.wrap((inner) => () => [...inner(), ...(xModDenied('flows') ? [] : FLOWS.map(walking))]);
