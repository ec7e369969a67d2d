/*
 * Shows the cash that couriers still hold and lets it be accepted. The button made by line carries
 * only the courier's id; A.dvCash looks the courier up by it, checks again and leaves the rest to
 * acceptCash.
 */
import { type Courier, takenToday } from '#data';
import { A, av, btn, count, empty, html, inFull, item, kpi, type Markup, nameHTML, panel, sum } from '#kit';
import { acceptCash } from '#record-types/delivery/courier-cash.ts';
import { can, guard, xGet, xRows } from '#records';

const line = (r: Courier): Markup =>
  item(html`${av(r.n, 32)}${nameHTML(r.n, `${count(r.done, 'доставка', 'доставки', 'доставок')} сегодня`)}
    <b class="num">${inFull(r.cash)}</b>
    ${can('courier', 'edit', r) && btn('Принять', { cls: 'pri sm', a: 'dvCash', data: { id: r.id }, about: r.n })}`);

/** What couriers have taken at the door and still have to hand in. */
export function cash(): Markup {
  // The total and the lines use the same rows: with 1500, 0 and 700 in hand, two couriers are
  // listed and the total is 2200.
  const couriers = xRows('courier').filter((r) => r.cash > 0);
  return html`<div class="stack">
    <div class="kpis">
      ${kpi({ label: 'Наличные у курьеров', value: inFull(sum(couriers.map((r) => r.cash))), icon: 'coins' })}
      ${kpi({ label: 'Сдано в кассу сегодня', value: inFull(takenToday('Курьер')), icon: 'check2' })}
      ${kpi({ label: 'Оплата по QR (СБП)', value: '64%', dl: 'от наложенных платежей', icon: 'qr' })}
    </div>
    ${panel(
      'Нужно сдать в кассу',
      couriers.length
        ? couriers.map(line)
        : empty('check2', 'Все наличные сданы', 'Курьеры сдают наличные в конце смены'),
      { flush: true },
    )}
  </div>`;
}

A.dvCash = ({ dataset: { id } }) => {
  const courier = xGet('courier', id);
  // The button may be older than the data, so a courier who is gone or whose cash is 0 by now is
  // passed over. The right to edit is tested here too, since line only decides whether the button
  // is drawn.
  if (courier && courier.cash > 0 && guard('courier', 'edit', courier)) acceptCash(courier);
};
