import type { BuildObject } from '#data';

type Money = Pick<BuildObject, 'budget' | 'spent'>;

/** How much of the estimate is spent. */
export const spentShare = ({ budget, spent }: Money): string =>
  budget ? `${Math.round((spent / budget) * 100)}%` : '—';

/** Whether an object has spent more of its estimate than is ready of it, by more than so many percentage points. */
export const isAhead = ({ budget, spent, pr }: BuildObject, points: number): boolean =>
  budget > 0 && spent / budget > (pr + points) / 100;

/** What is wrong where an object would have spent more than it may. */
export const overrun = ({ budget, spent }: Money): { spent: string } | undefined =>
  spent > budget * 1.2 ? { spent: 'Освоено больше сметы на 20%: оформите допсоглашение' } : undefined;
