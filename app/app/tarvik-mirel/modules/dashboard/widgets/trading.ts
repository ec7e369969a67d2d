import { BOTS, MKT } from '#data';
import { html, ibtn, type Markup, panel, S, tag, usdc, usds } from '#kit';
import { noModule, xModDenied } from '#records';
import { chgHTML, LIVE, link, live, liveChart, portfolioValue } from '#shell';
import { releaseButton, stopButton } from '../../trading/emergency-stop.ts';
import { earned } from '../../trading/worth.ts';

LIVE.earnedToday = () => `${usds(earned())} сегодня`;

/** The portfolio goes with Bitcoin, its largest position, and ends at what it is worth now. */
function run() {
  const { hist, px } = MKT.BTC;
  const values = hist.map((price, i) => portfolioValue() + (price - px) * 24 - 600 * (hist.length - 1 - i));
  return { labels: values.map(() => ''), series: [{ name: 'Портфель', values }] };
}

const figures = (): Markup => html`
  <div class="portfolio">
    <small class="muted">Стоимость портфеля</small><b>${live('portfolio')}</b>
    <small class="px-up">${live('earnedToday')}</small>
  </div>
  ${liveChart('line', run, { h: 110, area: true, noX: true, noY: true, noGrid: true, zero: false, fmt: usdc })}
  <div class="quotes">${['BTC', 'ETH', 'NVDA'].map((market) => tag(html`${market} ${chgHTML(market)}`))}</div>
  <div class="row"><span class="grow">Ботов в работе: ${BOTS.filter(({ on }) => on).length} из ${BOTS.length}</span>
    ${S.kill ? releaseButton('sm') : stopButton({ cls: 'dangerfill sm' })}</div>`;

export function trading(): Markup {
  const terminal = link('trading');
  return panel('Трейдинг', xModDenied('trading') ? noModule('trading') : figures(), {
    cls: 'c3',
    sub: 'Все счета и биржи',
    acts: terminal && ibtn('ext', terminal, 'Открыть терминал'),
  });
}
