import { A, btn, facts, html, note, openModal } from '#kit';
import { guard, xGet } from '#records';
import { closeShift } from '../close-shift.ts';
import { registerOf } from './register.ts';
import { deskShift } from './state.ts';

A.posX = () => {
  const shift = deskShift();
  if (!shift) return;
  const { title, figures, note: remark } = registerOf(shift).report(shift);
  openModal({
    title,
    sub: `${shift.pt} · смена ${shift.id}`,
    size: 'sm',
    body: html`<div class="stack">${facts(figures.map(([name, value]) => [name, html`<b class="num">${value}</b>`]))}${remark && note('info', remark)}</div>`,
    foot: btn('Закрыть', { cls: 'pri', a: 'closeModal' }),
  });
};

A.posZ = ({ dataset: { id } }) => {
  const shift = id ? xGet('kshift', id) : deskShift();
  if (!shift || !guard('kshift', 'edit', shift)) return;
  const { closing, money } = registerOf(shift);
  closeShift(shift, closing, money);
};
