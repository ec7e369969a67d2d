import type { AccountingBase } from '#data';

const NIGHTLY = 1440;

/** How often there can be an exchange: the minutes between two, and what that is called. */
export const SCHEDULES: readonly (readonly [minutes: number, label: string])[] = [
  [5, 'Каждые 5 минут'],
  [15, 'Каждые 15 минут'],
  [60, 'Раз в час'],
  [NIGHTLY, 'Раз в сутки ночью'],
];

/** How often a base exchanges, within a sentence: "каждые 15 минут". */
export const often = ({ every }: AccountingBase): string =>
  SCHEDULES.find(([minutes]) => minutes === every)![1].toLowerCase();

/** When the exchange after that moment is due: "через 13 мин". */
export const nextAfter = (at: number, { every }: AccountingBase): string =>
  every === NIGHTLY ? 'ночью' : `через ${Math.max(1, Math.round(every - (Date.now() - at) / 60_000))} мин`;
