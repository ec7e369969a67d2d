import type { Campaign } from '#data';
import { xShown, xUpdate } from '#records';

const WEAK = 'B2B-логистика: тендеры';
const STRONG = 'Поиск: электроника Москва';

/** The most that moves at once, in roubles. */
const MOST = 2_000_000;

export interface Transfer {
  from: Campaign;
  to: Campaign;
  sum: number;
}

/** What Mirel would move between the campaigns on show, from one that hardly pays to one that does, as long as there is money left to move. */
export function transfer(): Transfer | undefined {
  const [from, to] = [WEAK, STRONG].map((name) => xShown('campaign').find(({ n, st }) => n === name && st !== 'done'));
  const sum = from ? Math.min(MOST, from.budget - from.spent) : 0;
  return from && to && sum > 0 ? { from, to, sum } : undefined;
}

/** Moves the money, or back. */
export function move({ from, to, sum }: Transfer): void {
  xUpdate('campaign', from.id, { budget: from.budget - sum });
  xUpdate('campaign', to.id, { budget: to.budget + sum });
}
