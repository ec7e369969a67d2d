/** So many milliseconds long work may take before the page gets its turn. */
const HOLD = 4;

let turn = 0;

/** For long work that nobody has to wait for: called between its parts, so that it doesn't hold up the page. */
export async function giveWay(): Promise<void> {
  if (performance.now() < turn) return;
  await scheduler.postTask(() => {});
  turn = performance.now() + HOLD;
}
