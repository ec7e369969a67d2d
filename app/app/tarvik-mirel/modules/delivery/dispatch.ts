/*
 * Draws the dispatch room: key figures, map, the queue of deliveries waiting for a courier, and
 * the crew. dispatch reads the rows and the workload and hands them to the helpers, which only
 * turn them into markup. The marked courier is kept in S.dvSel, which the map and the crew list
 * both read, so a mark made in one shows in the other after a refresh. Nothing is taken from
 * distribution.ts and movement.ts by name: they are imported for what they do on loading.
 */
import { COURIER_ST, type Courier, type Delivery, isFree, isOnLine, isWaiting, zoneN } from '#data';
import {
  A,
  av,
  btn,
  data,
  firstName,
  fmx,
  html,
  inStatus,
  item,
  kpi,
  legend,
  type Markup,
  nameHTML,
  onAir,
  panel,
  pillOf,
  S,
  toWeekAgo,
} from '#kit';
import { withDay } from '#record-types/delivery/delivery.ts';
import { isToday } from '#record-types/today.ts';
import { can, xRows } from '#records';
import { refresh } from '#shell';
import { cityMap } from './city-map.ts';
import './distribution.ts';
import './movement.ts';
import { wayTo, workload } from './workload.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The courier marked in the dispatch room. */
    dvSel: string | null;
  }
}
S.dvSel = null;

// Pressing the marked courier again clears the mark; pressing another moves it, so at most one is
// marked. Map and crew list both send this action with the courier's id.
A.dvSel = ({ dataset: { id = '' } }) => {
  S.dvSel = S.dvSel === id ? null : id;
  refresh();
};

/** What was delivered today before the deliveries in the list. */
const EARLIER = 138;

/** The deliveries that came at the time promised. */
export const ON_TIME = '96,4%';

/** The map is as wide as so many kilometres. */
const KM = 9;

function figures(deliveries: readonly Delivery[], couriers: readonly Courier[], waiting: number): Markup {
  // Only today's deliveries count, and EARLIER is added on top: 12 done in the list are shown as
  // 12 + 138 = 150.
  const done = inStatus(deliveries.filter(isToday), 'done');
  return html`<div class="kpis">
    ${kpi({ label: 'Курьеров на линии', value: `${couriers.filter(isOnLine).length} из ${couriers.length}`, icon: 'users' })}
    ${kpi({ label: 'Доставлено сегодня', value: done + EARLIER, d: 4.1, dl: toWeekAgo(), icon: 'check2' })}
    ${kpi({ label: 'Вовремя', value: ON_TIME, icon: 'clock' })}
    ${kpi({ label: 'Ждут курьера', value: waiting, dl: waiting ? 'распределите' : 'всё назначено', icon: 'alert' })}
  </div>`;
}

/** The button that gives a delivery to one of the couriers next to it. */
const offer = (r: Delivery, { id: cour, n }: Courier, way: number): Markup =>
  html`<button type="button" class="chip"${data({ a: 'dvAssign', dv: r.id, cour, once: 1 })}>${av(n, 18)}${firstName(n)}, ${fmx(way * KM)} км<span class="heard">для ${r.id}</span></button>`;

function waitingLine(r: Delivery, couriers: readonly Courier[]): Markup {
  // map makes a new array, so the sort leaves the shared list of couriers in its order for the
  // next line. The nearest two are offered: of ways 0.3, 0.1 and 0.2, those of 0.1 and 0.2 remain,
  // which offer turns into 0.9 and 1.8 km by KM. With no free courier there are no chips, but the
  // delivery is still listed.
  const near = couriers.map((courier) => ({ courier, way: wayTo(courier, r) })).sort((a, b) => a.way - b.way);
  return item(html`<div>
    <b>${withDay(`${r.id}, ${r.slot}`, r)}</b>
    <small>${r.addr}</small>
    ${can('delivery', 'edit', r) && html`<div class="chips">${near.slice(0, 2).map(({ courier, way }) => offer(r, courier, way))}</div>`}
  </div>`);
}

/**
 * The default of 0 serves couriers without an entry in the workload, for whom load.get gives
 * undefined.
 */
const courierLine = (courier: Courier, underway = 0): Markup =>
  item(
    html`${av(courier.n, 30)}${nameHTML(courier.n, `${courier.tr} · ${zoneN(courier.zone)}`)}
      <span class="num">${underway} / ${courier.done}</span>${pillOf(COURIER_ST, courier.st)}`,
    { a: 'dvSel', id: courier.id },
    courier.id === S.dvSel ? 'on' : '',
  );

/** The dispatch room: where everybody is, and what still waits for a courier. */
export function dispatch(): Markup {
  const [deliveries, couriers] = [xRows('delivery'), xRows('courier')];
  const waiting = deliveries.filter(isWaiting);
  // Only free couriers are offered to waiting deliveries, while the figures and the crew list take
  // all of them.
  const free = couriers.filter(isFree);
  // Computed once for the whole crew list instead of once for each courier.
  const load = workload();
  // These colors must match the ones the map uses for couriers and for new and failed deliveries,
  // or the legend misleads.
  const colors = [
    { n: 'Курьер', c: 'var(--accent)' },
    { n: 'Ждёт курьера', c: 'var(--warn-mark)' },
    { n: 'Не доставлено', c: 'var(--bad-mark)' },
  ];
  // The button that distributes everything needs a waiting delivery and the general right to edit;
  // the chips in the queue test that right for each single delivery.
  return html`<div class="stack">
    ${figures(deliveries, couriers, waiting.length)}
    <div class="grid">
      ${panel('Москва сейчас', html`${cityMap()}${legend(colors)}`, {
        cls: 'c8',
        sub: 'Нажмите на курьера, чтобы увидеть его доставки',
        acts: onAir,
      })}
      ${panel(
        'Ждут курьера',
        waiting.length
          ? html`<div role="group" aria-label="Ждут курьера" focusgroup="toolbar">${waiting.map((r) => waitingLine(r, free))}</div>`
          : item(html`<span class="muted">Все доставки назначены</span>`),
        {
          cls: 'c4 queue',
          flush: true,
          foot:
            waiting.length > 0 &&
            can('delivery', 'edit') &&
            btn('Mirel: распределить все', { cls: 'pri', icon: 'spark', a: 'dvAuto' }),
        },
      )}
      ${panel(
        'Курьеры',
        couriers.length
          ? html`<div class="crew cards">${couriers.map((courier) => courierLine(courier, load.get(courier.id)))}</div>`
          : html`<span class="muted">Курьеров пока нет</span>`,
        { sub: 'В работе / доставлено сегодня' },
      )}
    </div>
  </div>`;
}
