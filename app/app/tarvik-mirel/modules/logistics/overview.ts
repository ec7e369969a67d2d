/*
 * Draws the first tab of logistics: figures, a map of the trips and the vehicles that need
 * attention. overview reads the vehicles once and hands them on, so the figures and the list rest
 * on the same rows.
 */
import type { Vehicle } from '#data';
import { html, inStatus, item, kpi, type Markup, money, panel, pill, sum } from '#kit';
import { needsAttention, vehicleAdvice } from '#record-types/fleet/condition.ts';
import { isRecent } from '#record-types/term.ts';
import { opens, xLead, xRows } from '#records';
import { mapSVG } from './route-map.ts';

/**
 * Shared by the figure and the label on the map, so the two can't differ.
 */
const underway = (): number => inStatus(xRows('ship'), 'acc');

/**
 * The number of wanting vehicles is handed in rather than counted again, which keeps it equal to
 * the length of the list below.
 */
function figures(vehicles: readonly Vehicle[], wanting: number): Markup {
  // Only fuel expenses that isRecent accepts for 7 days go into the sum; other kinds, such as
  // repairs, would distort it.
  const fuel = xRows('vexp').filter(({ kind, date }) => kind === 'Топливо' && isRecent(date, 7));
  const out = inStatus(vehicles, 'route');
  return html`<div class="kpis">
    ${kpi({ label: 'В рейсе', value: `${out} из ${vehicles.length}`, icon: 'truck' })}
    ${kpi({ label: 'Рейсов в пути', value: underway(), icon: 'map' })}
    ${kpi({ label: 'Топливо за неделю', value: money(sum(fuel.map((r) => r.sum))), d: 12, good: false, dl: 'к прошлой неделе', icon: 'flame' })}
    ${kpi({ label: 'Требуют внимания', value: wanting, dl: 'ТО, страховка, расход', icon: 'alert' })}
  </div>`;
}

/**
 * A row shows the plate and the advice for the vehicle, and opens its record by id.
 */
const line = (r: Vehicle): Markup =>
  item(
    html`${xLead('vehicle', r, 32)}<div><b><code>${r.plate}</code></b><small class="advice">${vehicleAdvice(r)}</small></div>`,
    opens('vehicle', r.id),
  );

/** Where the lorries are, and which vehicles want something. */
export function overview(): Markup {
  const vehicles = xRows('vehicle');
  const wanting = vehicles.filter(needsAttention);
  return html`<div class="stack">
    ${figures(vehicles, wanting.length)}
    <div class="grid">
      ${panel('Рейсы на карте', mapSVG(), {
        cls: 'c8',
        sub: 'Хабы в Москве и Санкт-Петербурге. Пунктир — машины в пути',
        acts: pill(`${underway()} в пути`, 'acc', 'live'),
      })}
      ${panel(
        'Требуют внимания',
        wanting.length ? wanting.map(line) : item(html`<span class="muted">Всё в порядке</span>`),
        {
          cls: 'c4',
          flush: true,
        },
      )}
    </div>
  </div>`;
}
