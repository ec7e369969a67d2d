/*
 * Moves the market prices at random and writes the results straight into the terminal's elements,
 * which must be on the page already. `movePrices` has to come first, because `fillBook` then
 * spreads its lines around the new price of the symbol in `S.sym`; `drawBars` redraws the chart
 * last.
 */
import { MKT, POSITIONS } from '#data';
import { $, $$, fcomp, fnum, pct, S, usds } from '#kit';
import { ema, sma } from '#modules/trading/terminal/averages.ts';
import { bars } from '#modules/trading/terminal/bars.ts';

// The terminal's tick as one would write it for this page alone: everything is worked out and set, whatever it was.

function show(el: HTMLElement, text: string, up: boolean): void {
  el.textContent = text;
  el.className = up ? 'px-up' : 'px-down';
}

function movePrices(): void {
  for (const market of Object.values(MKT)) {
    // The step is at most `vol` of the price either way: 100 with a `vol` of 0.01 lands between 99
    // and 101. An unchanged price counts as up.
    const px = Number((market.px * (1 + (Math.random() - 0.5) * 2 * market.vol)).toFixed(market.dec));
    market.dir = px >= market.px ? 1 : -1;
    market.px = px;
  }
  for (const el of $$('[data-px]')) {
    const { px, dec, dir } = MKT[el.dataset.px!];
    show(el, fnum(px, dec), dir === 1);
  }
  for (const el of $$('[data-chg]')) {
    const { px, open } = MKT[el.dataset.chg!];
    show(el, pct(((px - open) / open) * 100, 2), px >= open);
  }
  for (const el of $$('[data-pnl]')) {
    const { k, entry, qty, side } = POSITIONS.find(({ id }) => id === el.dataset.pnl)!;
    // A short position gains when the price falls. Entry 100, price 90 and quantity 2 give 20,
    // which the percentage form shows as 20 / 100 / 2, or 10 %.
    const result = (MKT[k].px - entry) * qty * (side === 'short' ? -1 : 1);
    show(el, el.dataset.unit ? pct((result / entry / qty) * 100, 2) : usds(result), result >= 0);
  }
}

function fillBook(): void {
  const { px, dec } = MKT[S.sym];
  for (const [i, line] of $$('.book tr[style]').entries()) {
    // The first eight lines lie above the price, the farthest on top, and the others below: `i` of
    // 0, 7 and 8 gives the factors 8, 1 and -1.
    const price = px * (1 + 0.00012 * (i < 8 ? 8 - i : 7 - i) * (1 + Math.random() * 0.3));
    const size = Math.random() * 3 + 0.1;
    line.style.setProperty('--share', `${Math.round(size * 32)}%`);
    line.children[0].textContent = fnum(price, dec);
    line.children[1].textContent = fnum(size, 3);
    line.children[2].textContent = fcomp(price * size);
  }
}

function drawBars(): void {
  const all = bars();
  const { dec } = MKT[S.sym];
  const low = Math.min(...all.map(({ l }) => l));
  const high = Math.max(...all.map(({ h }) => h));
  const x = (i: number) => (8 + i * 5.4).toFixed(1);
  // SVG counts downwards, so the highest price lands at 20 and the lowest at 300.
  const y = (price: number) => (300 - ((price - low) / (high - low)) * 280).toFixed(1);
  // Bars and volumes of rising prices go to 0 and 1, those of falling ones to 2 and 3, and the two
  // averages follow as 4 and 5. The paths found below are matched by this order alone.
  const shapes = ['', '', '', ''];
  for (const [i, { o, h, l, c, v }] of all.entries()) {
    const side = c >= o ? 0 : 2;
    shapes[side] += `M${x(i)} ${y(h)}V${y(l)}h1V${y(h)}ZM${x(i)} ${y(o)}V${y(c)}h4V${y(o)}Z`;
    shapes[side + 1] += `M${x(i)} 378V${(378 - v / 25).toFixed(1)}h4V378Z`;
  }
  const closes = all.map(({ c }) => c);
  for (const line of [sma(closes, 20), ema(closes, 50)])
    shapes.push(`M${line.flatMap((price, i) => (price === null ? [] : `${x(i)} ${y(price)}`)).join('L')}`);
  const paths = $$('.market svg :is(g[fill]:not(g[fill] ~ g[fill] ~ g[fill]) path, .trace)');
  for (const [i, path] of paths.entries()) path.setAttribute('d', shapes[i]);
  // Bar 89 is taken for the latest, which holds while `bars()` gives ninety.
  $('.market svg .last')!.setAttribute('transform', `translate(0 ${y(closes[89])})`);
  $('.market svg .last text')!.textContent = fnum(closes[89], dec);
  const { o, h, l, c, t } = all[89];
  const texts = [...[o, h, l, c].map((price) => fnum(price, dec)), t];
  for (const [i, el] of $$('.ohlc b').entries()) el.textContent = texts[i];
}

export function tickByHand(): void {
  movePrices();
  fillBook();
  drawBars();
}
