import { btn, html, ic, type Markup } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf } from '../engine/lookup.ts';
import { can } from '../engine/rights.ts';

/** What is done most with such a record. */
export function footHTML(type: string, r: Row): Markup {
  const record = { t: type, id: idOf(type, r) };
  const actions = (ENT[type]!.acts ?? []).flatMap(({ l, icon, cls, primary, when, perm = 'edit' }, k) =>
    primary && (!when || when(r)) && can(type, perm)
      ? [btn(l, { icon, cls, a: 'xActRun', data: { ...record, k } })]
      : [],
  );
  return html`<footer>
    ${actions.slice(0, 3)}<span class="grow"></span>${
      can(type, 'edit')
        ? btn('Изменить', { icon: 'edit', a: 'xActEdit', data: record, title: 'Изменить (E)' })
        : html`<span class="row muted">${ic('lock', 14)}Только просмотр</span>`
    }
  </footer>`;
}
