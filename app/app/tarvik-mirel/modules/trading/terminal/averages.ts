type Average = number | null;

/** The mean of the last `n` values at each of them, as soon as there are so many. */
export function sma(values: readonly number[], n: number): Average[] {
  let total = 0;
  return values.map((value, i) => {
    total += value - (values[i - n] ?? 0);
    return i < n - 1 ? null : total / n;
  });
}

/** A mean in which later values count more. It shows once half of `n` values have gone into it. */
export function ema(values: readonly number[], n: number): Average[] {
  const weight = 2 / (n + 1);
  let mean = values[0];
  return values.map((value, i) => {
    mean += (value - mean) * weight;
    return i < n / 2 ? null : mean;
  });
}
