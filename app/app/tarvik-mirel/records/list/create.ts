import { $, A, type ButtonOptions, btn, type Markup } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { can, denyMsg } from '../engine/rights.ts';
import { xForm } from '../form/form.ts';
import { xl } from './state.ts';

/** Opens the form of a new record, with what its list presets where people see that. */
export function createHere(type: string, more?: Row): void {
  const preset = $(`#xv-${type}`)?.checkVisibility() && xl(type).options?.preset?.();
  xForm(type, undefined, { preset: preset || more ? { ...preset, ...more } : undefined });
}

A.xlNew = ({ dataset: { t = '' } }) => createHere(t);

/** The button that opens the form of a new record. Whoever may not create any learns why from its title. */
export function createButton(type: string, label: string, options: ButtonOptions = {}): Markup {
  const barred = !can(type, 'create');
  return btn(label, {
    icon: 'plus',
    a: 'xlNew',
    ...options,
    data: { ...(options.a ? options.data : { t: type }), once: 1 },
    disabled: barred || options.disabled,
    title: barred ? denyMsg(type) : options.title,
  });
}
