/** Round values, evenly spaced in about `n` steps, whose ends take in the range. */
export function ticks(min: number, max: number, n = 4): { low: number; high: number; at: number[] } {
  const top = max > min ? max : min + 1;
  const raw = (top - min) / n;
  const magnitude = 10 ** Math.floor(Math.log10(raw));
  const step = magnitude * ([1, 2, 2.5, 5].find((size) => size >= raw / magnitude) ?? 10);
  // The hair keeps a range that ends on a step from gaining another one.
  const low = Math.floor(min / step + 1e-9) * step;
  const high = Math.ceil(top / step - 1e-9) * step;
  const count = Math.round((high - low) / step) + 1;
  return { low, high, at: Array.from({ length: count }, (_, i) => Number((low + i * step).toPrecision(12))) };
}
