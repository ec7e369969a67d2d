import { GSHIFTS, type GuardShift } from '#data';
import { dateStr, hhmm, last, toast } from '#kit';
import { xCreate, xOpen, xUpdate } from '#records';
import { isCurrent } from '../today.ts';
import { guards } from './guards.ts';

/** Sends the first guard who has no shift today, or the last of all, to the post of one who hasn't come. */
export function callReserve(r: GuardShift): void {
  const { id, st, who, post, to } = r;
  const busy = new Set(GSHIFTS.filter(isCurrent).map((shift) => shift.who));
  const all = guards();
  const reserve = all.find((guard) => !busy.has(guard)) ?? last(all)!;
  if (st === 'plan') xUpdate('gshift', id, { st: 'miss', note: 'Не вышел, вызван резерв' });
  // After midnight the rest of the night is today's.
  const date = isCurrent(r) ? dateStr(0) : r.date;
  const shift = { post, date, who: reserve, from: hhmm(new Date()), to, note: `Резерв вместо ${who}`, reserve: true as const };
  const made = xCreate('gshift', shift);
  toast(`${reserve} выезжает на пост, будет через 25 минут`, 'ok', { label: 'Открыть', fn: () => xOpen('gshift', made.id) });
}
