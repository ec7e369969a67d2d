/*
 * Draws the trading panel: worth, today's earnings, chart, quotes, the count of running bots and
 * the button of the emergency stop. Worth and earnings are placed as live parts; the bots are
 * counted and the button is chosen when the panel is drawn.
 */
import { BOTS } from '#data';
import { html, ibtn, type Markup, panel, S, tag, usdc, usds } from '#kit';
import { noModule, xModDenied } from '#records';
import { chgHTML, LIVE, link, live, liveChart } from '#shell';
import { releaseButton, stopButton } from '../../trading/emergency-stop.ts';
import { earned } from '../../trading/worth.ts';
import { worthOver } from '../../trading/worth-over-time.ts';

LIVE.earnedToday = () => `${usds(earned())} сегодня`;

/**
 * The chart gets a function instead of values, so worthOver(1) can be asked again. S.kill picks
 * the button that releases the stop or the one that sets it.
 */
const figures = (): Markup => html`
  <div class="portfolio">
    <small class="muted">Стоимость портфеля</small><b>${live('portfolio')}</b>
    <small class="px-up">${live('earnedToday')}</small>
  </div>
  ${liveChart('line', () => worthOver(1), { h: 110, area: true, noX: true, noY: true, noGrid: true, zero: false, fmt: usdc })}
  <div class="quotes">${['BTC', 'ETH', 'NVDA'].map((market) => tag(html`${market} ${chgHTML(market)}`))}</div>
  <div class="row"><span class="grow">Ботов в работе: ${BOTS.filter(({ on }) => on).length} из ${BOTS.length}</span>
    ${S.kill ? releaseButton('sm') : stopButton({ cls: 'dangerfill sm' })}</div>`;

export function trading(): Markup {
  const terminal = link('trading');
  // figures runs only if the module isn't denied, so for other users none of its content is built.
  return panel('Трейдинг', xModDenied('trading') ? noModule('trading') : figures(), {
    cls: 'c3',
    sub: 'Все счета и биржи',
    acts: terminal && ibtn('ext', terminal, 'Открыть терминал'),
  });
}
