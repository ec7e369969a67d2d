import { r2 } from '../rounding.ts';

/**
 * The VAT rate of a document: "22", "10", "0" for no VAT, "0e" for an export at 0 %.
 * Empty while none is chosen.
 */
export type VatRate = string | number | null | undefined;

/** The rate as a number; null while none is chosen. */
export const rate = (vat?: VatRate): number | null => (vat == null || vat === '' ? null : Number(vat) || 0);

/** The VAT that comes on top of an amount without it. */
export const vatOn = (amount: number, vat?: VatRate): number => r2((amount * (rate(vat) ?? 0)) / 100);

/** The VAT that an amount holds. */
export function vatIn(amount: number, vat?: VatRate): number {
  const percent = rate(vat) ?? 0;
  return r2((amount * percent) / (100 + percent));
}

/** The amount with VAT, from the one without. */
export const gross = (amount: number, vat?: VatRate): number => r2(r2(amount) + vatOn(amount, vat));

/** The amount without VAT whose `gross` is the given one to the kopeck; the nearest where none is. */
export function net(amount: number, vat?: VatRate): number {
  const total = r2(amount);
  const near = r2(total - vatIn(total, vat));
  const exact = [0, 0.01, -0.01, 0.02, -0.02].map((off) => r2(near + off)).find((base) => gross(base, vat) === total);
  return exact ?? near;
}

/** "НДС 22%", "Без НДС" */
export function vatLabel(vat?: VatRate): string {
  const percent = rate(vat);
  if (percent === null) return '';
  if (vat === '0e') return 'НДС 0% (экспорт)';
  return String(vat) === '0' ? 'Без НДС' : `НДС ${percent}%`;
}
