/**
 * Digits as Russians write them, with spaces that don't break. The browser can do this too,
 * but takes so long to get ready for it that the first screen would come visibly later.
 */
function russian(value: number, decimals: number, zeros: boolean): string {
  if (!Number.isFinite(value)) return '—';
  const size = Math.abs(value);
  const scale = 10 ** decimals;
  // The machine holds a little less than 0.15, which is to become 0.2 all the same. What is whole stays so.
  const exact = size * scale;
  const units = Number.isInteger(exact) ? exact : Math.round(exact * (1 + Number.EPSILON));
  // A number beyond this size holds no decimals.
  const fits = Number.isSafeInteger(units);
  const rest = fits ? units % scale : 0;
  let text = String(fits ? Math.trunc(units / scale) : BigInt(Math.round(size)));
  for (let at = text.length - 3; at > 0; at -= 3) text = `${text.slice(0, at)}\u00a0${text.slice(at)}`;
  if (zeros ? decimals : rest) {
    const part = String(rest).padStart(decimals, '0');
    text += `,${zeros ? part : part.replace(/0+$/, '')}`;
  }
  return value < 0 ? `−${text}` : text;
}

/** The number with exactly that many decimals: "1 234,50". */
export const fnum = (value: number, decimals = 0): string => russian(value, decimals, true);

/** The number with at most that many decimals: "1 234,5". */
export const fmx = (value: number, decimals = 1): string => russian(value, decimals, false);

/** The short form with a word for the magnitude: "1,2 млн". What would round up to 1 000 has the next word: "1 млн". */
export function fcomp(value: number): string {
  const size = Math.abs(value);
  if (size >= 999.995e9) return `${fmx(value / 1e12, 2)}\u00a0трлн`;
  if (size >= 999.95e6) return `${fmx(value / 1e9, 2)}\u00a0млрд`;
  if (size >= 999.5e3) return `${fmx(value / 1e6)}\u00a0млн`;
  if (size >= 1e4) return `${fmx(value / 1e3, 0)}\u00a0тыс`;
  return fmx(value, size < 10 ? 1 : 0);
}

/** The number with a sign for its direction: "+5", "−5". What rounds to nothing has none. */
export function fsign(value: number, decimals = 0): string {
  const text = fnum(value, decimals);
  if (!/[1-9]/.test(text)) return text.replace('−', '');
  return value > 0 ? `+${text}` : text;
}

/** A percentage, with "+" in front of a rise unless `sign` is off: "+12,3%". */
export const pct = (value: number, decimals = 1, sign = true): string => `${(sign ? fsign : fnum)(value, decimals)}%`;

/** How many percent of the whole a part is; none of nothing. */
export const percentOf = (part: number, whole: number): number => (whole ? (part / whole) * 100 : 0);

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
