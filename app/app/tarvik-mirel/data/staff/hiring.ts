import type { Status } from '#kit';

/** An open position. Candidates refer to it by the title. */
export interface Vacancy {
  id: string;
  t: string;
  biz: string;
  city: string;
  /** Where one works: in the office, at home or both. */
  mode: string;
  /** The most that is paid a month. */
  sal?: number;
  /** The recruiter. */
  hr: string;
  st: 'open' | 'pause' | 'closed';
  /** Applicants, as long as no candidate is in the list. */
  c: number;
  /** Days since it was opened. */
  d: number;
  desc?: string;
}

export const VACANCIES: Vacancy[] = [];

export interface Candidate {
  id: string;
  n: string;
  /** The vacancy's title. */
  v: string;
  st: 'new' | 'screen' | 'iv' | 'offer' | 'hired' | 'rej';
  src?: string;
  exp?: string;
  /** What the candidate wants to earn a month. */
  sal?: number;
  em?: string;
  ph?: string;
  /** The assistant's mark, 0 to 100. */
  score: number;
  /** The interview: day, time and who asks. */
  ivd?: string;
  ivt?: string;
  ivw?: string[];
  /** The offered pay a month, and the first day of work. */
  offer?: number;
  start?: string;
  rejWhy?: string;
  note?: string;
}

export const CAND_ST: Status<Candidate['st']>[] = [
  ['new',    'Отклик',   'info'],
  ['screen', 'Скрининг', 'info'],
  ['iv',     'Интервью', 'info'],
  ['offer',  'Оффер',    'acc'],
  ['hired',  'Нанят',    'ok'],
  ['rej',    'Отказ',    'err'],
];

export const CANDS: Candidate[] = [];
