/*
 * Shows the client's coming deliveries on the phone, one card for each order from `coming`. A card
 * has the address, the stages, a picture of the route and a button to change the time. The stages
 * and the distance covered are worked out by the client role's deliveries module.
 */
import type { ClientOrder } from '#data';
import { av, btn, empty, fmtD, html, type Markup, says } from '#kit';
import { changeButton } from '#records';
import { coming, journey, wayDone } from '#roles/client/deliveries/deliveries.ts';
import { trackSVG } from '#roles/client/deliveries/route-picture.ts';
import { mCard, mNav, mRow } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/**
 * One set of data made on loading, which the call button of each driver shares.
 */
const CALL = says('Звонок водителю через подменный номер', 'info');

const driver = ({ drv, car, eta }: NonNullable<ClientOrder['track']>): Markup =>
  mRow({
    lead: av(drv, 36),
    title: drv,
    sub: `${car} · прибытие ${eta}`,
    right: btn('Позвонить', { icon: 'call', data: CALL }),
  });

/**
 * The driver appears once the order is on its way and `track` is there; `track` may be missing, so
 * the status alone isn't enough.
 */
function delivery(r: ClientOrder): Markup {
  const { id, date, slot, addr, st, track } = r;
  return mCard(
    `${id} · ${fmtD(date, { rel: true })}`,
    html`<div class="stack">
      <p class="muted">${addr}, ${slot}</p>
      ${journey(st)}
      ${trackSVG(wayDone(r), addr)}
      ${st === 'ship' && track && driver(track)}
      ${changeButton('client', 'Изменить время', { icon: 'clock', cls: 'wide', a: 'clResched', data: { id }, about: id })}
    </div>`,
  );
}

MS.k_track = {
  title: 'Доставка',
  app: 'client',
  desc: 'Отслеживание доставки: этапы, машина на маршруте, водитель и время прибытия.',
  hints: ['Этапы', 'Водитель', 'Изменить время'],
  mod: 'client',
  type: 'b2b',
  // The orders are fetched at each drawing, and without any a hint takes the place of the cards.
  render() {
    const orders = coming();
    return html`${mNav('Доставки')}
      ${orders.length ? orders.map(delivery) : empty('truck', 'Нет активных доставок', 'Заказы в пути появятся здесь')}`;
  },
};
