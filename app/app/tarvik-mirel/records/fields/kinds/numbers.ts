import { $, fmx, gauge, html, inFull, inp, parseMoney, parseNum, money as roubles } from '#kit';
import type { AnyField } from '../../descriptor/field.ts';
import { about, asking } from '../about.ts';
import type { Kind } from '../kind.ts';

const NBSP = '\u00a0';

/** A number in an input, as exact as it was typed; a text that is no number stays as it is. */
export const shownNum = (value: unknown): string =>
  typeof value === 'number' && !Number.isNaN(value) ? fmx(value, 6) : String(value ?? '');

/** The number that a text stands for; nothing for an empty one, the text itself when it is no number. */
export function typedNum(text: string, parse = parseNum): number | string | undefined {
  const number = parse(text);
  return Number.isNaN(number) ? text.trim() || undefined : number;
}

const unit = ({ t, unit }: AnyField): string => unit ?? { money: '₽', pct: '%' }[t as string] ?? '';

const withUnit = (text: string, f: AnyField): string => (unit(f) ? `${text} ${unit(f)}` : text);

export const NO_NUMBER = 'Введите число, например 42 000 или 4,5 млн';

/** The largest number that people enter: with it, sums still hold every kopeck. */
export const LARGEST = 1e12;

function bounds(value: unknown, { min = -LARGEST, max = LARGEST }: AnyField): string | undefined {
  if (typeof value !== 'number') return NO_NUMBER;
  if (value < min) return `Не меньше ${fmx(min, 2)}`;
  if (value > max) return `Не больше ${fmx(max, 2)}`;
}

export const number: Kind<number> = {
  plain: (value, f) => withUnit(fmx(value, 2), f),
  show: (value, f) => html`<span class="num">${withUnit(fmx(value, 2), f)}</span>`,
  edit(value, f, { id }) {
    // The digits that a phone offers come without a minus.
    const keys = f.min! < 0 ? 'text' : 'decimal';
    const room = html`style="--end:${unit(f).length * 8 + 18}px" inputmode="${keys}" autocomplete="off" ${asking(f, id)}`;
    return html`${inp(id, f.ph ?? '0', shownNum(value), 'text', room)}<span class="unit">${unit(f)}</span>`;
  },
  read: (control) => typedNum($<HTMLInputElement>('input', control)!.value),
  // What isn't typed as it will be shown is shown at once: "4,5 млн" is "= 4 500 000 ₽".
  remark: (value, f, typed) =>
    typeof value === 'number' && shownNum(value) !== typed.replace(/ /g, NBSP)
      ? `= ${withUnit(shownNum(value), f)}`
      : undefined,
  none: () => undefined,
  check: bounds,
};

export const money: Kind<number> = {
  ...number,
  plain: inFull,
  show: (value) => html`<span class="num">${roubles(value)}</span>`,
  read: (control) => typedNum($<HTMLInputElement>('input', control)!.value, parseMoney),
};

export const pct: Kind<number> = {
  ...number,
  plain: (value) => `${fmx(value)}%`,
  show: (value) => html`<span class="num">${fmx(value)}%</span>`,
  remark: undefined,
};

const slider = (control: HTMLElement) => $<HTMLInputElement>('input', control)!;

/** A share out of 100 that is set by a slider. */
export const range: Kind<number> = {
  show: (value) => gauge(value, `${Math.round(value)}%`, value >= 100 ? 'ok' : 'acc'),
  edit: (value, f, { id }) =>
    html`<input type="range" id="${id}" min="${f.min ?? 0}" max="${f.max ?? 100}" value="${value ?? 0}" ${about(f, id)}><output for="${id}">${value ?? 0}${f.unit ?? '%'}</output>`,
  read: (control) => Number(slider(control).value),
  typed: (control, f) => {
    $('output', control)!.textContent = slider(control).value + (f.unit ?? '%');
  },
  none: (f) => f.min ?? 0,
  check: bounds,
};
