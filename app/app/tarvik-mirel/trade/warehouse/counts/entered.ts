import type { CountedItem } from '#data';
import { parseNum } from '#kit';
import { corrections } from '#record-types/stock/corrections.ts';
import { inWhole } from '#record-types/stock/movements.ts';
import { xGet } from '#records';

/** No warehouse has so much of an item: a scanner has typed that where the quantity belongs. */
export const isBarcode = (text: string): boolean => /^\d{8}/.test(text.trim());

/** What is typed as the quantity of an item: none for an empty text, NaN when it can't be one. */
export function quantity(text: string, { sku }: CountedItem): number | undefined {
  if (!text.trim()) return;
  const typed = parseNum(text);
  const item = xGet('sku', sku);
  const isPossible = typed >= 0 && !isBarcode(text) && !(item && inWhole(item)(typed));
  return isPossible ? typed : Number.NaN;
}

/** An item with what was found of it. What was sold or put right until now is no shortage. */
export const counted = ({ sku }: CountedItem, fact?: number): CountedItem =>
  fact === undefined ? { sku } : { sku, fact, exp: xGet('sku', sku)?.qty, known: corrections().get(sku) };

/** The barcode or article of an item with which a text ends. */
export const codeIn = (text: string, { sku }: CountedItem): string =>
  [xGet('sku', sku)?.bar, sku].find((code) => code && text.toLowerCase().endsWith(code.toLowerCase())) ?? '';
