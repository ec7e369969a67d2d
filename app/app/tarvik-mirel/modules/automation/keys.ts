import type { Step } from '#data';
import { $, A, S } from '#kit';
import { SHORTCUTS } from '#shell';
import { cardOf, showStep, takeStep } from './canvas.ts';
import { keepMoved } from './places.ts';
import { canDraw, stepOf } from './scheme.ts';

/** How far apart the dots of the canvas are. */
const DOTS = 22;

const ARROWS: Record<string, readonly [x: number, y: number] | undefined> = {
  ArrowLeft: [-DOTS, 0],
  ArrowRight: [DOTS, 0],
  ArrowUp: [0, -DOTS],
  ArrowDown: [0, DOTS],
};

/** Where a step stood before the arrows have moved it, and where they have left it. They are taken back together. */
let first: Pick<Step, 'id' | 'x' | 'y'> | undefined;
let last: typeof first;

function push(step: Step, [x, y]: readonly [x: number, y: number]): void {
  if (last?.id !== step.id || last.x !== step.x || last.y !== step.y) first = { ...step };
  takeStep(step)(step.x + x, step.y + y);
  last = { ...step };
  keepMoved([[step, first!]]);
  showStep(step.id);
}

document.addEventListener('keydown', (event) => {
  const card = (event.target as Element).closest<HTMLElement>('.step');
  const step = stepOf(card?.dataset.id);
  if (!card || !step || event.ctrlKey || event.altKey || event.metaKey || !canDraw()) return;
  const by = ARROWS[event.key];
  if (by) {
    push(step, by);
  } else if (event.key === 'Delete') {
    // Only what is highlighted goes.
    if (step.id === S.wfSel) A.wfDel!(card);
  } else if (event.key === 'F2') {
    A.wfPick!(card);
    const title = $<HTMLInputElement>('#stepTitle')!;
    title.focus();
    title.select();
  } else return;
  event.preventDefault();
});

/** Escape leads from the settings of a step back to it, and Enter from its title. */
document.addEventListener(
  'keydown',
  (event) => {
    const isDone = (event.target as Element).matches(event.key === 'Enter' ? '#stepTitle' : '.settings *');
    const card = S.wfSel && cardOf(S.wfSel);
    if (!['Escape', 'Enter'].includes(event.key) || !isDone || !card) return;
    event.stopPropagation();
    card.focus();
  },
  true,
);

SHORTCUTS.push([
  'В конструкторе',
  [
    ['Выбрать шаг', 'Enter'],
    ['Переименовать шаг и вернуться к нему', 'F2 Enter'],
    ['Сдвинуть шаг', '← → ↑ ↓'],
    ['Удалить выбранный шаг', 'Delete'],
  ],
]);
