import { afterFrame, refreshColors } from '#kit';
import { drawPulse, fitPulse, GLIDE } from './drawing.ts';
import { firstMinutes } from './first-minutes.ts';
import { PULSE, pulseStep, STEP } from './pulse.ts';

/** The canvases that somebody can see. Without any, the pulse rests. */
const seen = new Set<HTMLCanvasElement>();

const sight = new IntersectionObserver((changes) => {
  for (const { target, isIntersecting } of changes)
    seen[isIntersecting ? 'add' : 'delete'](target as HTMLCanvasElement);
  beat();
});

const sizes = new ResizeObserver((changes) => {
  for (const { target } of changes) fitPulse(target as HTMLCanvasElement);
});

let ready = false;
let next: ReturnType<typeof setTimeout> | undefined;
let last = 0;

/** Brings the canvases marked `data-pulse` ("main", "mini" or "login") to life. Call it when there may be new ones. */
export function pulseStart(): void {
  if (ready) watch();
  // The page is on the screen before its pulse, which takes longer to draw for the first time.
  else afterFrame(begin);
}

function begin(): void {
  if (!ready) refreshColors();
  if (!PULSE.count) firstMinutes();
  ready = true;
  watch();
}

function watch(): void {
  for (const canvas of document.querySelectorAll<HTMLCanvasElement>('canvas[data-pulse]')) {
    sight.observe(canvas);
    sizes.observe(canvas, { box: 'device-pixel-content-box' });
  }
}

/** Adds the samples that are due and shows them, again and again. */
function beat(): void {
  clearTimeout(next);
  if (!seen.size) return;
  // A hidden page shows no frames.
  if (document.hidden) {
    requestAnimationFrame((time) => {
      last = time;
      beat();
    });
    return;
  }
  const time = performance.now();
  // A stopped pulse has a speed of next to nothing.
  PULSE.pace = document.body.classList.contains('rm') ? 0 : Math.floor(PULSE.speed) / 1000;
  PULSE.passed += (Math.min(time - last, 1000) * PULSE.pace) / STEP;
  last = time;
  for (; PULSE.passed >= 1; PULSE.passed--) pulseStep();
  let samples = GLIDE - (PULSE.count % GLIDE);
  for (const canvas of seen) {
    drawPulse(canvas);
    if (canvas.dataset.pulse !== 'mini') samples = 1;
  }
  // Texts on a canvas need the layout of the page, which is made once a frame, after all that changes it.
  const draw = () => (document.hidden ? beat() : requestAnimationFrame(beat));
  next = setTimeout(draw, Math.min(((samples - PULSE.passed) * STEP) / PULSE.pace, 1000));
}
