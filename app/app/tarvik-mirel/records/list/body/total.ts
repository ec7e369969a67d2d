import { money } from '#kit';
import type { Row } from '../../descriptor/field.ts';

/** The sum of an amount over all rows. */
export function total(rows: readonly Row[], k: string): string {
  let amount = 0;
  for (const r of rows) amount += Number(r[k]) || 0;
  return money(amount);
}
