import { afterFrame, refreshColors } from '#kit';
import { drawPulse } from './drawing.ts';
import { firstMinutes } from './first-minutes.ts';
import { PULSE, pulseStep, STEP } from './pulse.ts';

const canvases = document.getElementsByTagName('canvas');

let running = false;
let last = 0;
/** How much of the next sample's time has passed. */
let passed = 0;

/** Lets the pulse run for as long as a canvas marked `data-pulse` ("main", "mini" or "login") is on the page. */
export function pulseStart(): void {
  if (!running) afterFrame(begin);
  running = true;
}

/** The page is on the screen before its pulse, which takes longer to draw for the first time. */
function begin(): void {
  refreshColors();
  if (!PULSE.count) firstMinutes();
  requestAnimationFrame(move);
}

function move(time: number): void {
  if (!document.body.classList.contains('rm')) passed += (Math.min((time - last) / 1000, 0.12) * PULSE.speed) / STEP;
  last = time;
  for (; passed >= 1; passed--) pulseStep();
  PULSE.now = PULSE.count - 2 + passed;
  running = false;
  for (const canvas of canvases) {
    if (!canvas.dataset.pulse) continue;
    drawPulse(canvas);
    running = true;
  }
  if (running) requestAnimationFrame(move);
}
