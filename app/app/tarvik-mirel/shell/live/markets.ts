import { type Market, MKT, POSITIONS, type Position } from '#data';
import { $$, fnum, html, type Markup, pct, write } from '#kit';

/** Dollars on the trading account that are in no position. Trades change them. */
export let CASH_USD = 2_270_000;

export function setCash(dollars: number): void {
  CASH_USD = dollars;
}

/** What an open position has earned or lost so far, in dollars. */
export const posPnl = ({ k, side, entry, qty }: Position): number =>
  (MKT[k].px - entry) * qty * (side === 'short' ? -1 : 1);

/** What an open position adds to the account, and what closing it returns: of a short one, only what it has earned. */
export const posWorth = (p: Position): number => (p.side === 'short' ? posPnl(p) : MKT[p.k].px * p.qty);

/** What the trading account is worth now, in dollars. */
export const portfolioValue = (): number => POSITIONS.reduce((total, p) => total + posWorth(p), CASH_USD);

/** How far a market has moved since the day opened, in percent. */
const change = ({ px, open }: Market): number => ((px - open) / open) * 100;

/** A market's price, which moves with it. */
export function pxHTML(k: string): Markup {
  const { px, dec, dir } = MKT[k];
  return html`<b class="${dir === -1 ? 'px-down' : 'px-up'}" data-px="${k}">${fnum(px, dec)}</b>`;
}

/** A market's change today, which moves with it. */
export function chgHTML(k: string): Markup {
  const today = change(MKT[k]);
  return html`<b class="${today >= 0 ? 'px-up' : 'px-down'}" data-chg="${k}">${pct(today, 2)}</b>`;
}

/** Writes a figure that moves with the markets, in the colour of its direction. */
export function writeMoving(el: HTMLElement, text: string, up: boolean): void {
  write(el, text);
  if (el.classList.contains(up ? 'px-up' : 'px-down')) return;
  el.classList.toggle('px-up', up);
  el.classList.toggle('px-down', !up);
}

/** Moves the prices a little. Elements with `data-px` or `data-chg` show a market's price and its change today. */
export function marketsTick(): void {
  for (const market of Object.values(MKT)) {
    const { px, open, vol, hist, dec } = market;
    const moved = px * (1 + (Math.random() - 0.5) * 2 * vol + ((open - px) / open) * 0.002);
    // Prices have no more decimals than are shown, so that what is computed from them agrees with what one sees.
    const next = Math.max(10 ** -dec, Number(moved.toFixed(dec)));
    market.px = next;
    market.dir = next >= px ? 1 : -1;
    hist[hist.length - 1] = next;
    if (Math.random() < 0.06) {
      hist.push(next);
      hist.shift();
    }
  }
  for (const el of $$('[data-px]')) {
    const market = MKT[el.dataset.px!];
    if (market) writeMoving(el, fnum(market.px, market.dec), market.dir !== -1);
  }
  for (const el of $$('[data-chg]')) {
    const market = MKT[el.dataset.chg!];
    if (!market) continue;
    const today = change(market);
    writeMoving(el, pct(today, 2), today >= 0);
  }
}
