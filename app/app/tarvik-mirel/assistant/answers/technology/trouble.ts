/*
 * Puts a server's condition into a few words for the lists in other answers: a fixed phrase if it
 * is down or off, otherwise its heaviest load.
 */
import type { Server } from '#data';

const LOADS = [
  ['ram', 'память'],
  ['disk', 'диск'],
  ['cpu', 'процессор'],
] as const;

/** What is wrong with a server. */
export function trouble(server: Server): string {
  // These states return before the loads are compared, so no percentage is shown for such a
  // server.
  if (server.st === 'err') return 'не отвечает';
  if (server.st === 'mute') return 'выключен';
  // The highest load wins: memory 71, disk 93.4 and processor 40 give "диск 93%". On a tie the
  // order of `LOADS` decides, memory first. `toSorted` copies, which keeps that shared order
  // intact between calls.
  const [[key, name]] = LOADS.toSorted(([a], [b]) => server[b] - server[a]);
  return `${name} ${Math.round(server[key])}%`;
}
