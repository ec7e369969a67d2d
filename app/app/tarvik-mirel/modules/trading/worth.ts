import { type Market, MKT, POSITIONS } from '#data';
import { sum, usd, usdc, usds } from '#kit';
import { LIVE, portfolioValue, posPnl } from '#shell';

/** What trading has earned today, in dollars. */
export const earned = (): number => 18_420 + 0.004 * sum(POSITIONS.map(posPnl));

LIVE.portfolio = () => usd(portfolioValue(), 0);
LIVE.portfolioShort = () => usdc(portfolioValue());
LIVE.earned = () => usds(earned());

/** What the long positions in some markets are worth. */
export const held = (isMeant: (market: Market) => boolean): number =>
  sum(POSITIONS.filter(({ k, side }) => side === 'long' && isMeant(MKT[k])).map(({ k, qty }) => MKT[k].px * qty));

/** What some markets are of all that is invested, in percent. */
export const share = (isMeant: (market: Market) => boolean): number =>
  Math.round((held(isMeant) / (held(() => true) || 1)) * 100);
