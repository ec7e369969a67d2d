import { type Market, MKT, POSITIONS } from '#data';
import { delta, sharesLegend, sum, usd, usdc, usds } from '#kit';
import { CASH_USD, LIVE, portfolioValue, posPnl } from '#shell';

/** What trading has earned today, in dollars. */
export const earned = (): number => 18_420 + 0.004 * sum(POSITIONS.map(posPnl));

LIVE.portfolio = () => usd(portfolioValue(), 0);
LIVE.portfolioShort = () => usdc(portfolioValue());
LIVE.earned = () => usds(earned());
LIVE.earnedPart = () => delta((earned() / (portfolioValue() - earned())) * 100);

/** What the long positions in some markets are worth. */
export const held = (isMeant: (market: Market) => boolean): number =>
  sum(POSITIONS.filter(({ k, side }) => side === 'long' && isMeant(MKT[k])).map(({ k, qty }) => MKT[k].px * qty));

/** What some markets are of all that is invested, in percent. */
export const share = (isMeant: (market: Market) => boolean): number =>
  Math.round((held(isMeant) / (held(() => true) || 1)) * 100);

const CLASSES = [...new Set(Object.values(MKT).map(({ cls }) => cls))];

/** What the portfolio consists of: the kinds of assets that are held, and money. */
export const parts = (): { name: string; value: number }[] =>
  [
    ...CLASSES.map((name) => ({ name, value: held(({ cls }) => cls === name) })),
    { name: 'Деньги', value: CASH_USD },
  ].filter(({ value }) => value > 0);

LIVE.parts = () => sharesLegend(parts());
