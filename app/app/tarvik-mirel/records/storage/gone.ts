import { GONE, serial } from '../engine/ids.ts';
import { demoValue, whenLoaded } from './demo-value.ts';

const kept = demoValue<Record<string, number>>('gone', {});

whenLoaded(() => {
  GONE.clear();
  for (const [series, number] of Object.entries(kept.get())) GONE.set(series, number);
});

/** Keeps the numbers of deleted records, so that no other one gets them, also when the trash has been emptied. */
export function noteGone(ids: readonly string[]): void {
  let isHigher = false;
  for (const id of ids) {
    const [series, number] = serial(id);
    if (!number || Number(number) <= (GONE.get(series) ?? -1)) continue;
    GONE.set(series, Number(number));
    isHigher = true;
  }
  if (isHigher) kept.set(Object.fromEntries(GONE));
}
