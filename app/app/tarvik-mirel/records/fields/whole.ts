/** For fields that take whole numbers alone: `check: whole`. */
export const whole = (value: number): string | undefined =>
  Number.isInteger(value) ? undefined : 'Введите целое число';
