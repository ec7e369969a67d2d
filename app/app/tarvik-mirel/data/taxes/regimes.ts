import { ru } from './norms/in-force.ts';

/** The tax regimes of Russian legal entities by their codes, with the rates of this year. */
export const RU_REG = (): Record<string, string | undefined> => ({
  osno: 'ОСНО',
  usn6: `УСН «доходы» ${ru().usn6}%`,
  usn15: `УСН «доходы минус расходы» ${ru().usn15}%`,
  psn: `Патент + УСН ${ru().usn6}%`,
  ausn: 'АУСН',
});
