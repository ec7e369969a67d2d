/*
 * Sets the handlers for the report on the running shift, which changes nothing, and for closing a
 * shift.
 */
import { A, btn, facts, html, openModal } from '#kit';
import { guard, xGet } from '#records';
import { closeShift } from '../close-shift.ts';
import { register } from './register.ts';
import { deskShift } from './state.ts';

A.posX = () => {
  const shift = deskShift();
  if (!shift) return;
  openModal({
    title: 'Отчёт о текущем состоянии расчётов',
    sub: `${shift.pt} · смена ${shift.id}`,
    size: 'sm',
    body: facts(register.report(shift).map(([name, value]) => [name, html`<b class="num">${value}</b>`])),
    foot: btn('Закрыть', { cls: 'pri', a: 'closeModal' }),
  });
};

A.posZ = ({ dataset: { id } }) => {
  // The reminder's button names its shift; the cart's button has no id and means the shift at the
  // desk.
  const shift = id ? xGet('kshift', id) : deskShift();
  if (shift && guard('kshift', 'edit', shift)) closeShift(shift);
};
