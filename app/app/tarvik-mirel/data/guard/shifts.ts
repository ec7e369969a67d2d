import { daily, dateStr, dayNo, daysOfUse, hhmm, type Status } from '#kit';
import { person } from '../people.ts';
import { GPOSTS, GUARDS } from './posts.ts';

export const GS_ST: Status<GuardShift['st']>[] = [
  ['plan', 'Запланирована', 'info'],
  ['on',   'На посту',      'acc'],
  ['late', 'Опоздание',     'warn'],
  ['miss', 'Не вышел',      'err'],
  ['done', 'Завершена',     'ok'],
];

/** A shift on a post. */
export interface GuardShift {
  id: string;
  post: string;
  who: string;
  date: string;
  from: string;
  to: string;
  st: 'plan' | 'on' | 'late' | 'miss' | 'done';
  /** When the guard checked in. */
  chk: string;
  /** Rounds made, in words: "2 из 4". */
  patrol: string;
  note: string;
  /** Called to the post of somebody who was missing. */
  reserve?: true;
  /** "вчера", "сегодня" or the date; only demo shifts say it. */
  day?: string;
}

/** Today's surprises, by the place of the post in `GPOSTS`. The fourth is guarded at night. */
const SURPRISES: Record<number, Partial<GuardShift> | undefined> = {
  3: { st: 'late', chk: '20:24' },
  5: { st: 'miss', chk: '', note: 'Охранник не вышел, вызван резерв' },
};

/** Who has a post on a day, counted from today. One of them always has the reception, and somebody else his other posts. */
function guardOf(post: string, i: number, day: number): string {
  const own = person('u29').name;
  const date = daysOfUse() + day;
  const planned = GUARDS[(2 * i + date + 8) % 8];
  if (date < 0) return planned;
  return post === 'ПОСТ-03' ? own : planned === own ? GUARDS[i + 1] : planned;
}

/** Four days of shifts on every post, from yesterday on. */
export const GSHIFTS: GuardShift[] = daily(() => GPOSTS.flatMap((post, i) =>
  [-1, 0, 1, 2].map((day, k): GuardShift => {
    const date = dateStr(day);
    const night = post.type === 'Ночной';
    const shift = {
      id: `СМ-${dayNo(901 + 4 * i, k, 4)}`,
      post: post.id,
      who: guardOf(post.id, i, day),
      date,
      from: night ? '20:00' : '08:00',
      to: night ? '08:00' : '20:00',
      chk: '',
      note: '',
    };
    const now = hhmm(new Date());
    // The guard of a night comes in the evening, and stays until the morning. Whoever has the reception checks in by phone.
    const isAwaited = post.id === 'ПОСТ-03' && now < shift.to;
    const isNow = night ? (day === 0 && now >= '20:24') || (day === -1 && now < shift.to) : day === 0 && !isAwaited;
    const name = day === -1 ? 'вчера' : day === 0 ? 'сегодня' : date;
    const patrol = i === 0 ? '2 из 4' : '1 из 4';
    const seen: GuardShift = { ...shift, day: name, st: 'on', chk: '07:52', patrol, ...SURPRISES[i] };
    if (isNow) return seen;
    if (day >= 0) return { ...shift, day: name, st: 'plan', patrol: '' };
    // Yesterday went as people have seen it. On the first day nobody has.
    const past: GuardShift = daysOfUse() ? seen : { ...seen, st: 'done', chk: '', note: '' };
    return past.st === 'miss' ? past : { ...past, st: 'done', patrol: '4 из 4' };
  }),
));
