/*
 * Draws the phone screen of one market and registers it as MS.asset. The screen's argument p goes
 * through marketOf in both the body (asset) and the foot (trade), so the two agree on the market
 * even when p names none. The statistics are a live piece looked up by name in LIVE, while
 * positions, orders and the star are read as the screen is rendered. The buttons only name an
 * action and carry its data: mStar is handled here, mOrder in order-sheet.ts.
 */
import { MKT, ORDERS_T, POSITIONS, type Position, type TradeOrder } from '#data';
import { A, btn, facts, fnum, html, ibtn, inSentence, type Markup, stats, toast } from '#kit';
import { isStarred, setStar } from '#modules/trading/stars.ts';
import { exact, quantity } from '#modules/trading/terminal/figures.ts';
import { source } from '#modules/trading/terminal/orders.ts';
import { directionPill, pnl } from '#modules/trading/terminal/positions.ts';
import { changeButton, mayChange } from '#records';
import { chgHTML, LIVE, live, liveChart, pxHTML } from '#shell';
import { choice } from '../../shell/choice.ts';
import { mCard, mNav, mRow, mSec } from '../../shell/parts.ts';
import { mRender } from '../../shell/render.ts';
import { MS } from '../../shell/screens.ts';
import { SIDES } from './order-sheet.ts';
import { BARE, PERIODS, pricesOver } from './prices.ts';

/** The period that the chart of a market covers. */
const period = choice('mPeriod', 'Период', PERIODS, '1Д');

/** The market that the screen is about. */
const marketOf = (p: string) => MKT[p] ?? MKT.BTC;

/**
 * Keeps the position whole beside its fields, because directionPill and pnl need all of it. The id
 * travels in the button's data and tells posClose which position is meant.
 */
const held = (one: Position): Markup => {
  const { id, k, qty, entry } = one;
  return mCard(
    html`Ваша позиция ${directionPill(one)}`,
    facts([
      ['Количество', quantity(qty)],
      ['Средняя цена', exact(entry, MKT[k].dec)],
      ['Результат', html`<b>${pnl(one)}</b>`],
    ]),
    changeButton('trading', 'Закрыть', { cls: 'sm', a: 'posClose', data: { id } }),
  );
};

/** An order of the market that waits for its price, and can be taken back. */
const waiting = ({ id, k, side, type, px, qty, t, bot }: TradeOrder): Markup => {
  const isBuy = side === 'buy';
  // Used twice, in the row and as what the button is about, so both name the same quantity and
  // price.
  const what = `${quantity(qty)} по ${exact(px, MKT[k].dec)}`;
  return mRow({
    icon: isBuy ? 'arrowdr' : 'arrowur',
    tone: isBuy ? 'ok' : 'err',
    title: `${isBuy ? 'Покупка' : 'Продажа'}, ${inSentence(type)}`,
    sub: html`${what}, ${t}${bot && html`<br>${source(bot)}`}`,
    right: changeButton('trading', 'Отменить', { cls: 'sm', a: 'ordCancel', data: { id }, about: what }),
  });
};

/** Between which prices a market has been today. It may leave them while somebody looks. */
function range(k: string): Markup {
  const { open, hist, dec, venue } = MKT[k];
  const price = (value: number) => fnum(value, dec);
  // The extremes are worked out from hist on each call, so a new high or low counts the next time.
  // With an empty hist, Math.max would give -Infinity.
  return stats([
    ['Открытие', price(open)],
    ['Максимум', price(Math.max(...hist))],
    ['Минимум', price(Math.min(...hist))],
    ['Площадка', venue],
  ]);
}
// One entry for each market, made once as the module loads. The name has to match the one that
// asset() passes to live().
for (const k of Object.keys(MKT)) LIVE[`mRange${k}`] = () => range(k);

function asset(p: string): Markup {
  // From here on k counts, not p: for an unknown p it is the k of MKT.BTC, and chart, positions
  // and orders all follow it.
  const { k, sym, name, venue, dec } = marketOf(p);
  const orders = ORDERS_T.filter((order) => order.k === k);
  return html`${mNav(sym, ibtn('star', 'mStar', 'В избранное', { data: { k }, pressed: isStarred(k) }))}
    <div>
      <p class="muted">${name}, ${venue}</p>
      <p class="value">${pxHTML(k)}</p>
      <p>${chgHTML(k)} <span class="muted">за сутки</span></p>
    </div>
    ${liveChart('line', () => pricesOver(k, period.now), { ...BARE, h: 200, fmt: (value) => fnum(value, dec) })}
    ${period.html()}
    ${mCard('Статистика', live(`mRange${k}`))}
    ${POSITIONS.filter((one) => one.k === k).map(held)}
    ${mSec('Ордера', orders.map(waiting))}`;
}

/** To sell or to buy, for those who may. */
function trade(p: string): Markup | false {
  // The button gets the k that was found, so the order sheet opens for the market on the screen.
  const { k } = marketOf(p);
  const buttons = Object.entries(SIDES).map(([v, [label, cls]]) => btn(label, { cls, data: { a: 'mOrder', v, p: k } }));
  return mayChange('trading') && html`<div class="m-pair">${buttons}</div>`;
}

MS.asset = {
  title: 'Инструмент',
  desc: 'Карточка инструмента: живая цена, график, статистика и покупка в два тапа через шторку ордера.',
  hints: ['Живая цена', 'Таймфреймы', 'Шторка ордера с подтверждением'],
  mod: 'trading',
  render: asset,
  foot: trade,
};

A.mStar = ({ dataset: { k = '' } }) => {
  // Read before it is changed, since the message depends on the new state.
  const on = !isStarred(k);
  setStar(k, on);
  if (on) toast('Добавлено в избранное');
  else toast('Убрано из избранного', 'info');
  // The star's pressed state is part of the rendered screen, so it has to be drawn again.
  mRender();
};
