import { APPROVALS, B2B, CL, clInvoices, DOCS, ME, NOTIFS, type Notice, owed, PO, VD, VD_CLAIMS } from '#data';
import { count, DAY, money, refill, sum } from '#kit';
import {
  can,
  demoValue,
  ENT,
  type News,
  newNotice,
  PER,
  ring,
  whenLoaded,
  xApply,
  xGet,
  xModDenied,
  xSeen,
} from '#records';
import { markRead, readHash, updBell } from '#shell';

/** What has been told is kept for a month, as long as it isn't too much. */
const MOST = 300;
const isRecent = ({ at }: Notice): boolean => Date.now() - at < 30 * DAY;

/** All that has been told to anybody, the newest first. */
const told = demoValue<Notice[]>('notices', []);

/** What each user has read: when the notifications came, by their ids. */
const read = demoValue<Record<string, Record<string, number>>>('noticesRead', {});

/** Two people in the same persona have bells of their own. */
const bellOf = (): string => `${PER()?.id ?? 'owner'} ${ME.id}`;

/** Whether something is for the user: it leads to a section, and tells of a record, that the user may see or works with. */
function concerns({ route, rec, work, to }: Pick<News, 'route' | 'rec' | 'work' | 'to'>): boolean {
  if (to && to !== ME.id) return false;
  if (!PER()) return true;
  const r = rec && xSeen(...rec);
  return !xModDenied(route) && (!rec || (!!r && (!work || can(rec[0], 'edit', r))));
}

/** Whether somebody is told the same of a record again, as after it was taken back. The later one counts. */
const isRepeated = (a: Notice, b: Notice): boolean =>
  !!a.rec && a.t === b.t && a.to === b.to && a.rec.join() === b.rec?.join();

ring.wrap((inner) => (news) => {
  const notice = newNotice(news);
  const others = (all: readonly Notice[]) => all.filter((one) => !isRepeated(one, notice));
  told.set([notice, ...others(told.get()).filter(isRecent)].slice(0, MOST));
  refill(NOTIFS, others(NOTIFS));
  if (concerns(notice)) inner(notice);
});

markRead.wrap((inner) => (notices) => {
  inner(notices);
  const seen = NOTIFS.filter(({ unread }) => !unread).map(({ id, at }) => [id, at]);
  read.set({ ...read.get(), [bellOf()]: Object.fromEntries(seen) });
});

const OWNERS = [...NOTIFS];

const isOnItsWay = () => B2B.some(({ id, st }) => id === 'B2B-2042' && st === 'ship');
const isUnconfirmed = () => PO.some(({ id, st, vconf }) => id === 'ЗП-2209' && st === 'sent' && !vconf);

/** Whether somebody is still awaited, as these notifications say. They go with what they tell of. */
const AWAITED: Record<string, (() => boolean) | undefined> = {
  n2: () => APPROVALS.length > 0,
  'Договор ДГ-118 ждёт вашей подписи': () => DOCS.some(({ id, st }) => id === CL.contract && st === 'sign'),
  'Заказ B2B-2042 в пути': isOnItsWay,
  [`${CL.co}: заказ B2B-2042 в пути`]: isOnItsWay,
  'Скоро срок оплаты': () => clInvoices().some((r) => r.id === 'СЧ-2026-0912' && owed(r) > 0),
  'Подтвердите заказ ЗП-2209': isUnconfirmed,
  'Претензия ПР-14 ждёт ответа': () => VD_CLAIMS.some(({ id, st }) => id === 'ПР-14' && st === 'open'),
  [`${VD.co} получил заказ ЗП-2209`]: isUnconfirmed,
};
const isOver = ({ id, t, rec, st }: Notice): boolean =>
  (AWAITED[id] ?? AWAITED[t])?.() === false || (!!rec && !!st && xGet(...rec)?.[ENT[rec[0]]!.status!.k] !== st);

/** The same notification, with as many requests as wait for the owner now. */
const counted = (notice: Notice): Notice =>
  notice.id === 'n2'
    ? {
        ...notice,
        t: `${count(APPROVALS.length, 'запрос ждёт', 'запроса ждут', 'запросов ждут')} вашего согласования`,
        d: `На сумму ${money(sum(APPROVALS.map((request) => request.sum)))}`,
      }
    : notice;

/** What awaits somebody who is new in a persona, as far as it concerns that one. */
const first = (): Notice[] =>
  PER()
    ?.notifs.map((notice) => ({ ...notice, ...readHash(notice.route) }))
    .filter(concerns)
    .map(({ tab, ...notice }, i) => ({
      ...notice,
      tab: tab ?? undefined,
      id: `pn${PER()!.id}${i}`,
      unread: i < 2,
      kind: notice.sev === 'err' || notice.sev === 'warn' ? 'imp' : 'sys',
    })) ?? OWNERS.map(counted);

/** Puts the present user's notifications behind the bell: what concerns this one of all that was told, and what is so at first. */
export function notifSwap(): void {
  const seen = read.get()[bellOf()] ?? {};
  const notices = [...told.get().filter(concerns), ...first()]
    .filter((notice) => !isOver(notice))
    .map((notice) => ({
      ...notice,
      at: seen[notice.id] ?? notice.at,
      unread: notice.unread && !(notice.id in seen),
    }));
  refill(
    NOTIFS,
    notices.sort((a, b) => b.at - a.at),
  );
  updBell();
}
whenLoaded(notifSwap);

xApply.wrap((inner) => (changed) => {
  if (NOTIFS.some((notice) => isOver(notice) || counted(notice).t !== notice.t)) notifSwap();
  inner(changed);
});
