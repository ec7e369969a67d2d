import { type ClassGuest, FCL, type GroupClass, type Membership } from '#data';
import { dDiff } from '#kit';
import { xGet, xRef, xRows, xUpdate } from '#records';

// Who is booked in the classes of today, and the memberships on which their visits count.

export const isFull = ({ who, cap }: GroupClass): boolean => who.length >= cap;

/** The memberships that let somebody in today. */
const valid = (): Membership[] =>
  xRows('member').filter(({ st, from, to }) => st === 'active' && dDiff(from)! <= 0 && dDiff(to)! >= 0);

/** The name may have been mended since the booking. */
export const nameOf = ({ n, member }: ClassGuest): string => xGet('member', member)?.n ?? n;

/** The memberships whose clients can still be booked in a class. */
export function bookable({ who }: GroupClass): Membership[] {
  const names = new Set(who.map(nameOf));
  return valid().filter(({ n }) => !names.has(n));
}

/** The membership on which the guest's visit counts: where the booked one has ended, the one that was sold since then. */
export function membershipOf(guest: ClassGuest): Membership | null {
  const booked = xGet('member', guest.member);
  if (guest.came) return booked;
  const now = valid().filter(({ n }) => n === nameOf(guest));
  return now.find((r) => r === booked) ?? now[0] ?? booked;
}

/** Notes whether a guest has come. It counts as a visit. */
export function mark(guest: ClassGuest, came: boolean): void {
  const r = membershipOf(guest);
  guest.came = came;
  if (!r) return;
  guest.member = r.id;
  const [vis, deed] = came ? [r.vis + 1, 'Отметил визит'] : [r.vis - 1, 'Снял отметку о визите'];
  xUpdate('member', r.id, { vis }, { entry: [deed, xRef('member', { ...r })] });
}

/** A new membership may have the number of one that was deleted for good. Who was booked with that stays, without one. */
export function leaveGuests({ id }: Membership): void {
  for (const guest of FCL.flatMap(({ who }) => who)) if (guest.member === id) delete guest.member;
}
