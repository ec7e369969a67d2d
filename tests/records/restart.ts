import { DB, XS } from '#records';

// Another test may have switched the storing off, which the browser remembers.
XS.persist = true;

/** The window closes, and another one opens. */
export async function restart(between?: () => void): Promise<void> {
  await DB.flush();
  between?.();
  DB.forget();
  await DB.read();
}
