/*
 * Draws the courier's main screen: the map, the next delivery in full, the progress of the shift
 * and what comes later. All of it rests on the order of `dvAct`, whose first entry is the next
 * delivery both in the body and in the button at the foot. `expected` and `due` serve the card of
 * a single delivery too, so a change to them shows on both screens.
 */
import { type Courier, type Delivery, DV_ST, isUnderway } from '#data';
import { btn, counter, empty, html, inFull, type Markup, money, note, pill, pillOf, prog } from '#kit';
import { withDay } from '#record-types/delivery/delivery.ts';
import { mBtn, mCard, mRow, mSec, mTopHead } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';
import { courierMap } from './map.ts';
import { dvAct, load, myCour } from './own.ts';
import { CALL, NAVIGATE } from './reach.ts';
import { statusButton } from './status.ts';
import { nextStep } from './steps.ts';

/** The hours in which a delivery is expected, and when the courier will be there. */
export const expected = (r: Delivery): string => `${withDay(r.slot, r)}${r.eta ? ` · прибытие ${r.eta}` : ''}`;

/** What the recipient still has to pay, or else that they have paid, unless an invoice is for that. */
export function due(r: Delivery, paid: string): Markup | false {
  // A sum above zero on a delivery under way gives a warning with that sum; if it is neither under
  // way nor done, there is no pill at all. Once it is done, or with nothing to collect, the pill
  // says that it is paid, and an invoice takes precedence over the text in `paid`.
  const { cod, st, pay } = r;
  if (cod > 0 && st !== 'done') return isUnderway(r) && pill(`Получить ${inFull(cod)}`, 'warn');
  return pill(pay === 'По счёту' ? 'Оплата по счёту' : paid, 'ok');
}

/**
 * The counter is fixed at 1 because this is the first entry of the route, which has pin 1 on the
 * map.
 */
const nextDelivery = (r: Delivery): Markup =>
  mCard(
    null,
    html`<div class="stack">
      <div class="m-stop">
        ${counter(1, 'acc')}
        <div>
          <p class="muted">Следующая · ${expected(r)}</p>
          <h2 class="m-name">${r.addr}</h2>
          <p class="muted">${[r.cust, ...load(r)].join(' · ')}</p>
        </div>
      </div>
      <div class="row">${pillOf(DV_ST, r.st)}${due(r, 'Оплачено онлайн')}</div>
      ${r.lack && note('alert', `Не хватает: ${r.lack}`, 'warn')}
      ${r.cmt && note('msg', r.cmt)}
      <div class="m-quick">
        ${btn('Навигатор', { icon: 'nav', data: NAVIGATE })}
        ${btn('Позвонить', { icon: 'call', data: CALL })}
        ${btn('SMS', { icon: 'msg', a: 'crSms', data: { id: r.id } })}
        ${btn('Детали', { icon: 'list', data: toScreen('c_dv', r.id) })}
      </div>
    </div>`,
  );

function progress({ done, cash }: Courier, open: number): Markup {
  // With 6 done and 2 open, that makes 8 in all and a bar at 75 per cent. With none at all the bar
  // is full, which also avoids dividing by zero.
  const all = done + open;
  return mCard(
    null,
    html`<div class="ends"><b>Выполнено ${done} из ${all}</b><span class="muted">наличные ${inFull(cash)}</span></div>
      ${prog(all ? (100 * done) / all : 100, 'ok')}`,
  );
}

/**
 * The list begins after the next delivery, so index 0 is number 2, in step with the pins on the
 * map. Where nothing is to be collected, the sum is `false` and is filtered out, so that no
 * separator is left hanging.
 */
const later = (r: Delivery, i: number): Markup =>
  mRow({
    lead: counter(i + 2),
    title: r.addr,
    sub: [withDay(r.slot, r), r.cust, r.cod > 0 && money(r.cod)].filter(Boolean).join(' · '),
    status: pillOf(DV_ST, r.st),
    use: toScreen('c_dv', r.id),
  });

function day(courier: Courier): Markup {
  const route = dvAct();
  // An empty route leaves `next` undefined and `rest` empty. The message then depends on the cash
  // that the courier still holds.
  const [next, ...rest] = route;
  return html`
    ${courierMap(courier, route)}
    ${next ? nextDelivery(next) : empty('check2', 'Все доставки выполнены', courier.cash > 0 ? 'Сдайте наличные в кассу до конца смены' : 'Все наличные сданы')}
    ${progress(courier, route.length)}
    ${mSec('Дальше по маршруту', rest.map(later))}`;
}

MS.c_route = {
  title: 'Маршрут',
  app: 'courier',
  tab: 'c_route',
  desc: 'Главный экран курьера: статус на линии, карта маршрута с порядком точек, следующая доставка с действием по статусу и прогресс смены.',
  hints: [
    'На линии или перерыв',
    'Карта с номерами точек',
    'Действие по статусу: забрал, выехал, вручить',
    'Навигатор, звонок и SMS клиенту',
  ],
  render() {
    const courier = myCour();
    return courier
      ? html`${mTopHead(`Смена до 21:00 · ${courier.tr}`, statusButton(courier))}${day(courier)}`
      : html`${mTopHead('Курьер')}${empty('nav', 'Маршрута нет', 'Он появится, когда диспетчер внесёт вас в список курьеров')}`;
  },
  foot() {
    const [next] = dvAct();
    // Who is no courier counts as having no cash, and so gets no button.
    const { cash = 0 } = myCour() ?? {};
    // The next step of a delivery comes first. The button for handing in the money takes the foot
    // only when the route is empty and there is cash.
    return next ? nextStep(next) : cash > 0 && mBtn(`Сдать ${inFull(cash)}`, toScreen('c_cash')!, 'pri', 'coins');
  },
};
