import { BOTS, MKT, POSITIONS } from '#data';
import { btn, html, ibtn, type Markup, panel, sum, tag, usd, usdc, usds } from '#kit';
import { chgHTML, LIVE, link, live, liveChart, portfolioValue, posPnl } from '#shell';

LIVE.portfolio = () => usd(portfolioValue(), 0);
LIVE.portfolioShort = () => usdc(portfolioValue());
/** What trading has earned today. */
const today = (): string => usds(18_420 + 0.004 * sum(POSITIONS.map(posPnl)));
LIVE.earned = today;
LIVE.earnedToday = () => `${today()} сегодня`;

/** The portfolio goes with Bitcoin, its largest position. */
function run() {
  const { hist } = MKT.BTC;
  const values = hist.map((price, i) => 2_790_000 + (price - hist[0]) * 24 + 600 * i);
  return { labels: values.map(() => ''), series: [{ name: 'Портфель', values }] };
}

export function trading(): Markup {
  const terminal = link('trading');
  return panel(
    'Трейдинг',
    html`
      <div class="portfolio">
        <small class="muted">Стоимость портфеля</small><b>${live('portfolio')}</b>
        <small class="px-up">${live('earnedToday')}</small>
      </div>
      ${liveChart('line', run, { h: 110, area: true, noX: true, noY: true, noGrid: true, zero: false, fmt: usdc })}
      <div class="quotes">${['BTC', 'ETH', 'NVDA'].map((market) => tag(html`${market} ${chgHTML(market)}`))}</div>
      <div class="row"><span class="grow">Ботов в работе: ${BOTS.filter(({ on }) => on).length} из ${BOTS.length}</span>
        ${btn('Стоп-кран', { cls: 'dangerfill sm', icon: 'octagon', a: 'killAll' })}</div>`,
    {
      cls: 'c3',
      sub: 'Все счета и биржи',
      acts: terminal && ibtn('ext', terminal, 'Открыть терминал'),
    },
  );
}
