import { dateStr } from '#kit';
import { person } from '../people.ts';
import { GPOSTS, GUARDS } from './posts.ts';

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
  /** "вчера", "сегодня" or the date. */
  day: string;
}

/** Four days of shifts on every post, from yesterday on. Today one guard is late and one has not come. */
export const GSHIFTS: GuardShift[] = GPOSTS.flatMap((post, i) =>
  [-1, 0, 1, 2].map((day, k): GuardShift => {
    const today = day === 0;
    const [late, missing] = [today && i === 3, today && i === 5];
    const night = post.type === 'Ночной';
    return {
      id: `СМ-${901 + 4 * i + k}`,
      post: post.id,
      who: today && post.id === 'ПОСТ-03' ? person('u29').name : GUARDS[(2 * i + day + 8) % 8],
      date: dateStr(day),
      from: night ? '20:00' : '08:00',
      to: night ? '08:00' : '20:00',
      st: late ? 'late' : missing ? 'miss' : today ? 'on' : day < 0 ? 'done' : 'plan',
      chk: late ? '08:24' : today && !missing ? '07:52' : '',
      patrol: day < 0 ? '4 из 4' : today ? (i === 0 ? '2 из 4' : '1 из 4') : '',
      note: missing ? 'Охранник не вышел, вызван резерв' : '',
      day: day < 0 ? 'вчера' : today ? 'сегодня' : dateStr(day),
    };
  }),
);
