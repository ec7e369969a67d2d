import { closeDrawer, closeModal, closePop, DRAWER, isNarrow, mobileOn, POP, S, topModal } from '#kit';
import { mBack } from './navigation.ts';

// A phone has a key or a gesture of its own that leads back. Here it closes what lies on top, then leads to the screen
// before, and out of the page only where neither is left.

const isWhole = () => mobileOn() && isNarrow();

/** There has to be a step in the browser's history for it to take back. */
function step(): void {
  if (isWhole() && history.state !== 'phone') history.pushState('phone', '');
}

addEventListener('click', step, true);

addEventListener('popstate', () => {
  if (!isWhole()) return;
  if (POP) closePop();
  else if (topModal()) closeModal();
  else if (DRAWER) closeDrawer();
  else if (S.m.stack.length) mBack();
  else return;
  step();
});
