/*
 * Draws the table of open positions and closes one of them on request. Results are spans marked
 * with the position's id and unit; a hook in `LIVE_HOOKS` finds these marks and writes the current
 * figure into them, without drawing the table again. Closing goes from `A.posClose` through a
 * confirmation to `closePosition`, which settles the opposite trade and ends the position. The
 * audit entry, the toast and `refresh` come after that.
 */
import { MKT, POSITIONS, type Position } from '#data';
import { $$, A, confirmBox, empty, html, type Markup, pct, pill, tableHTML, toast, usds } from '#kit';
import { changeButton, guardChange, xAudit } from '#records';
import { LIVE_HOOKS, posPnl, posWorth, pxHTML, refresh, writeMoving } from '#shell';
import { endPosition, exitsOf, settleTrade } from '../desk.ts';
import { exact, quantity } from './figures.ts';

const position = (id?: string) => POSITIONS.find((one) => one.id === id);

/** What a position has earned or lost, in dollars or in percent of what it has cost. */
function result(one: Position, unit = ''): readonly [text: string, up: boolean] {
  // The percentage is of the cost at entry, without the leverage: 2 units bought at 100 that have
  // earned 10 give 10 / 200, so 5%. A result of exactly zero counts as up.
  const earned = posPnl(one);
  return [unit ? pct((earned / (one.entry * one.qty)) * 100, 2) : usds(earned), earned >= 0];
}

/** The same, moving with the market. */
export function pnl(one: Position, unit?: string): Markup {
  const [text, up] = result(one, unit);
  return html`<span class="${up ? 'px-up' : 'px-down'}" data-pnl="${one.id}" data-unit="${unit}">${text}</span>`;
}

LIVE_HOOKS.push(() => {
  for (const el of $$('[data-pnl]')) {
    const one = position(el.dataset.pnl);
    // A mark may outlive its position on the screen for a while; it then keeps its last figure.
    if (one) writeMoving(el, ...result(one, el.dataset.unit));
  }
});

export const directionPill = ({ side }: Position): Markup =>
  side === 'long' ? pill('Лонг', 'ok') : pill('Шорт', 'err');

export function positions(): Markup {
  if (!POSITIONS.length) return empty('candles', 'Открытых позиций нет');
  return tableHTML(
    [
      {
        l: 'Инструмент',
        r: (one) =>
          html`<b>${MKT[one.k].sym}</b><small class="muted">${one.lev}x, ${one.acc}</small>${exitsOf(one).map(
            ({ type, qty, px }) =>
              html`<small class="muted exit">${type === 'Стоп-лосс' ? 'SL' : 'TP'} ${exact(px, MKT[one.k].dec)} × ${exact(qty, 0)}</small>`,
          )}`,
      },
      { l: 'Сторона', r: directionPill },
      { l: 'Кол-во', num: true, r: ({ qty }) => quantity(qty) },
      { l: 'Вход', num: true, r: ({ k, entry }) => exact(entry, MKT[k].dec) },
      { l: 'Цена', num: true, r: ({ k }) => pxHTML(k) },
      { l: 'P&L', num: true, r: (one) => pnl(one) },
      { l: 'P&L, %', num: true, r: (one) => pnl(one, '%') },
      { l: 'Плечо', num: true, cls: 'extra', r: ({ lev }) => `${lev}x` },
      { l: 'Счёт', cls: 'extra', k: 'acc' },
      {
        l: '',
        num: true,
        r: ({ id, k, side }) =>
          changeButton('trading', 'Закрыть', {
            cls: 'xs',
            a: 'posClose',
            data: { id },
            about: `${MKT[k].sym}, ${side === 'long' ? 'лонг' : 'шорт'}`,
          }),
      },
    ],
    POSITIONS,
    { cls: 'dense' },
  );
}

/** Closes a position at the market's price. Returns what it has brought. */
function closePosition(one: Position): ReturnType<typeof result> {
  // The result is taken first, while the position still stands, because the caller tells of it
  // after the position has ended. A long one is closed by selling and a short one by buying back,
  // for the same quantity.
  const { k, side, qty } = one;
  const brought = result(one);
  settleTrade({ k, side: side === 'long' ? 'sell' : 'buy', px: MKT[k].px, qty }, posWorth(one));
  endPosition(one);
  return brought;
}

A.posClose = ({ dataset: { id } }) => {
  const asked = position(id);
  if (!asked || !guardChange('trading')) return;
  // The result in the text carries the same mark as in the table, so the hook can find it here
  // too. `danger` is settled once, by the sign at the moment of opening.
  confirmBox({
    title: `Закрыть позицию ${MKT[asked.k].sym}?`,
    text: html`Позиция будет закрыта по рынку. Результат: ${pnl(asked)}.`,
    ok: 'Закрыть позицию',
    danger: posPnl(asked) < 0,
    onOk() {
      // Looked up anew by its id: the position may be gone by the time of the answer, and the
      // right to trade as well. Nothing is then settled.
      const one = position(id);
      if (!one || !guardChange('trading')) return;
      const [text, up] = closePosition(one);
      xAudit('Закрыл позицию', `${MKT[one.k].sym}, результат ${text}`);
      toast(`Позиция закрыта, результат ${text}`, up ? 'ok' : 'info');
      refresh();
    },
  });
};
