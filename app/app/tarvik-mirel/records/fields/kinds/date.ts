import { dDiff, dStore, fmtD, html, ibtn, inp, typedDay } from '#kit';
import { asking } from '../about.ts';
import type { Kind } from '../kind.ts';
import { typedText } from './text.ts';

/** The date that a text stands for, as records keep it; the text itself when it names no day that there is. */
export const typedDate = (text: string): string => dStore(typedDay(text)) || text;

export const NO_DATE = 'Дата в формате 18.10.2026';

export const date: Kind<string> = {
  plain: (value) => fmtD(value),
  show(value, f, r) {
    const late = f.due && (dDiff(value) ?? 0) < 0 && !f.doneIf?.(r);
    return html`<span class="num ${late && 'toned err'}">${fmtD(value, { rel: true })}</span>`;
  },
  // Shown as it is kept, which says the year wherever a reader could take it for another one.
  edit: (value = '', f, { id }) =>
    html`${inp(id, f.ph ?? 'дд.мм.гггг', typedDate(value), 'text', html`autocomplete="off" ${asking(f, id)}`)}${ibtn(
      'cal',
      'xDateOpen',
      'Календарь',
      { cls: 'ghost sm', s: 16, attrs: html`tabindex="-1"` },
    )}`,
  read: (control) => typedDate(typedText(control)),
  check: (value) => (typedDay(value) ? undefined : NO_DATE),
};
