import { ACCESS_LOG, type AccessEntry } from '#data';
import { hhmm } from '#kit';

/** So many entries the access log has at most. */
const SIZE = 60;

/** Writes to the access log who has passed a door, or was refused there. */
export function guardLog(who: string, door: string, direction: string, result: AccessEntry[4] = 'ok'): void {
  ACCESS_LOG.unshift([hhmm(new Date()), who, door, direction, result]);
  ACCESS_LOG.length = Math.min(ACCESS_LOG.length, SIZE);
}
