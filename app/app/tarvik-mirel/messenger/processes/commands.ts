/*
 * Offers walks through the processes outside their own section, as a deed for the assistant's
 * buttons and as one command for each process. Both start the walk through `walk`, and both are
 * withheld from users who are denied the section.
 */
import { deed } from '#assistant/deeds/deed.ts';
import { runFor } from '#kit';
import { modDenial, xModDenied } from '#records';
import { cmdItems, command, DO } from '#shell';
import type { Process } from './process.ts';
import { FLOWS } from './processes.ts';

const walk = runFor('flowWalk');

// A button of an answer names the process: "do:walk:hire".
DO.walk = deed({
  idle: () => xModDenied('flows') && [modDenial('flows')],
  run: (id) => walk({ id }),
});

const walking = (process: Process) =>
  command(
    'Процессы',
    'split',
    `Пройти по ролям: ${process.n}`,
    'Процесс',
    () => walk(process),
    `сквозной процесс роли ${process.lanes.join(' ')}`,
  );

// The right is tested whenever the list is asked for, so a change of role shows in it.
cmdItems.wrap((inner) => () => [...inner(), ...(xModDenied('flows') ? [] : FLOWS.map(walking))]);
