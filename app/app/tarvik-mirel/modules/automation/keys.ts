/*
 * Makes the canvas usable from the keyboard. One listener handles keys pressed on a card: arrows
 * move it, Delete removes it, F2 leads to its title. The other catches Escape and Enter in the
 * settings and gives the focus back to the card. The last call adds these keys to the list of
 * shortcuts.
 */
import { $, A, S } from '#kit';
import { SHORTCUTS } from '#shell';
import { cardOf, showStep, takeStep } from './canvas.ts';
import { change } from './history.ts';
import { canDraw, stepOf } from './scheme.ts';

/** How far apart the dots of the canvas are. */
const DOTS = 22;

const ARROWS: Record<string, readonly [x: number, y: number] | undefined> = {
  ArrowLeft: [-DOTS, 0],
  ArrowRight: [DOTS, 0],
  ArrowUp: [0, -DOTS],
  ArrowDown: [0, DOTS],
};

document.addEventListener('keydown', (event) => {
  const card = (event.target as Element).closest<HTMLElement>('.step');
  const step = stepOf(card?.dataset.id);
  if (!card || !step || event.ctrlKey || event.altKey || event.metaKey || !canDraw()) return;
  const by = ARROWS[event.key];
  if (by) {
    // The shared `part` makes a run of arrow presses one undo step and skips the redraw, since
    // `takeStep` moves the card itself. It also keeps to the canvas: from x = 10, ArrowLeft asks
    // for -12 and gets 0.
    change(() => takeStep(step)(step.x + by[0], step.y + by[1]), `${step.id} moved`);
    showStep(step.id);
  } else if (event.key === 'Delete') {
    // Only what is highlighted goes.
    if (step.id === S.wfSel) A.wfDel!(card);
  } else if (event.key === 'F2') {
    A.wfPick!(card);
    // Relies on `wfPick` having drawn this step's settings already.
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
    // Enter counts just in the title, so it still breaks lines in the text areas; Escape counts in
    // any field of the settings.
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
    ['Вернуть отменённое', 'Ctrl Y'],
  ],
]);
