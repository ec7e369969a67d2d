import { html, ibtn, inp } from '#kit';
import { asking } from '../about.ts';
import type { Kind } from '../kind.ts';
import { typedText } from './text.ts';

/** A password or key: hidden wherever it isn't being edited, in no draft and in no export. */
export const secret: Kind<string> = {
  plain: () => '••••••',
  show: () => html`<code>••••••••</code>`,
  edit: (value, f, { id }) =>
    html`${inp(id, f.ph, value, 'password', html`autocomplete="new-password" spellcheck="false" ${asking(f, id)}`)}${ibtn(
      'eye',
      'xSecShow',
      'Показать',
      { cls: 'ghost sm', s: 16 },
    )}${ibtn('refresh', 'xSecGen', 'Сгенерировать', { cls: 'ghost sm', s: 16 })}`,
  read: typedText,
};
