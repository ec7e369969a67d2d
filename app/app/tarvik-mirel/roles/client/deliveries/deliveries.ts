import { B2B_ST, type ClientOrder, isOpenB2b } from '#data';
import { av, btn, dDiff, empty, fmtD, html, type Markup, named, panel, pillOf, says, stepsHTML } from '#kit';
import { changeButton, createButton, xRows } from '#records';
import { trackSVG } from './route-picture.ts';

/** How far an order has come since it was confirmed. */
export const journey = (st: ClientOrder['st']): Markup => stepsHTML('Путь заказа', B2B_ST.slice(1, 5), st);

/** How much of its way to the client an order has done, percent. */
export const wayDone = ({ st, track }: ClientOrder): number => (st === 'ship' ? (track?.p ?? 40) : 0);

/** When a delivery comes: "завтра, 09:00–12:00". */
export const comes = ({ date, slot }: ClientOrder): string => `${fmtD(date, { rel: true })}, ${slot}`;

/** Sorts orders by when they come, the next first. Of those that are expected at the same time, that is what is on its way. */
export const byDelivery = (a: ClientOrder, b: ClientOrder): number =>
  (dDiff(a.date) ?? 0) - (dDiff(b.date) ?? 0) ||
  a.slot.localeCompare(b.slot) ||
  Number(b.st === 'ship') - Number(a.st === 'ship');

const NO_DRIVER = 'Склад собирает заказ. Когда машина выедет, здесь появятся водитель и время прибытия';
const NOT_KNOWN = 'Машина выехала. Скоро здесь появятся водитель и время прибытия';

/** Who brings it and when, once that is known, and what the client can do about it. */
function about({ id, st, track }: ClientOrder): Markup {
  const driver = st === 'ship' && track;
  const call = says('Звонок водителю через подменный номер, ваш номер скрыт', 'info');
  return html`<div class="stack">
    ${
      driver
        ? html`${named(av(driver.drv, 32), driver.drv, driver.car)}<p><span class="muted">Прибытие</span> <b>${driver.eta}</b></p>`
        : html`<p class="muted">${st === 'ship' ? NOT_KNOWN : NO_DRIVER}</p>`
    }
    <div class="row">
      ${driver && btn('Позвонить водителю', { icon: 'call', data: call })}
      ${changeButton('client', 'Изменить время', { icon: 'clock', a: 'clResched', data: { id }, about: id })}
    </div>
  </div>`;
}

function delivery(r: ClientOrder): Markup {
  const { id, addr, st } = r;
  return panel(
    `${id} · ${comes(r)}`,
    html`<div class="stack">
      ${journey(st)}
      <div class="journey">
        ${trackSVG(wayDone(r), addr)}
        ${about(r)}
      </div>
    </div>`,
    { sub: addr, acts: pillOf(B2B_ST, st) },
  );
}

/** The confirmed orders that the client waits for, the next first. */
export const coming = (): ClientOrder[] =>
  xRows('b2b')
    .filter((r) => isOpenB2b(r) && r.st !== 'new')
    .sort(byDelivery);

export function deliveries(): Markup {
  const orders = coming();
  if (orders.length) return html`<div class="stack">${orders.map(delivery)}</div>`;
  return panel(
    null,
    empty(
      'truck',
      'Нет активных доставок',
      'Заказы в пути появятся здесь',
      createButton('b2b', 'Новый заказ', { a: 'clNew' }),
    ),
  );
}
