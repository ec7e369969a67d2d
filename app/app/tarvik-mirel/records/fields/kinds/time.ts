import { html } from '#kit';
import type { Kind } from '../kind.ts';
import { tmChk } from '../times.ts';
import { line, typedText } from './text.ts';

/** A time of day: "09:30". Digits are enough for it, since phones offer them without a colon. */
export const time: Kind<string> = {
  edit: (value, f, { id }) => line(value, { ph: '09:30', ...f }, id, 'text', html`inputmode="numeric"`),
  read: typedText,
  mask: (typed) => typed.replace(/^:$/, '').replace(/^(?=\d{3})([01]\d|2[0-3]|\d)(\d\d?):?$/, '$1:$2'),
  check: tmChk,
};
