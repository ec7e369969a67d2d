import { KS2, type WorkAct } from '#data';
import { sum } from '#kit';
import { can, keptTable, xGet } from '#records';

/** Changes an act. It is kept between runs like the money that its signature adds to the object. */
export const setAct = keptTable('ks2', KS2, 'id');

/** Who does the work where there is no contractor. */
export const OWN_FORCES = 'Собственные силы';

/** The acts that are there for the user, the newest first. They outlive their objects. */
export const actsSeen = (): WorkAct[] => KS2.filter(({ obj }) => can('cobj', 'view', xGet('cobj', obj))).reverse();

export const objectName = ({ obj }: WorkAct): string => xGet('cobj', obj)?.n ?? obj;

/** How much of a kind of work was accepted on the object before this act, or until now when it isn't signed. */
export function acceptedBefore(act: WorkAct, work: string): number {
  const { at: signed = Infinity } = act;
  const earlier = KS2.filter((one) => one !== act && one.obj === act.obj && one.at !== undefined && one.at < signed);
  return sum(earlier.flatMap(({ lines }) => lines.filter(({ n }) => n === work).map(({ q }) => q)));
}
