const formatters = new Map<string, Intl.NumberFormat>();

function formatter(min: number, max: number): Intl.NumberFormat {
  const key = `${min}.${max}`;
  let found = formatters.get(key);
  if (!found) {
    found = new Intl.NumberFormat('ru-RU', { minimumFractionDigits: min, maximumFractionDigits: max });
    formatters.set(key, found);
  }
  return found;
}

const minus = (text: string): string => text.replace('-', '−');

/** The number with exactly that many decimals: "1 234,50". */
export const fnum = (value: number, decimals = 0): string => minus(formatter(decimals, decimals).format(value));

/** The number with at most that many decimals: "1 234,5". */
export const fmx = (value: number, decimals = 1): string => minus(formatter(0, decimals).format(value));

/** The short form with a word for the magnitude: "1,2 млн". */
export function fcomp(value: number): string {
  const size = Math.abs(value);
  if (size >= 1e12) return `${fmx(value / 1e12, 2)} трлн`;
  if (size >= 1e9) return `${fmx(value / 1e9, 2)} млрд`;
  if (size >= 1e6) return `${fmx(value / 1e6)} млн`;
  if (size >= 1e4) return `${fmx(value / 1e3, 0)} тыс`;
  return fmx(value, size < 10 ? 1 : 0);
}

/** A percentage, with "+" in front of a rise unless `sign` is off: "+12,3%". */
export const pct = (value: number, decimals = 1, sign = true): string =>
  `${sign && value > 0 ? '+' : ''}${fnum(value, decimals)}%`;

/** The form of a noun that Russian asks for after a number: `plural(n, 'запись', 'записи', 'записей')`. */
export function plural(n: number, one: string, few: string, many: string): string {
  const tens = Math.abs(n) % 100;
  const units = tens % 10;
  if (tens > 10 && tens < 20) return many;
  if (units > 1 && units < 5) return few;
  return units === 1 ? one : many;
}

/** The number and its noun: `count(2, 'запись', 'записи', 'записей')` is "2 записи". */
export const count = (n: number, one: string, few: string, many: string): string =>
  `${fmx(n)} ${plural(n, one, few, many)}`;
