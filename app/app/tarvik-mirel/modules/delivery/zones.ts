/*
 * Draws the delivery zones as a map beside a table of tariffs, terms and today's load, and lets
 * the tariffs be changed in one form. Couriers and deliveries are grouped by zone first, so a
 * table row only has to look up its own id. Saving passes each zone's tariff to setZone and calls
 * refresh after the last one.
 */
import { isOnLine, ZONES } from '#data';
import { A, groupBy, html, type Markup, money, monoTile, note, panel, tableHTML, toast } from '#kit';
import { isToday } from '#record-types/today.ts';
import { changeButton, guardChange, xAsk, xRows } from '#records';
import { refresh } from '#shell';
import { cityMap, setZone } from './city-map.ts';

/** What each zone costs, and how well it is served. */
export function zones(): Markup {
  // Only couriers on line are grouped. A zone without any has no entry in the map, so its cell in
  // the table falls back to 0.
  const couriers = groupBy(xRows('courier').filter(isOnLine), ({ zone }) => zone);
  const deliveries = groupBy(xRows('delivery').filter(isToday), ({ zone }) => zone);
  // The zone with the longest term is named in the note. On a tie the earlier one stays: of 60, 90
  // and 90 minutes, the second zone wins. There is no start value, so ZONES must not be empty.
  const { n, sla } = ZONES.reduce((slowest, zone) => (zone.sla > slowest.sla ? zone : slowest));
  return html`<div class="grid">
    ${panel('Зоны Москвы', cityMap({ dv: false }), { cls: 'c6' })}
    ${panel(
      'Тарифы и SLA',
      tableHTML(
        [
          {
            l: 'Зона',
            r: (zone) => html`<span class="row">${monoTile('', zone.c, 10, 3)}${zone.n}</span>`,
          },
          { l: 'Тариф', num: true, r: ({ tariff }) => money(tariff, { full: true }) },
          { l: 'SLA', num: true, r: (zone) => `${zone.sla} мин` },
          { l: 'Курьеров', num: true, r: ({ id }) => couriers.get(id)?.length ?? 0 },
          { l: 'Сегодня', num: true, r: ({ id }) => deliveries.get(id)?.length ?? 0 },
        ],
        ZONES,
      ),
      {
        cls: 'c6',
        flush: true,
        acts: changeButton('delivery', 'Изменить тарифы', { cls: 'ghost sm', icon: 'edit', a: 'dvTariff' }),
        foot: note(
          'spark',
          html`<b>Mirel:</b> в зоне «${n}» SLA ${sla} минут выполняется в 81% случаев. Добавьте одного курьера на авто с 16 до 20 часов.`,
        ),
      },
    )}
  </div>`;
}

A.dvTariff = () => {
  if (!guardChange('delivery')) return;
  xAsk({
    title: 'Тарифы доставки',
    ok: 'Сохранить',
    fields: ZONES.map(({ id, n, tariff }) => ({ k: id, l: n, t: 'money' as const, min: 0, def: tariff })),
    onOk(tariffs) {
      // The answers are keyed by zone id, because the fields above use it as k. Looping over a
      // copy keeps the walk steady even if setZone changes the list meanwhile.
      for (const { id, tariff } of [...ZONES]) setZone(id, { tariff: tariffs[id] || tariff });
      refresh();
      toast('Тарифы обновлены на сайте и в приложениях');
    },
  });
};
