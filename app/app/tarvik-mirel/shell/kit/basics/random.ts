/**
 * A generator of numbers in [0, 1) that repeats for the same seed (Mulberry32).
 * Everything random that must look the same at every start draws from one of its own.
 */
export function rnd(seed?: number): () => number {
  let state = Number(seed) >>> 0 || 1;
  return () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let t = Math.imul(state ^ (state >>> 15), state | 1);
    t = (t + Math.imul(t ^ (t >>> 7), t | 61)) ^ t;
    return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
  };
}

/** `n` steps of a multiplicative random walk; the start itself is not among them. */
export function walk(n: number, start: number, vol: number, drift = 0, seed = 1): number[] {
  const next = rnd(seed);
  let value = start;
  return Array.from({ length: n }, () => {
    value *= 1 + drift + (next() - 0.5) * vol;
    return value;
  });
}

/** Lets a walk end at a value, and not by a jump: each step takes its share of the way there. */
export function leadTo(values: readonly number[], end: number): number[] {
  const rest = end - values[values.length - 1];
  return values.map((value, i) => value + (rest * (i + 1)) / values.length);
}

/** A whole number that is always the same for the same text. */
export function hashStr(text: string): number {
  let hash = 0;
  for (const char of text) hash = (Math.imul(hash, 31) + char.charCodeAt(0)) | 0;
  return Math.abs(hash);
}
