import { A, data, field, html, inp, type Markup, type Piece, sel } from '#kit';
import { remask } from '#records/editing/mask.ts';
import { NUMBERS } from './numbers.ts';
import { WZ } from './state.ts';
import { drawStep } from './steps.ts';

/** What is typed or chosen in a field of its own. */
type Asked = 'name' | 'city' | 'lead' | 'reg' | 'newRole' | 'bank' | keyof typeof NUMBERS;

/** The way by which a field tells what stands in it. */
export const tells = (k: Asked): Markup => data({ in: 'wzIn', k });

/** A field that can't stay empty. What is wrong with it stands in place of its hint. */
export function required(k: Asked, label: string, ph: string, attrs: Markup, cls: string, hint?: Piece): Markup {
  const wrong = WZ.wrong?.[0] === k && WZ.wrong[1];
  const invalid = wrong && html` aria-invalid="true"`;
  return field(
    html`${label} <i>*</i>`,
    inp(`wz-${k}`, ph, WZ[k], 'text', html`autocomplete="off" ${attrs}${tells(k)}${invalid}`),
    wrong || hint,
    wrong ? `${cls} err` : cls,
  );
}

export const choice = (k: Asked, label: string, options: Parameters<typeof sel>[1], cls = '', hint?: Piece): Markup =>
  field(label, sel(`wz-${k}`, options, WZ[k], tells(k)), hint, cls);

A.wzIn = (control: HTMLInputElement) => {
  const k = control.dataset.k as Asked;
  if (k in NUMBERS) remask(control, NUMBERS[k as keyof typeof NUMBERS].clean);
  WZ[k] = control.value;
  if (k === 'reg') WZ.regSet = true;
  if (k === 'name' || k in NUMBERS) WZ.wrong = undefined;
  drawStep();
};
