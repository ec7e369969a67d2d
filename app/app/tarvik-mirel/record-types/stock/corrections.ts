import { goodsAt, moved, TAX, type WarehouseTask, WOFFS, WTASKS } from '#data';
import { clamp } from '#kit';

// Two counts may find the same difference. Each notes how far the books were right when it began, and what others have put
// right since then, or will, is no longer its own.

const SIGNS: Record<string, 1 | -1 | undefined> = { 'Списание недостач': -1, 'Оприходование излишков': 1 };

/** By how much counts have put the books of each item right or, with the drafts, will have in the end. */
export function corrections(withDrafts = false, except?: WarehouseTask): Map<string, number> {
  const all = new Map<string, number>();
  const add = (sku: string, q: number) => all.set(sku, TAX.r2((all.get(sku) ?? 0) + q));
  for (const { kind, st, wh, lines, goods = [] } of WOFFS) {
    const sign = SIGNS[kind];
    if (!sign || (st !== 'done' && !withDrafts)) continue;
    for (const { sku, q } of st === 'done' ? goods : goodsAt(wh, lines)) add(sku, sign * q);
  }
  for (const task of WTASKS)
    if (task.kind === 'count' && task.st === 'done' && task.id !== except?.id)
      for (const line of task.lines) add(line.sku, moved(task, line));
  return all;
}

/** What is left of a difference that a count has found in an item, once others have put the books right. */
export function restOf(difference: number, { sku, known = 0 }: { sku: string; known?: number }, now: Map<string, number>): number {
  const since = (now.get(sku) ?? 0) - known;
  return TAX.r2(difference - clamp(since, Math.min(difference, 0), Math.max(difference, 0)));
}
