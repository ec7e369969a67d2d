/*
 * Shows the trips between the hubs: a route map, a panel with the day's delivery figures and the
 * list of shipments. The number on the map panel is counted from the shipment rows on each draw.
 */
import { THIRSTY } from '#data';
import { html, item, type Markup, note, panel, pill } from '#kit';
import { xRows, xView } from '#records';
import { mapSVG } from './route-map.ts';

/**
 * Pairs of name and value, shown in this order. The values are finished text and aren't formatted
 * again.
 */
const TODAY = [
  ['Доставлено', '2 184'],
  ['Вовремя', '96,4%'],
  ['Курьеров на линии', '188'],
  ['Средняя доставка', '2 ч 05 мин'],
];

export function logistics(): Markup {
  // Only shipments with the status "acc" count as under way, while the list below has no such
  // filter.
  const underway = xRows('ship').filter(({ st }) => st === 'acc').length;
  return html`<div class="grid">
      ${panel('Маршруты сейчас', mapSVG(), {
        cls: 'c8',
        sub: 'Хабы в Москве и Санкт-Петербурге. Пунктир — машины в пути',
        acts: pill(`${underway} в пути`, 'acc', 'live'),
      })}
      ${panel(
        'Доставка за сегодня',
        TODAY.map(([name, value]) => item(html`<div>${name}</div><span class="value">${value}</span>`)),
        {
          cls: 'c4 short',
          flush: true,
          foot: note('alert', `Расход топлива на маршруте ${THIRSTY.route} вырос на ${THIRSTY.more}%.`, 'warn'),
        },
      )}
    </div>
    ${xView('ship', { title: 'Рейсы' })}`;
}
