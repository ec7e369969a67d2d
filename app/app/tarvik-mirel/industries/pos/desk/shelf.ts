import type { CashShift } from '#data';
import {
  A,
  btn,
  chips,
  empty,
  findHTML,
  fmtD,
  html,
  ic,
  type Markup,
  type Piece,
  panel,
  pill,
  rub,
  S,
  sel,
  tag,
} from '#kit';
import { isToday } from '#record-types/today.ts';
import { type Body, drawRuns, longCards } from '#records';
import { refresh } from '#shell';
import { putIn } from './fill.ts';
import { goodsOf } from './goods.ts';
import type { Good } from './sale.ts';
import { deskShift, openShifts, standAt } from './state.ts';

/** Whether it has that code, as a scanner reads it or somebody types it. */
export const hasCode = ({ id, bar }: Good, text: string): boolean => id.toLowerCase() === text || bar === text;

/** What the cashier looks for. */
export const wanted = (): string => S.pos.q.trim().toLowerCase();

/** The goods that the cashier looks for. */
export function found(all: readonly Good[]): Good[] {
  const { cat } = S.pos;
  const text = wanted();
  return all.filter(
    (good) => (!cat || good.cat === cat) && (good.n.toLowerCase().includes(text) || hasCode(good, text)),
  );
}

/** What the cashier has to know of something: that it can't be sold, or what will be checked. */
function sign({ out, vol, mark }: Good): Piece {
  if (out) return pill(out, 'err', 'nd');
  if (vol) return tag(html`${ic('idcard', 12)}18+ · ЕГАИС`);
  return mark && tag(html`${ic('scan', 12)}Честный знак`);
}

/** Goods as buttons. */
const buttons = (some: readonly Good[]): Body<Good> =>
  longCards(some, (good) => {
    const { id, n, p, out } = good;
    return html`<button type="button" class="good" data-a="posAdd" data-id="${id}"${out && html` disabled title="${out}"`}>
      <b class="clamp">${n}</b><span class="ends"><span class="num">${rub(p)}</span>${sign(good)}</span>
    </button>`;
  });

/** What stands on the screen that was drawn last. */
let goods: Body<Good> | undefined;

/** Draws the goods in sight. */
export function drawGoods(view: HTMLElement): void {
  if (goods) drawRuns(view, goods);
}

/** What the desk sells, and where it stands. */
export function shelf(shift: CashShift): Markup {
  const all = goodsOf(shift);
  goods = buttons(found(all));
  const { items, frame } = goods;
  const { cat, q } = S.pos;
  const points = openShifts().map((r) => {
    const day = isToday(r) ? [] : [fmtD(r.date, { rel: true })];
    return [r.id, [r.pt, r.who.split(' ')[0], ...day].join(' · ')] as const;
  });
  const categories = [...new Set(all.map((good) => good.cat))];
  return panel(
    null,
    html`<div class="seek">
        ${sel('posPt', points, shift.id, html`data-ch="posPt" aria-label="Точка продаж"`)}
        <form novalidate>
          ${findHTML(q, 'Поиск или штрихкод', { in: 'posQ' }, 'Поиск товара', wanted() ? items.length : undefined)}
          ${btn('Добавить по коду', { a: 'posScan', submit: true, attrs: html`hidden` })}
        </form>
      </div>
      ${chips([['', 'Все'], ...categories.map((one) => [one, one] as const)], cat, 'posCat')}
      <div class="shelf">${items.length ? frame : empty('search', 'Ничего не найдено', 'Измените запрос')}</div>`,
    { cls: 'goods' },
  );
}

A.posPt = ({ value }: HTMLSelectElement) => {
  standAt(value);
  refresh();
};

A.posCat = ({ dataset: { v = '' } }) => {
  S.pos.cat = v;
  refresh();
};

A.posQ = ({ value }: HTMLInputElement) => {
  S.pos.q = value;
  refresh();
};

A.posAdd = ({ dataset: { id } }) => {
  const shift = deskShift();
  const good = shift && goodsOf(shift).find((one) => one.id === id);
  if (good) putIn(shift, good);
};
