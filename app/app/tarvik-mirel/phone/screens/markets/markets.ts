/*
 * Builds the phone's trading overview and registers it as MS.markets: the worth of the portfolio,
 * how it is split, the watched markets and the open positions. Figures that move are live pieces,
 * of which mSplit is defined here. Rows of markets and positions lead to the asset screen with the
 * market's key, which asset.ts receives as p.
 */
import { type Market, MKT, POSITIONS, type Position } from '#data';
import { btn, data, empty, html, ic, type Markup, percentOf, seriesColor, sum, usd, usdc } from '#kit';
import { isStarred, watched } from '#modules/trading/stars.ts';
import { exact, quantity } from '#modules/trading/terminal/figures.ts';
import { pnl } from '#modules/trading/terminal/positions.ts';
import { parts } from '#modules/trading/worth.ts';
import { worthOver } from '#modules/trading/worth-over-time.ts';
import { chgHTML, LIVE, live, liveChart, pxHTML } from '#shell';
import { choice } from '../../shell/choice.ts';
import { mCard, mHead, mRow, mSec } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';
import { BARE } from './prices.ts';

/** The days that the chart of the portfolio covers. */
const days = choice('mDays', 'Период', { '1': 'День', '7': 'Неделя', '30': 'Месяц', '365': 'Год' }, '1');

/**
 * The chart gets a function instead of values, so days.now is read whenever it is called. The keys
 * of the choice are strings, hence Number: '7' asks worthOver for 7 days.
 */
const worth = (): Markup =>
  mCard(
    null,
    html`<div class="stack">
      <div>
        <small class="muted">Стоимость портфеля</small>
        <p class="value">${live('portfolio')}</p>
        <p>${live('earned')} ${live('earnedPart')} <span class="muted">сегодня</span></p>
      </div>
      ${liveChart('line', () => worthOver(Number(days.now)), { ...BARE, h: 110, fmt: usdc })}
      ${days.html()}
    </div>`,
  );

/** The parts of the portfolio as one bar. */
LIVE.mSplit = () => {
  const all = parts();
  // Each part grows by its share of this sum: parts worth 600 and 400 take widths in the ratio 3
  // to 2. The bar is hidden from screen readers, as it holds no text.
  const whole = sum(all.map(({ value }) => value));
  return html`<div class="m-split" aria-hidden="true">${all.map(({ name, value }, i) => {
    const color = seriesColor(i);
    return html`<i${data({ tt: name, ttv: usd(value, 0), ttc: color })} style="flex-grow:${percentOf(value, whole).toFixed(1)};background:${color}"></i>`;
  })}</div>`;
};

/**
 * Keyed by the cls of a market, so the keys must match that data exactly. A class without an entry
 * falls back to trendup in market().
 */
const ICONS: Record<string, string | undefined> = { Крипто: 'bitcoin', Валюта: 'dollar', Металлы: 'coins' };

const market = ({ k, sym, name, cls }: Market): Markup =>
  mRow({
    icon: ICONS[cls] ?? 'trendup',
    tone: 'mute',
    title: html`${sym}${isStarred(k) && html` ${ic('star', 14)}`}`,
    sub: name,
    right: html`${pxHTML(k)}${chgHTML(k)}`,
    use: toScreen('asset', k),
    cls: 'm-quote',
  });

function position(one: Position): Markup {
  const { k, side, qty, entry } = one;
  const { sym, dec } = MKT[k];
  // A long position points up here, whereas a waiting buy order on the asset screen has arrowdr.
  // The tones agree: ok for long and buy, err for the others.
  const isLong = side === 'long';
  return mRow({
    icon: isLong ? 'arrowur' : 'arrowdr',
    tone: isLong ? 'ok' : 'err',
    title: `${sym}, ${isLong ? 'лонг' : 'шорт'}`,
    sub: `${quantity(qty)} по ${exact(entry, dec)}`,
    right: html`<b>${pnl(one)}</b>`,
    use: toScreen('asset', k),
    cls: 'm-quote',
  });
}

function markets(): Markup {
  // When toScreen gives nothing for the bots, the head is drawn without their button.
  const bots = toScreen('bots');
  return html`${mHead('Рынки', 'Все счета и биржи', bots && btn('Боты', { icon: 'bot', data: bots }))}
    ${worth()}
    ${mCard('Распределение', html`<div class="stack">${live('mSplit')}${live('parts')}</div>`)}
    ${mSec('Избранное', watched().map(market))}
    ${mSec('Позиции', POSITIONS.length ? POSITIONS.map(position) : empty('candles', 'Открытых позиций нет'))}`;
}

MS.markets = {
  title: 'Рынки',
  tab: 'markets',
  desc: 'Портфель и котировки в реальном времени. Нажмите на инструмент, чтобы открыть график и выставить ордер.',
  hints: ['Живые цены', 'Переключатель периода', 'Боты и стоп-кран'],
  mod: 'trading',
  render: markets,
};
