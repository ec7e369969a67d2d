/*
 * Puts a delivery into words: how far it has come or why it failed, and one sentence on what to do
 * or expect next. Both go by the status, and the nearest free courier is looked up just for a
 * delivery that is still `new`.
 */
import { type Delivery, DV_ST, zoneN } from '#data';
import { html, labelOf, type Markup, money, note, stepsHTML } from '#kit';
import { nearestFree } from './assignment.ts';

const WAY = [
  ['new', 'Создана'],
  ['assigned', 'Курьер назначен'],
  ['picked', 'Забрал'],
  ['route', 'В пути'],
  ['done', 'Вручена'],
] as const;

/** How far a delivery has come, or why it wasn't handed over. */
export const deliveryOverview = ({ st, fail }: Delivery): Markup =>
  st === 'fail' || st === 'return'
    ? note('alert', html`<b>${labelOf(DV_ST, st)}.</b> ${fail}`, 'err')
    : stepsHTML('Путь доставки', WAY, st);

export function deliveryHint(r: Delivery): string {
  const { st, zone, slot, cod, pay } = r;
  if (st === 'fail') return 'предложите клиенту новый интервал в SMS: 68% таких доставок удаётся со второй попытки.';
  if (st !== 'new') {
    const paid = pay === 'По счёту' ? 'оплата по счёту' : 'оплачено онлайн';
    const how = { 'Только наличные': 'наличными', 'Только QR по СБП': 'по QR через СБП' }[pay as string];
    // The amount decides first: with 0 to collect, the text says how it was paid. A way of payment
    // not listed above leaves the recipient the choice of notes or QR.
    const due = cod ? `курьер примет ${money(cod, { full: true })} ${how ?? 'наличными или по QR через СБП'}` : paid;
    return `интервал ${slot}, ${due}.`;
  }
  const courier = nearestFree(r);
  if (!courier) return 'в зоне нет свободных курьеров, предложите соседнюю зону или перенос.';
  const { n, tr } = courier;
  // The slot is split at its en dash, so `16:00–18:00` gives 18:00.
  return `ближайший свободный курьер в зоне «${zoneN(zone)}» — ${n} (${tr.toLowerCase()}), успеет к ${slot.split('–')[1]}.`;
}
