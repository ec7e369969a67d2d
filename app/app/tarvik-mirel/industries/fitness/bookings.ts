import { type ClassGuest, FCL, type GroupClass, type Membership } from '#data';
import { dDiff } from '#kit';
import { keptTable, xGet, xRef, xRows, xUpdate } from '#records';

// Who is booked in the classes of today, and the memberships on which their visits count.

const change = keptTable('classes', FCL, 'id', ['who']);

export const classOf = (id: string | undefined): GroupClass | undefined => FCL.find((c) => c.id === id);

export const isFull = ({ who, cap }: GroupClass): boolean => who.length >= cap;

/** The memberships that let somebody in today. */
const valid = (): Membership[] => xRows('member').filter(({ st, from }) => st === 'active' && dDiff(from)! <= 0);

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

/** Books the client of a membership in a class. */
export const book = ({ id, who }: GroupClass, { n, id: member }: Membership): void =>
  change(id, { who: [...who, { n, member }] });

/** Takes the latest booking under a name back, with the visit that was counted for it. */
export function unbook(id: string, name: string): void {
  const at = classOf(id)?.who.findLastIndex(({ n }) => n === name) ?? -1;
  if (at < 0) return;
  mark(id, at, false);
  change(id, { who: classOf(id)!.who.toSpliced(at, 1) });
}

/** Notes whether a guest has come. It counts as a visit, once. */
export function mark(id: string, at: number, came: boolean): void {
  const { who } = classOf(id)!;
  const guest = who[at];
  if (came === !!guest.came) return;
  const r = membershipOf(guest);
  change(id, { who: who.with(at, { ...guest, came, ...(r && { member: r.id }) }) });
  if (!r) return;
  const [vis, deed] = came ? [r.vis + 1, 'Отметил визит'] : [Math.max(0, r.vis - 1), 'Снял отметку о визите'];
  xUpdate('member', r.id, { vis }, { entry: [deed, xRef('member', { ...r })] });
}
