import type { Membership } from '#data';
import { dateStr, dDiff, dStore, monthOn, today0 } from '#kit';
import type { Change } from '#records';

/** The number in "Безлимит 12 мес" or "Разовые 10 визитов". */
const numberOf = (plan: string, unit: string): number => Number(new RegExp(`(\\d+) ${unit}`).exec(plan)?.[1] ?? 0);

/** Whether a membership lets nobody in any more: its last day is past, or its visits are used up. */
function isOver({ plan, to, vis }: Membership): boolean {
  const visits = numberOf(plan, 'визит');
  return (dDiff(to) ?? 0) < 0 || (visits > 0 && vis >= visits);
}

/** The status that follows from the day and the visits. */
export function statusOf(r: Membership): Pick<Membership, 'st'> {
  if (isOver(r)) return { st: 'expired' };
  return { st: r.st === 'expired' ? 'active' : r.st };
}

/** Whoever makes a membership active again that is over begins it anew today, for as long as its plan says. */
export function renew(r: Membership, changes: Change[]): void {
  const isWanted = changes.some(({ k, from, to }) => k === 'st' && from === 'expired' && to === 'active');
  if (!isWanted || !isOver(r)) return;
  const anew = { from: dateStr(0), to: dStore(monthOn(today0(), numberOf(r.plan, 'мес') || 3)), vis: 0 };
  for (const [k, to] of Object.entries(anew)) changes.push({ k, from: r[k as keyof Membership], to });
  Object.assign(r, anew);
}
