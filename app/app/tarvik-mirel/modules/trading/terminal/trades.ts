/*
 * Draws the history of trades, with those from `ownTrades` placed before those of `TRADES`. A
 * trade that has `at` is dated from that moment; one without it gets its time in relation to the
 * first entry of `TRADES`.
 */
import { MKT, TRADES } from '#data';
import { carryDate, earlier, fnum, html, type Markup, tableHTML } from '#kit';
import { ownTrades } from '../desk.ts';
import { quantity } from './figures.ts';
import { sidePill, source } from './orders.ts';

export const trades = (): Markup =>
  tableHTML(
    [
      { l: 'Время', r: ({ t, at }) => (at ? carryDate(t, new Date(at)) : earlier(t, TRADES[0].t)) },
      { l: 'Инструмент', r: ({ k }) => html`<b>${MKT[k].sym}</b>` },
      { l: 'Сторона', r: ({ side }) => sidePill(side) },
      { l: 'Цена', num: true, r: ({ k, px }) => fnum(px, MKT[k].dec) },
      { l: 'Кол-во', num: true, r: ({ qty }) => quantity(qty) },
      { l: 'Источник', r: ({ bot }) => source(bot) },
    ],
    [...ownTrades.get(), ...TRADES],
    { cls: 'dense' },
  );
