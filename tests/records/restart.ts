import { DB } from '#records';

/** The window closes, and another one opens. */
export async function restart(between?: () => void): Promise<void> {
  await DB.flush();
  between?.();
  DB.forget();
  await DB.read();
}
