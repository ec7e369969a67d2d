import { B2B_ST, type ClientOrder } from '#data';
import { html, type Markup, note, stepsHTML } from '#kit';

const WAY = B2B_ST.filter(([st]) => st !== 'cancel');

/** How far a client's order has come and who brings it, or why it was cancelled. */
export function clientOrderOverview({ st, why, track, lack }: ClientOrder): Markup {
  if (st === 'cancel') return note('ban', html`<b>Заказ отменён.</b> ${why}`, 'err');
  return html`${stepsHTML('Путь заказа', WAY, st)}
    ${st === 'ship' && track && note('truck', `Водитель ${track.drv}, ${track.car}. Прибытие ${track.eta}`, 'acc')}
    ${lack && note('alert', `Не хватает: ${lack}`, 'warn')}`;
}
