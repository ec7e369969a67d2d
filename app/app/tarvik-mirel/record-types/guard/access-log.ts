import { ACCESS_LOG, type AccessEntry } from '#data';
import { daily, hhmm, today0 } from '#kit';
import { demoValue, layOver } from '#records';

/** So many entries the access log has at most. */
const SIZE = 60;

/** What people have caused, with its moment: guests let in or refused, beginnings of shifts. */
const kept = demoValue<{ at: number; entry: AccessEntry }[]>('accessLog', []);

/** Who has passed a turnstile by the way today. */
const passers: AccessEntry[] = daily(() => []);

const today = () => kept.get().filter(({ at }) => at >= today0().getTime());

const lay = layOver(ACCESS_LOG, (demo) =>
  [...today().map(({ entry }) => entry), ...passers, ...demo].sort(([a], [b]) => b.localeCompare(a)).slice(0, SIZE),
);

type Passing = [who: string, door: string, direction: string, result?: AccessEntry[4]];

const entryOf = (...[who, door, direction, result = 'ok']: Passing): AccessEntry => [hhmm(new Date()), who, door, direction, result];

/** Writes to the access log who has passed a door, or was refused there. */
export function guardLog(...passing: Passing): void {
  kept.set([{ at: Date.now(), entry: entryOf(...passing) }, ...today()].slice(0, SIZE));
  lay();
}

/** The same of somebody whom nobody has let in: it isn't kept between runs. */
export function passBy(...passing: Passing): void {
  passers.unshift(entryOf(...passing));
  passers.length = Math.min(passers.length, SIZE);
  lay();
}
