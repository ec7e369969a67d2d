/*
 * Answers questions about couriers and deliveries: cash not yet handed in, tariffs by zone,
 * couriers on the line and deliveries waiting for one. Each answer reads its rows or constants
 * anew when asked and keeps no state. The topics overlap in their trigger words and differ in the
 * `also` and `unless` lists, so a change to one list can shift questions between them.
 */
import { COURIER_ST, isOnLine, isUnderway, isWaiting, ZONES, zoneN } from '#data';
import { html, inFull, labelOf, money, sum } from '#kit';
import { workload } from '#modules/delivery/workload.ts';
import { cnt, xRows } from '#records';
import { forPeople } from '../../context/visible.ts';
import { list, listFirst, recordLink } from '../../wording/parts.ts';
import { OF_BUSINESS } from '../business.ts';
import type { Topic } from '../topics.ts';

const words = 'курьер';

export const aboutDeliveries: Topic[] = [
  {
    words,
    also: 'налич деньг денег касс сдать сдал',
    module: 'delivery',
    answer() {
      // Couriers without cash are left out, so an empty result means that everything is handed in.
      // The largest sum comes first, and the total below adds up the same rows that are listed.
      const owing = xRows('courier')
        .filter(({ cash }) => cash > 0)
        .sort((a, b) => b.cash - a.cash);
      return {
        html: owing.length
          ? html`<p>Наличные у курьеров: <b>${inFull(sum(owing.map(({ cash }) => cash)))}</b>.</p>
              ${list(owing.map(({ id, n, cash }) => html`${recordLink('courier', id, n)}: ${inFull(cash)}`))}`
          : html`<p>Курьеры сдали все наличные.</p>`,
        acts: [['Принять наличные', 'go:delivery.cash']],
      };
    },
  },
  {
    words: 'доставк доставок',
    also: 'стоит стоят стоимост тариф цена. цену.',
    module: 'delivery',
    answer: () => ({
      html: html`<p>Доставка по зонам Москвы:</p>${list(ZONES.map(({ n, tariff, sla }) => html`${n}: <b>${money(tariff, { full: true })}</b>, ${sla} мин`))}`,
      acts: [['Зоны и тарифы', 'go:delivery.zones']],
    }),
  },
  {
    words,
    unless: `достав ${OF_BUSINESS}`,
    module: 'delivery',
    answer() {
      const couriers = xRows('courier');
      const onLine = couriers.filter(isOnLine);
      // Worked out once for the whole list and looked up by courier id. A courier without an entry
      // has no deliveries in work and shows 0.
      const load = workload();
      return {
        html: html`<p>На линии <b>${onLine.length} из ${couriers.length}</b> курьеров${onLine.length ? ':' : '.'}</p>
          ${list(onLine.map(({ id, n, zone, st }) => html`${recordLink('courier', id, n)}: ${labelOf(COURIER_ST, st).toLowerCase()}, ${zoneN(zone)}, доставок в работе ${load.get(id) ?? 0}`))}`,
        acts: [['Открыть диспетчерскую', 'go:delivery.dispatch']],
      };
    },
  },
  {
    words: 'доставк доставок',
    unless: OF_BUSINESS,
    module: 'delivery',
    answer() {
      const all = xRows('delivery');
      // Only the waiting deliveries are listed; those under way and those that failed are just
      // counted from the same rows.
      const waiting = all.filter(isWaiting);
      const failed = all.filter(({ st }) => st === 'fail').length;
      // With nobody waiting, the first sentence says that all deliveries are assigned, and the
      // list gets no rows. The count of failed deliveries appears only above 0. Addresses pass
      // through forPeople before they are shown, so keep that call when changing the line.
      return {
        html: html`<p>${waiting.length ? html`Ждут курьера: <b>${cnt('delivery', waiting.length)}</b>` : 'Все доставки назначены курьерам'}. В работе ${all.filter(isUnderway).length}${failed > 0 && `, не вручено ${failed}`}.</p>
          ${listFirst(waiting, ({ id, addr, slot }) => html`${recordLink('delivery', id, id)}, ${slot}: ${forPeople(addr)}`)}`,
        acts: [['Открыть диспетчерскую', 'go:delivery.dispatch']],
      };
    },
  },
];
