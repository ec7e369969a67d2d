/*
 * Compares this year's norms with those of the next 1 January and returns only the ones that
 * differ, already written as text. The lists in txChanges decide which norms are compared, under
 * what name and in what format; a norm that isn't listed there never shows up, even if it changes.
 */
import { percent } from '#assistant/context/taxes.ts';
import { TAX } from '#data';
import type { Norms } from '#data/taxes/norms/by-year.ts';
import { moneyIn, RUB, RUBN } from '#kit';

/** A norm with its value of this year and of the next one, which may still come from a draft of the law. */
export type NormChange = readonly [name: string, now: string, next: string, isDraft: boolean];

type Norm<N> = readonly [key: keyof N, name: string, write: (value: number) => string];

/**
 * Keeps the order of the list. The draft mark comes from `pending` of the next year, not of this
 * one. The casts rely on each listed key holding a number, which the type of Norm doesn't check.
 */
const changes = <N extends object>(now: Norms<N>, next: Norms<N>, norms: readonly Norm<N>[]): NormChange[] =>
  norms
    .filter(([key]) => now[key] !== next[key])
    .map(([key, name, write]) => [
      name,
      write(now[key] as number),
      write(next[key] as number),
      next.pending.includes(key),
    ]);

const tenge = (value: number): string => moneyIn(value, 'KZT', { full: true });

/** What changes on the next 1 January. */
export function txChanges(country: 'RU' | 'KZ'): NormChange[] {
  // Month 0 is January: at any time in 2026 this gives 1 January 2027.
  const next = new Date(new Date().getFullYear() + 1, 0, 1);
  if (country === 'KZ')
    return changes(TAX.kz(), TAX.kz(next), [
      ['vatMed', 'НДС на лекарства и медицину', percent],
      ['opvr', 'ОПВР работодателя', percent],
      ['mrp', 'МРП', tenge],
      ['mzp', 'МЗП', tenge],
      ['citSocial', 'КПН социальной сферы', percent],
    ]);
  // Kept in a name because two labels below quote this year's VAT rates, while the values beside
  // them are the income limits.
  const N = TAX.ru();
  return changes(N, TAX.ru(next), [
    ['usnLim', 'Лимит УСН', RUBN],
    ['usn5', `НДС ${percent(N.usn5r)} на УСН — до дохода`, RUBN],
    ['usn7', `НДС ${percent(N.usn7r)} на УСН — до дохода`, RUBN],
    ['usnOS', 'Остаточная стоимость ОС на УСН', RUBN],
    ['usnVatFree', 'Освобождение от НДС на УСН — до дохода', RUBN],
    ['psnLim', 'Лимит дохода по патенту', RUBN],
    ['base', 'Предельная база страховых взносов', RUB],
    ['mrot', 'МРОТ', RUB],
  ]);
}
