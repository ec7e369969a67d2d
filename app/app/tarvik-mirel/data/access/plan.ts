import { table } from '#kit';
import { HSTAFF } from '../businesses.ts';

/** The edition of the system that the holding pays for, and what it allows. */
export const PLAN = {
  n: 'Холдинг',
  /** Roubles a month. */
  fee: 420_000,
  users: 2000,
  services: 50,
  /** Bytes for files and records. */
  storage: 100 * 2 ** 20,
};

/** People of other companies who work with the system. They have no records here. */
export const CONTRACTORS = 22;

/** All who work with the system. */
export const userCount = (): number => HSTAFF() + CONTRACTORS;

/** What the AI agents have used of this month's tokens. */
export const AI_TOKENS = { used: 8_200_000, limit: 12_000_000 };

/** What the edition has cost. */
export interface PlanBill {
  /** How many months ago. */
  ago: number;
  /** Tokens beyond the limit, in roubles. */
  extra: number;
}

export const PLAN_BILLS: PlanBill[] = table<PlanBill>()(
  ['ago', 'extra'], [
  [1,     0],
  [2,     36_000],
  [3,     0],
  [4,     0],
  [5,     18_500],
  [6,     0],
]);
