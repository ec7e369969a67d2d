/*
 * Searches goods by name or article and shows stock and cell. The search field keeps the query,
 * and both drawing and mounting get their list from the one function that filters by it; tapping a
 * row hands the article to the scanner screen.
 */
import { isLow, type Sku } from '#data';
import { A, empty, fmx, html, type Markup, S } from '#kit';
import { skuCell } from '#record-types/warehouse/zones.ts';
import { drawRuns, longList } from '#records';
import { mgo } from '../../shell/navigation.ts';
import { mHead, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';
import { search } from '../../shell/search.ts';
import { goods } from './own.ts';

const sought = search('wFind', 'Поиск товара', 'Название или артикул');

const row = (item: Sku): Markup =>
  mRow({
    icon: 'box',
    tone: isLow(item) ? 'warn' : 'mute',
    title: item.n,
    sub: `${item.sku} · ячейка ${skuCell(item)}`,
    right: html`<b class="num">${fmx(item.qty, 2)}</b><small>${item.wh}</small>`,
    use: { a: 'wFindOpen', s: item.sku },
  });

function found() {
  // An empty query matches all goods. Name and article are joined by a space, so a query may run
  // from the end of one into the start of the other.
  const wanted = sought.now.trim().toLowerCase();
  return longList(
    goods().filter(({ n, sku }) => `${n} ${sku}`.toLowerCase().includes(wanted)),
    row,
  );
}

MS.w_find = {
  title: 'Товары',
  app: 'wms',
  tab: 'w_find',
  desc: 'Поиск товара по названию или артикулу: остаток и ячейка хранения.',
  hints: ['Поиск', 'Ячейка хранения'],
  render() {
    const { items, frame } = found();
    return html`
      ${mHead('Товары', 'Где лежит и сколько')}
      ${sought.html(items.length)}
      ${items.length ? mSec(null, frame) : empty('search', 'Ничего не нашли')}`;
  },
  mount: (body) => drawRuns(body, found()),
};

A.wFindOpen = ({ dataset: { s = '' } }) => {
  // Set before moving on, as the scanner screen draws the article that stands here.
  S.wScan = s;
  mgo('w_scan');
};
