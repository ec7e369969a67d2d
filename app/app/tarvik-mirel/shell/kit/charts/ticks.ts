export interface Ticks {
  low: number;
  high: number;
  at: number[];
}

/** Round values that cover the range in about `n` steps. */
export function ticks(min: number, max: number, n = 4): Ticks {
  const top = max === min ? min + 1 : max;
  const raw = (top - min) / n;
  const magnitude = 10 ** Math.floor(Math.log10(raw));
  const step = magnitude * ([1, 2, 2.5, 5].find((size) => size >= raw / magnitude) ?? 10);
  const low = Math.floor(min / step + 1e-9) * step;
  const high = Math.ceil(top / step - 1e-9) * step;
  const at: number[] = [];
  for (let value = low; value <= high + step / 2; value += step) at.push(Number(value.toPrecision(12)));
  return { low, high, at };
}
