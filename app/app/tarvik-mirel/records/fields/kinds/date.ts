import { dDiff, dStore, fmtD, html, ibtn, inp, parseRu } from '#kit';
import type { Kind } from '../kind.ts';
import { typedText } from './text.ts';

export const date: Kind<string> = {
  plain: (value) => fmtD(value),
  show(value, f, r) {
    const late = f.due && (dDiff(value) ?? 0) < 0 && !f.doneIf?.(r);
    return html`<span class="num ${late && 'toned err'}">${fmtD(value, { rel: true })}</span>`;
  },
  // Shown as it is kept, which says the year wherever a reader could take it for another one.
  edit: (value, f, { id }) =>
    html`${inp(id, f.ph ?? 'дд.мм.гггг', dStore(parseRu(value)) || value, 'text', html`autocomplete="off"`)}${ibtn(
      'cal',
      'xDateOpen',
      'Календарь',
      { cls: 'ghost sm', s: 16, attrs: html`tabindex="-1"` },
    )}`,
  read(control) {
    const typed = typedText(control);
    return dStore(parseRu(typed)) || typed;
  },
  check: (value) => (parseRu(value) ? undefined : 'Дата в формате 18.10.2026'),
};
