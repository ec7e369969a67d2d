import { KS2, type WorkAct } from '#data';
import { sum } from '#kit';
import { can, keptTable, xGet } from '#records';

const change = keptTable('ks2', KS2, 'id', ['why']);

/**
 * Keeps an act between runs, like the money that its signature adds to the object. All of it is kept, since what
 * somebody has decided on no longer follows the day.
 */
export const keepAct = (act: WorkAct): void => change(act.id, act);

/** Who does the work where there is no contractor. */
export const OWN_FORCES = 'Собственные силы';

/** The acts that are there for the user, the newest first. They outlive their objects. */
export const actsSeen = (): WorkAct[] => KS2.filter(({ obj }) => can('cobj', 'view', xGet('cobj', obj))).reverse();

export const actSeen = (id?: string): WorkAct | undefined => actsSeen().find((act) => act.id === id);

export const objectName = ({ obj }: WorkAct): string => xGet('cobj', obj)?.n ?? obj;

/** How much of a kind of work was accepted on the object before this act, or until now when it isn't signed. */
export function acceptedBefore({ obj, at: signed = Infinity }: WorkAct, work: string): number {
  const earlier = KS2.filter((act) => act.obj === obj && act.at !== undefined && act.at < signed);
  return sum(earlier.flatMap(({ lines }) => lines.filter(({ n }) => n === work).map(({ q }) => q)));
}
