import { table } from '#kit';

/** What may be spent on something in October, and what has been, in roubles. */
export interface Budget {
  d: string;
  /** The plan. */
  p: number;
  /** The fact. */
  f: number;
}

export const BUDGETS: Budget[] = table<Budget>()(
  ['d',                 'p',         'f'], [
  ['Маркетинг',         240_000_000, 238_000_000],
  ['IT и облака',       95_000_000,  104_000_000],
  ['ФОТ',               410_000_000, 412_000_000],
  ['Логистика',         179_000_000, 180_000_000],
  ['Аренда',            136_000_000, 136_000_000],
  ['Обучение',          12_000_000,  6_400_000],
  ['Представительские', 8_000_000,   9_100_000],
]);
