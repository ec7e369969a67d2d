import { ME, NOTIFS, type Notice } from '#data';
import { refill } from '#kit';
import { type News, newNotice, xModDenied, xNotify, xSeen } from '#records';
import { readHash, updBell } from '#shell';
import { role } from '../personas/persona.ts';

/** All that has been told since the start, the oldest first. */
const told: News[] = [];

/** What each user had behind the bell when another one took over, and how much had been told by then. */
const left = new Map<string, { notices: Notice[]; heard: number }>();

/** Two people in the same role have bells of their own. */
const bellOf = (): string => `${role()?.id ?? 'owner'} ${ME.id}`;

let shown = bellOf();

/** Whether something is for the user: it leads to a section, and tells of a record, that the user may see. */
function concerns({ route, rec, to }: News): boolean {
  if (to && to !== ME.id) return false;
  if (!role()) return true;
  return !xModDenied(route) && (!rec || !!xSeen(...rec));
}

xNotify.wrap((inner) => (news) => {
  told.push(news);
  if (concerns(news)) inner(news);
});

/** What awaits somebody who is new in a role, as far as it leads to open sections. */
const first = (): Notice[] =>
  (role()?.notifs ?? [])
    .map((notice) => ({ ...notice, ...readHash(notice.route) }))
    .filter(({ route }) => !xModDenied(route))
    .map(({ tab, ...notice }, i) => ({
      ...notice,
      tab: tab ?? undefined,
      id: `pn${role()!.id}${i}`,
      unread: i < 2,
      kind: notice.sev === 'err' || notice.sev === 'warn' ? 'imp' : 'sys',
    }));

/** Puts the present user's notifications behind the bell, with all that was told to others meanwhile and concerns this one. */
export function notifSwap(): void {
  left.set(shown, { notices: [...NOTIFS], heard: told.length });
  shown = bellOf();
  const { notices, heard } = left.get(shown) ?? { notices: first(), heard: 0 };
  const missed = told.slice(heard).filter(concerns).map(newNotice);
  refill(NOTIFS, [...missed.reverse(), ...notices]);
  updBell();
}
