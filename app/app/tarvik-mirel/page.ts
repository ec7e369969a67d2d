import './shell/kit/styles.css';
import './shell/styles.css';
import './records/styles.css';
import './modules/styles.css';
import './assistant/styles.css';
import './roles/styles.css';
import './industries/styles.css';
import './trade/styles.css';
import './messenger/styles.css';
import './russia/styles.css';
import { afterFrame, bringLate } from '#kit';
import { xRedraw } from '#records';
import { boot } from '#shell';
import './record-types/index.ts';
import './modules/index.ts';
import './assistant/index.ts';
import './records/global/after-modules.ts';
import './roles/index.ts';
import './industries/index.ts';
import './trade/index.ts';
import './messenger/index.ts';
import './russia/index.ts';
import './phone/index.ts';
import './roles/switching/restore.ts';

async function start(): Promise<void> {
  // Only the built page has all parts at hand.
  if (!self.parts) await bringLate();
  // Whoever is quicker than what comes late brings it along.
  for (const type of ['pointerdown', 'keydown']) addEventListener(type, bringLate, { capture: true, once: true });
  await boot();
  await new Promise<void>(afterFrame);
  await bringLate();
  // What is late may have more to say on the screen.
  xRedraw();
}

/** Done when the page is there as a whole, with what comes after its first screen. */
export const whole = start();
