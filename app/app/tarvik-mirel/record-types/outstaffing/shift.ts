/*
 * Registers single shifts as a record type and takes them from planned to closed or missed.
 * Checking in notes the time and whether it is late; closing turns the times into hours, and these
 * into earnings at the order's pay. Once the client confirms them, they no longer wait in what
 * `payable` holds back. A missed or deleted shift can cost the worker's place with the client,
 * which undoing or restoring gives back. Two modules are imported only for what they do on
 * loading.
 */
import { OS_SHIFTS, OS_WORKERS, OSS_ST, type StaffShift, TAX } from '#data';
import { av, dateStr, fmtD, fnum, hhmm, html, named, sameDay, toast } from '#kit';
import { asBefore, type Change, ent, isChanged, minuteNow, tmMin, tmSpan, xEnter, xGet } from '#records';
import { comesLate, hasEnded, isCurrent, isThisMonth, isToday } from '../today.ts';
import { losePlace, lowerRating, regainPlace, workerOf } from './assignment.ts';
import { isToConfirm, payOf, TOO_EARLY, unbilled, workedHours } from './hours.ts';
import './shifts-of-day.ts';
import { tellConfirmed, tellPlanned } from './tell-worker.ts';
import './worker.ts';

/** Whether the worker has come, and the shift isn't closed. */
export const isHere = ({ st }: StaffShift): boolean => st === 'checkin' || st === 'late';

/** Whether the worker can check in now. */
export const isAwaited = (r: StaffShift): boolean =>
  r.st === 'confirmed' && isCurrent(r) && !hasEnded(r) && !(isToday(r) && minuteNow() < (tmMin(r.from) ?? 0) - TOO_EARLY);

/** Whether a worker can't come to both. */
const isSameDay = (a: StaffShift, b: StaffShift): boolean =>
  a.who === b.who && sameDay(a.date, b.date) && a.st !== 'noshow' && b.st !== 'noshow';

ent<StaffShift>({
  type: 'osshift',
  one: 'Выход',
  many: 'Выходы на смены',
  forms: ['выход', 'выхода', 'выходов'],
  g: 'm',
  nw: 'Новый выход',
  icon: 'clock',
  route: 'outstaff',
  tab: 'shifts',
  noImport: true,

  rows: () => OS_SHIFTS,
  newId: 'ВЫХ-',
  title: (r) => `${r.who}, ${r.cl}`,
  sub: (r) => html`${fmtD(r.date, { rel: true })}, ${tmSpan(r)} · ${r.obj}`,
  lead: (r, size) => av(r.who, size),

  fields: [
    { k: 'ord', l: 'Заявка', t: 'ref', ref: 'osorder', req: true, w: 2 },
    { k: 'who', l: 'Исполнитель', t: 'select', ref: 'osworker', vkey: 'n', opts: available, req: true },
    { k: 'date', l: 'Дата', t: 'date', req: true, def: () => dateStr(1) },
    { k: 'from', l: 'Начало', t: 'time', def: '08:00' },
    { k: 'to', l: 'Конец', t: 'time', def: '20:00' },
    { k: 'st', l: 'Статус', t: 'select', opts: OSS_ST, def: 'confirmed', ro: true },
    { k: 'chin', l: 'Отметка прихода', ro: true },
    // What the client has been billed for stands still.
    { k: 'hrs', l: 'Часов', t: 'number', min: 0, max: 24, editOnly: true, fixed: (r) => r.hrs > 0 && !unbilled([r]).length },
    { k: 'ok', l: 'Часы подтверждены клиентом', t: 'bool', editOnly: true },
    { k: 'cl', l: 'Клиент', ref: 'company', vkey: 'n', ro: true },
    { k: 'obj', l: 'Объект', ro: true },
  ],

  cols: [
    { k: 'who', w: 200, r: (r) => named(av(r.who, 28), r.who) },
    'cl',
    'date',
    { k: 'from', l: 'Время', w: 120, r: tmSpan },
    'st',
    'chin',
    'hrs',
    'ok',
  ],
  sort: { k: 'date', dir: 'asc' },
  views: [
    { id: 'today', l: 'Сегодня', f: isToday },
    { id: 'tocheck', l: 'Ждут подтверждения клиента', icon: 'alert', f: isToConfirm },
  ],

  status: {
    k: 'st',
    hideField: true,
    after(r, to, _, quiet) {
      // Passes on the function that undoes it. `quiet` holds back only the message: the place and
      // the rating change all the same.
      if (to === 'noshow') return missed(r, quiet);
      if (to === 'done' && !quiet) toast(`Смена закрыта: ${fnum(r.hrs, 1)} ч. Клиент получит запрос на подтверждение часов`);
    },
  },
  acts: [
    { l: 'Отметить приход', icon: 'login', cls: 'pri', primary: true, when: isAwaited, run: checkIn },
    { l: 'Закрыть смену', icon: 'check2', cls: 'okfill', primary: true, when: isHere, to: 'done' },
    { l: 'Подтвердить часы', icon: 'sqcheck', cls: 'pri', primary: true, when: isToConfirm, run: confirmHours },
    { l: 'Невыход', icon: 'ban', danger: true, when: (r) => r.st === 'confirmed', to: 'noshow' },
  ],

  prep(r, mode, changes) {
    const order = xGet('osorder', r.ord);
    // Client and place are copies, taken anew at each save. When the order can't be found, the
    // shift keeps those it has.
    if (order) Object.assign(r, { cl: order.cl, obj: order.obj });
    if (mode === 'create') Object.assign(r, { st: 'confirmed', chin: '', hrs: 0, earned: 0, ok: false });
    else countHours(r, changes);
  },
  // The client has been billed for it by then.
  afterwards(r) {
    // A shift whose end has passed while it was still confirmed or checked in counts as done; a
    // missed or closed one keeps its hours.
    const isOpen = hasEnded(r) && (r.st === 'confirmed' || isHere(r));
    const hrs = isOpen ? workedHours(r) : r.hrs;
    const earned = isOpen ? TAX.r2(hrs * (xGet('osorder', r.ord)?.pay ?? 0)) : r.earned;
    // Without a check-in, the beginning stands for it. `billed` equals the hours, so isWorked
    // leaves the shift out until somebody changes them.
    return { ...(isOpen && { st: 'done', chin: r.chin || r.from, hrs, earned, ok: true }), billed: hrs };
  },
  adds({ who, date, hrs, earned }) {
    // Earnings of another month raise only what is owed. For 10 hours at 400 in this month, the
    // worker gets 10 more hours, 4000 accrued and 4000 owed; in an earlier month, just the 4000
    // owed.
    const ofMonth = isThisMonth(date) && { hrs, accrued: earned };
    return earned ? [['osworker', who, { ...ofMonth, earn: earned }]] : [];
  },
  clash: isSameDay,
  onCreate: tellPlanned,
  onUpdate: tellConfirmed,
  onDelete(r) {
    // Remembers whether a place was given up, so that restoring doesn't take one that the shift
    // never freed.
    r.left = losePlace(r);
  },
  onRestore(r) {
    if (r.left) regainPlace(r);
    delete r.left;
  },

  anew: ['date'],
  file: 'выходы',
});

/** A blocked worker gets no new shifts. */
function available(): string[] {
  // Busy workers stay in the list, as they can take shifts besides.
  return OS_WORKERS.filter(({ st }) => st !== 'blocked').map(({ n }) => n);
}

/** Hours come with the end of a shift and go when it begins anew. What they earn is noted, as the order pays now. */
function countHours(r: StaffShift, changes: Change[]): void {
  // Hours that are changed together with the status win over those worked out from the times.
  if (isChanged(changes, 'st') && !isChanged(changes, 'hrs')) {
    const { hrs, ok, chin } = r;
    // From 08:00 to 20:00 with a check-in at 08:40, 680 of 720 minutes are left, which rounds to
    // 11.5 hours.
    if (r.st === 'done') r.hrs = workedHours(r);
    else Object.assign(r, { hrs: 0, ok: false, chin: r.st === 'confirmed' ? '' : chin });
    // Has to come before the next condition, which learns from this list that the hours have
    // changed and the earnings must follow.
    changes.push({ k: 'hrs', from: hrs, to: r.hrs }, { k: 'ok', from: ok, to: r.ok }, { k: 'chin', from: chin, to: r.chin });
  }
  if (isChanged(changes, 'hrs', 'who', 'ord') && !isChanged(changes, 'earned')) {
    // When the order is gone for good, payOf divides the old earnings by the old hours, so both
    // must be from before. If 10 hours earned 4000 and are corrected to 8, that gives 400 an hour
    // and 3200; with the new hours it would give 500, and the sum would stay 4000.
    const { hrs, earned } = asBefore(r, changes);
    r.earned = TAX.r2(r.hrs * payOf({ ...r, hrs, earned }));
  }
}

/** What is noted of a worker who comes now. */
export function arrival(r: StaffShift): Pick<StaffShift, 'st' | 'chin'> {
  const chin = hhmm(new Date());
  return { chin, st: comesLate(r, chin) ? 'late' : 'checkin' };
}

function checkIn(r: StaffShift): void {
  const come = arrival(r);
  xEnter('osshift', r.id, come, () => `Приход отмечен в ${come.chin} по геолокации`);
}

/**
 * Neither the status nor the hours change here, so countHours leaves the earnings as they are.
 */
function confirmHours({ id }: StaffShift): void {
  xEnter('osshift', id, { ok: true }, () => 'Часы подтверждены, они попадут в счёт клиенту');
}

/** Nobody has come: that costs the worker a part of the rating. Returns what takes it back. */
function missed(r: StaffShift, quiet?: boolean): () => void {
  const hasLeft = losePlace(r);
  const worker = workerOf(r);
  // The worker may no longer be found; then there is no rating to lower and none to give back.
  const giveBack = worker && lowerRating(worker, 0.3);
  if (!quiet) toast('Невыход зафиксирован, рейтинг исполнителя снижен. Mirel ищет замену', 'warn');
  return () => {
    giveBack?.();
    // Only a place that this very shift gave up is taken again.
    if (hasLeft) regainPlace(r);
  };
}
