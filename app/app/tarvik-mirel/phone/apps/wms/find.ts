import { isLow, type Sku } from '#data';
import { A, eachUser, empty, findHTML, fmx, html, type Markup, S } from '#kit';
import { skuCell } from '#record-types/warehouse/zones.ts';
import { drawRuns, longList } from '#records';
import { mgo } from '../../shell/navigation.ts';
import { mHead, mRow, mSec } from '../../shell/parts.ts';
import { mRender } from '../../shell/render.ts';
import { MS } from '../../shell/screens.ts';
import { goods } from './own.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** What the storekeeper looks for, as typed. */
    wFind: string;
  }
}
eachUser(() => {
  S.wFind = '';
});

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
  const wanted = S.wFind.trim().toLowerCase();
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
      ${findHTML(S.wFind, 'Название или артикул', { in: 'wFind' }, 'Поиск товара', S.wFind ? items.length : undefined)}
      ${items.length ? mSec(null, frame) : empty('search', 'Ничего не нашли')}`;
  },
  mount: (body) => drawRuns(body, found()),
};

A.wFind = ({ value }: HTMLInputElement) => {
  S.wFind = value;
  mRender();
};

A.wFindOpen = ({ dataset: { s = '' } }) => {
  S.wScan = s;
  mgo('w_scan');
};
