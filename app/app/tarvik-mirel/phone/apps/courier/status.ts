/*
 * Shows whether the courier is on duty as a button, and switches between work and a break. The
 * label and the action both go by `isFree`, but the handler looks the courier up anew, so a tap
 * acts on the present status and not on the one that was drawn.
 */
import { COURIER_ST, type Courier, isFree, ME } from '#data';
import { A, confirmBox, html, labelOf, type Markup, toast } from '#kit';
import { courierOf } from '#record-types/delivery/courier-day.ts';
import { xUpdate } from '#records';

/** Whether the courier takes new deliveries, and the way to change that. */
export function statusButton(courier: Courier): Markup {
  const label = isFree(courier) ? 'На линии' : labelOf(COURIER_ST, courier.st);
  return html`<button type="button" class="pill ${isFree(courier) ? 'ok' : 'warn'}" data-a="crStatus" data-once="1" aria-label="Статус: ${label.toLowerCase()}">${label}</button>`;
}

A.crStatus = () => {
  const courier = courierOf(ME);
  if (!courier) return;
  const { id } = courier;
  // Any status that doesn't count as free leads back to 'route' at once, without a question. Only
  // the way into a break asks first.
  if (!isFree(courier)) {
    xUpdate('courier', id, { st: 'route' });
    toast('Вы снова на линии, новые доставки будут приходить');
    return;
  }
  confirmBox({
    title: 'Начать перерыв?',
    text: 'Перерыв до 30 минут. Новые доставки не будут назначаться, текущие останутся за вами. Диспетчер увидит статус на карте.',
    ok: 'Начать перерыв',
    // Nothing is written before this runs, so dismissing the box leaves the status as it was.
    onOk() {
      xUpdate('courier', id, { st: 'break' });
      toast('Перерыв начат. Не забудьте вернуться на линию', 'info');
    },
  });
};
