import { BOTS, MKT, TRADES } from '#data';
import { earlier, fnum, html, type Markup, tableHTML } from '#kit';
import { quantity } from './figures.ts';
import { sidePill } from './orders.ts';

export const trades = (): Markup =>
  tableHTML(
    [
      { l: 'Время', r: ({ t }) => earlier(t, TRADES[0].t) },
      { l: 'Инструмент', r: ({ k }) => html`<b>${MKT[k].sym}</b>` },
      { l: 'Сторона', r: ({ side }) => sidePill(side) },
      { l: 'Цена', num: true, r: ({ k, px }) => fnum(px, MKT[k].dec) },
      { l: 'Кол-во', num: true, r: ({ qty }) => quantity(qty) },
      {
        l: 'Источник',
        r: ({ bot }) => (bot ? `Бот «${BOTS.find(({ id }) => id === bot)?.n}»` : 'Вручную'),
      },
    ],
    TRADES,
    { cls: 'dense' },
  );
