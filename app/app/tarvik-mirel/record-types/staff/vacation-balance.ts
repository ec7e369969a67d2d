import { type Leave, PEOPLE, type Person } from '#data';
import { asBefore, type Change, xUpdate } from '#records';

const employee = (who: string): Person | undefined => PEOPLE.find(({ id, name }) => name === who || id === who);

/** The days of vacation that an employee may still take. */
const left = ({ vac = 24 }: Person): number => vac;

/** The days that are there for a request of that employee, with those that it has taken itself; none for a stranger. */
export function daysFor(who: string, request?: Leave | null): number | undefined {
  const person = employee(who);
  return person && left(person) + (request?.who === who ? (request.taken ?? 0) : 0);
}

/**
 * Takes the days of an approved vacation from the balance, where those that the request had before go back first.
 * One that `isGone` takes none.
 */
export function settleDays(r: Leave, changes: readonly Change[] = [], isGone = false): void {
  const before = asBefore(r, changes);
  const had = before.taken ?? 0;
  const [giver, taker] = [employee(before.who), employee(r.who)];
  const free = taker ? left(taker) + (taker === giver ? had : 0) : 0;
  r.taken = r.type === 'vac' && r.st === 'ok' && !isGone ? Math.min(r.days, free) : 0;
  if (taker) xUpdate('employee', taker.id, { vac: free - r.taken });
  if (giver && giver !== taker) xUpdate('employee', giver.id, { vac: left(giver) + had });
}
