/**
 * So long the work may hold up the page at a time, in milliseconds; keeping what it has changed takes as long again.
 * Nobody waits for a page that isn't in sight.
 */
const hold = (): number => (document.hidden ? 500 : 20);

/**
 * Does long work bit by bit, so that the page answers meanwhile. The work yields how far it is, in per cent, which `tell`
 * shows; when that returns false, the work is given up. Short work is done at once.
 */
export function bitByBit<R>(work: Iterator<number, R>, tell: (percent: number) => boolean, done: (result: R) => void) {
  const end = performance.now() + hold();
  for (;;) {
    const step = work.next();
    if (step.done) return done(step.value);
    if (performance.now() < end) continue;
    if (tell(step.value)) setTimeout(bitByBit, 0, work, tell, done);
    return;
  }
}
