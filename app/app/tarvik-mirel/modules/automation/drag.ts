import { clamp, swallowClicks } from '#kit';
import { refresh } from '#shell';
import { takeStep } from './canvas.ts';
import { change } from './history.ts';
import { canDraw, stepOf } from './scheme.ts';

/** How far the pointer moves before a press becomes a drag. */
const START = 4;

/** How near its edge the canvas scrolls by itself, and by how much a frame at most. */
const NEAR = 40;
const SPEED = 10;

document.addEventListener('pointerdown', (press) => {
  const card = (press.target as Element).closest<HTMLElement>('.step');
  const step = stepOf(card?.dataset.id);
  if (!card || !step || press.button !== 0 || !press.isPrimary || !canDraw()) return;
  const plane = card.parentElement!;
  const area = plane.parentElement!;
  const { x: homeX, y: homeY } = step;
  const { scrollLeft, scrollTop } = area;
  const focused = document.activeElement as HTMLElement;

  /** Where the pointer is on the plane, however that is scrolled and zoomed. */
  const onPlane = ({ clientX, clientY }: PointerEvent) => {
    const { left, top } = plane.getBoundingClientRect();
    return [(clientX - left) / plane.currentCSSZoom, (clientY - top) / plane.currentCSSZoom];
  };
  const [gripX, gripY] = onPlane(press);
  let pointer = press;
  let move: ReturnType<typeof takeStep> | undefined;
  let frame = 0;

  const follow = () => {
    const [x, y] = onPlane(pointer);
    move!(homeX + x - gripX, homeY + y - gripY);
  };
  /** How much the canvas scrolls in a direction: the more the nearer its edge is, but not where the step was taken. */
  const pull = (at: number, from: number, low: number, high: number) =>
    (clamp(at - Math.min(from, low + NEAR), -NEAR, 0) + clamp(at - Math.max(from, high - NEAR), 0, NEAR)) *
    (SPEED / NEAR);
  /** Once a frame, since the canvas may also move under a pointer that rests. */
  const go = () => {
    if (!card.isConnected) return end();
    const { left, right, top, bottom } = area.getBoundingClientRect();
    area.scrollBy(pull(pointer.clientX, press.clientX, left, right), pull(pointer.clientY, press.clientY, top, bottom));
    follow();
    frame = requestAnimationFrame(go);
  };

  const watch = new AbortController();
  const { signal } = watch;
  const end = () => {
    watch.abort();
    cancelAnimationFrame(frame);
  };
  document.addEventListener(
    'pointermove',
    (event) => {
      pointer = event;
      if (move || Math.hypot(event.clientX - press.clientX, event.clientY - press.clientY) < START) return;
      // The press has taken the focus, and only selecting the step should.
      card.blur();
      focused.focus({ preventScroll: true });
      move = takeStep(step);
      go();
    },
    { signal },
  );
  for (const type of ['pointerup', 'pointercancel'] as const)
    document.addEventListener(
      type,
      (event) => {
        end();
        if (!move || !card.isConnected) return;
        if (type === 'pointerup') pointer = event;
        // Letting go doesn't select the step.
        swallowClicks(60);
        move(homeX, homeY);
        change(follow);
      },
      { signal },
    );
  addEventListener(
    'keydown',
    (event) => {
      if (event.key !== 'Escape' || !move) return;
      event.stopPropagation();
      end();
      move(homeX, homeY);
      refresh();
      area.scrollTo(scrollLeft, scrollTop);
      addEventListener('pointerup', () => swallowClicks(60), { capture: true, once: true });
    },
    { capture: true, signal },
  );
});
