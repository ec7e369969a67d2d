import { DB } from '#records';

/** The window closes, and another one opens. */
export async function restart(): Promise<void> {
  await DB.flush();
  DB.forget();
  await DB.read();
}
