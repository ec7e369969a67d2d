/*
 * Looks goods up by barcode, article, cell or part of a name and shows the result with a label
 * button and, if there is stock, a way to start a move. The last match is kept in S.wScan as an
 * article, not as an object, so each render looks the record up again; the goods search sets it
 * too before coming here.
 */
import type { Sku } from '#data';
import { scansInto } from '#industries/engine/scanner.ts';
import { $, A, btn, eachUser, facts, fmx, hashStr, html, type Markup, money, nameHTML, S, says, toast } from '#kit';
import { unitOf } from '#record-types/stock/movements.ts';
import { cellAt, skuCell } from '#record-types/warehouse/zones.ts';
import { xGet, xNew } from '#records';
import { mCard, mHead } from '../../shell/parts.ts';
import { mRender } from '../../shell/render.ts';
import { MS } from '../../shell/screens.ts';
import { goods, ownWh, wMe } from './own.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The article that was scanned last. */
    wScan: string;
  }
}
eachUser(() => {
  S.wScan = '';
});

function result(item: Sku): Markup {
  const { sku, n, cat, wh, qty, min, price } = item;
  const unit = unitOf(item);
  return mCard(
    'Результат',
    html`<div class="stack">
      ${nameHTML(n, `${sku} · ${cat}`)}
      ${facts([
        ['Остаток', `${fmx(qty, 2)} ${unit}, склад ${wh}`],
        ['Ячейка', html`<code>${skuCell(item)}</code>`],
        ['Минимум', `${fmx(min, 2)} ${unit}`],
        ['Цена', money(price, { full: true })],
      ])}
      <div class="m-pair">
        ${qty > 0 && btn('Переместить', { icon: 'repeat', a: 'wMove', data: { s: sku } })}
        ${btn('Этикетка', { icon: 'tag', data: says('Этикетка отправлена на принтер Zebra ZD421') })}
      </div>
    </div>`,
  );
}

MS.w_scan = {
  title: 'Сканер',
  app: 'wms',
  tab: 'w_scan',
  desc: 'Свободное сканирование: штрихкод товара или ячейки — остатки, ячейки хранения и быстрые действия.',
  hints: ['Сканирование', 'Остатки по ячейкам', 'Перемещение и этикетка'],
  render() {
    const item = xGet('sku', S.wScan);
    return html`
      ${mHead('Сканер', 'Наведите ТСД на штрихкод или ячейку')}
      <div class="w-finder ${item && 'done'}" aria-hidden="true"><i></i></div>
      ${item && result(item)}`;
  },
  foot: () => html`<form class="w-code">
    <input class="inp" id="wCode" aria-label="Код" placeholder="Штрихкод, артикул или ячейка" autocomplete="off" spellcheck="false">
    ${btn('Сканировать', { cls: 'pri', icon: 'scan', a: 'wScanGo', submit: true, data: { every: 1 } })}
  </form>`,
};

scansInto('#wCode');

/** Without a code, something of the own warehouse comes before the scanner. */
function whatever(all: readonly Sku[]): Sku | undefined {
  const here = all.filter(({ wh }) => wh === ownWh());
  // Falls back to all goods if the own warehouse has none.
  const near = here.length ? here : all;
  // The clock's hash picks one: a hash of 17 over 5 goods gives index 2. With no goods at all the
  // index is NaN, the result undefined, and the caller reports nothing found.
  return near[hashStr(String(Date.now())) % near.length];
}

A.wScanGo = () => {
  const input = $<HTMLInputElement>('#wCode')!;
  const code = input.value.trim().toLowerCase();
  const all = goods();
  // Article, barcode and cell must match in full, a name only in part. As goods() puts the own
  // warehouse first, a product kept in several places is found there first.
  const isMeant = (item: Sku) =>
    [item.sku, item.bar, skuCell(item)].some((one) => one?.toLowerCase() === code) ||
    item.n.toLowerCase().includes(code);
  const found = code ? all.find(isMeant) : whatever(all);
  if (!found) {
    input.select();
    return void toast('Штрихкод не найден в справочнике', 'err');
  }
  input.value = '';
  // Must be set before mRender(), as the screen draws its result from it.
  S.wScan = found.sku;
  mRender();
  toast(`Отсканировано: ${found.n}`);
};

/** Where goods are picked from. */
const PICKED_AT = cellAt('B', 1, 1);

A.wMove = ({ dataset: { s } }) => {
  const item = xGet('sku', s);
  if (!item) return;
  const { sku, n, wh, qty } = item;
  // The arrow with its spaces is what cellsOf() splits on to tell the source cell from the target.
  const cell = `${skuCell(item)} → ${PICKED_AT}`;
  // At most ten are moved at once: a stock of 25 gives q 10, a stock of 4 gives 4. f starts at 0,
  // as nothing has been taken yet.
  xNew(
    'wtask',
    { kind: 'move', wh, ref: `Перемещение ${sku}`, who: wMe(), lines: [{ sku, n, cell, q: Math.min(10, qty), f: 0 }] },
    { single: true },
  );
};
