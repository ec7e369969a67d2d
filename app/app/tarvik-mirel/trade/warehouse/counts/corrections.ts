import { goodsAt, TAX, WOFFS } from '#data';

const SIGNS: Record<string, 1 | -1 | undefined> = { 'Списание недостач': -1, 'Оприходование излишков': 1 };

/** By how much documents have put the books of each item right after counts or, with the drafts, will have in the end. */
export function corrections(withDrafts = false): Map<string, number> {
  const all = new Map<string, number>();
  for (const { kind, st, wh, lines, goods = [] } of WOFFS) {
    const sign = SIGNS[kind];
    const moved = st === 'done' ? goods : withDrafts && sign ? goodsAt(wh, lines) : [];
    if (sign) for (const { sku, q } of moved) all.set(sku, TAX.r2((all.get(sku) ?? 0) + sign * q));
  }
  return all;
}
