import { GS_ST, GSHIFTS, type GuardShift, gpostN } from '#data';
import { av, dateStr, dDiff, fmtD, hhmm, sameDay, toast } from '#kit';
import { ent, tmMin, tmSpan, xGet, xUpdate } from '#records';
import { ahead, comesLate, hasEnded, isCurrent, isToday, planAnew } from '../today.ts';
import { guardLog } from './access-log.ts';
import { GUARD_FIELD } from './guards.ts';
import { callReserve } from './reserve.ts';

/** Whether the guard has come, and the shift isn't over. */
export const hasCome = ({ st }: GuardShift): boolean => st === 'on' || st === 'late';

/** Whether the guard stands on the post now. */
export const isOnDuty = (r: GuardShift): boolean => hasCome(r) && isCurrent(r);

/** Whether two shifts want the same guard on one day. */
const isSameGuard = (a: GuardShift, b: GuardShift): boolean => a.who === b.who && sameDay(a.date, b.date);

/** Whether the guard may check in now. */
export const isAwaited = (r: GuardShift): boolean => r.st === 'plan' && isCurrent(r);

/** What somebody has to do with now out of their own shifts: where they are or should be, else what is over today or comes next. */
export function shiftNow(shifts: readonly GuardShift[]): GuardShift | undefined {
  const next = ahead(shifts);
  return next.find((r) => hasCome(r) || isAwaited(r)) ?? next[0];
}

/** When somebody comes to each post next. Who should have been there long ago doesn't count. */
export function nextArrivals(shifts: readonly GuardShift[]): Map<string, string> {
  const now = hhmm(new Date());
  const awaited = shifts.filter((r) => isAwaited(r) && !comesLate(r, now));
  // The first of a post is set last.
  return new Map(awaited.sort((a, b) => tmMin(b.from)! - tmMin(a.from)!).map(({ post, from }) => [post, from]));
}

ent<GuardShift>({
  type: 'gshift',
  one: 'Смена охраны',
  many: 'Смены охраны',
  acc: 'смену',
  forms: ['смена', 'смены', 'смен'],
  nw: 'Новая смена',
  icon: 'clock',
  route: 'guard',
  tab: 'shifts',
  noImport: true,

  rows: () => GSHIFTS,
  newId: 'СМ-',
  title: (r) => `${r.who}, ${gpostN(r.post)}`,
  sub: (r) => `${fmtD(r.date, { rel: true })}, ${tmSpan(r)}${r.chk ? ` · отметка ${r.chk}` : ''}`,
  lead: (r, size) => av(r.who, size),
  owner: (r) => r.who,

  fields: [
    { k: 'post', l: 'Пост', t: 'ref', ref: 'gpost', req: true, w: 2 },
    GUARD_FIELD,
    { k: 'date', l: 'Дата', t: 'date', req: true, def: () => dateStr(1) },
    { k: 'from', l: 'Начало', t: 'time', def: '08:00' },
    { k: 'to', l: 'Конец', t: 'time', def: '20:00' },
    { k: 'st', l: 'Статус', t: 'select', opts: GS_ST, ro: true },
    { k: 'chk', l: 'Отметка прихода', ro: true },
    { k: 'patrol', l: 'Обходы', ro: true },
    { k: 'note', l: 'Комментарий', t: 'textarea', w: 2 },
  ],

  cols: ['who', { k: 'post', w: 200 }, 'date', { k: 'time', l: 'Время', r: tmSpan, sv: (r) => r.from }, 'st', 'chk', 'patrol'],
  sort: { k: 'date', dir: 'asc' },
  views: [
    { id: 'today', l: 'Сегодня', f: isToday },
    { id: 'prob', l: 'Нарушения', icon: 'alert', f: (r) => r.st === 'late' || r.st === 'miss' },
    { id: 'plan', l: 'Будущие', f: (r) => Number(dDiff(r.date)) > 0 },
  ],

  status: {
    k: 'st',
    hideField: true,
    next: (r) => GS_ST.map(([st]) => st).filter((st) => !hasEnded(r) || st === 'miss' || st === 'done'),
    after({ who, post }, to, from) {
      if (to === 'done' && (from === 'on' || from === 'late')) guardLog(who, gpostN(post), 'Конец смены');
    },
  },
  acts: [
    { l: 'Отметить приход', icon: 'check2', cls: 'okfill', primary: true, when: isAwaited, run: checkIn },
    {
      l: 'Вызвать резерв',
      icon: 'users',
      primary: true,
      makes: 'gshift',
      when: (r) => !hasEnded(r) && (r.st === 'miss' || r.st === 'late' || isAwaited(r)),
      run: callReserve,
    },
    { l: 'Закрыть смену', icon: 'logout', when: hasCome, to: 'done' },
  ],

  prep(r, mode, changes) {
    if (mode === 'create') r.st = 'plan';
    planAnew(r, changes, 'miss');
  },
  now(r) {
    // A reserve who was called has come, also when nobody has noted it.
    if (r.st === 'plan' && hasEnded(r)) return { st: r.reserve ? 'done' : 'miss' };
    // Who has to wait for the next guard stays longer.
    return hasCome(r) && !isCurrent(r) && hasEnded(r) ? { st: 'done' } : {};
  },
  check(r, { id }) {
    const before = xGet('gshift', id);
    // Who has several posts on a day can still get another comment.
    if (before?.who === r.who && sameDay(before.date, r.date)) return;
    const other = GSHIFTS.find((shift) => shift.id !== id && isSameGuard(shift, r));
    if (other) return { who: `У охранника уже есть смена в этот день: ${gpostN(other.post)}` };
  },

  afterwards: (r) => (hasEnded(r) && r.st !== 'miss' ? { st: 'done' } : {}),
  clash: isSameGuard,

  dupForm: true,
  anew: ['note'],
  file: 'смены охраны',
});

/** Notes that the guard is on the post now. Returns whether that is late. */
export function comeToPost(r: GuardShift): boolean {
  const { id, who, post } = r;
  const chk = hhmm(new Date());
  const isLate = comesLate(r, chk);
  xUpdate('gshift', id, { st: isLate ? 'late' : 'on', chk });
  guardLog(who, gpostN(post), 'Начало смены');
  return isLate;
}

function checkIn(r: GuardShift): void {
  if (comeToPost(r)) toast(`Отмечено опоздание: ${r.chk}`, 'warn');
  else toast(`Смена начата в ${r.chk}`);
}
