import type { BuildObject } from '#data';

type Money = Pick<BuildObject, 'budget' | 'spent'>;

/** How many percent of the estimate are spent. */
export const spentPercent = ({ budget, spent }: Money): number => Math.round((spent / budget) * 100);

/** The same in words. Without an estimate there is no share of it. */
export const spentShare = (r: Money): string => (r.budget ? `${spentPercent(r)}%` : '—');

/** Whether an object has spent more of its estimate than is ready of it, by more than so many percentage points. */
export const isAhead = ({ budget, spent, pr }: BuildObject, points: number): boolean =>
  budget > 0 && spent / budget > (pr + points) / 100;

/** What is wrong where an object would have spent more than it may. */
export const overrun = ({ budget, spent }: Money): { spent: string } | undefined =>
  spent > budget * 1.2 ? { spent: 'Освоено больше сметы на 20%: оформите допсоглашение' } : undefined;
