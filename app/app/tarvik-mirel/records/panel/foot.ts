import { btn, EMPTY, html, ic, type Markup } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { idOf } from '../engine/lookup.ts';
import { can } from '../engine/rights.ts';
import { canChange } from '../form/body.ts';
import { ownActs } from '../list/row/own-actions.ts';

/** What is done most with such a record. */
export function footHTML(type: string, r: Row): Markup {
  const record = { t: type, id: idOf(type, r) };
  const acts = ownActs(type, r).filter(({ primary }) => primary);
  // Of several steps that would lead on, the first is the next one: it alone stands out, in front of the others.
  const next = acts.find(({ cls }) => cls);
  const actions = (next ? [next, ...acts.filter((act) => act !== next)] : acts).map((act) =>
    btn(act.l, {
      icon: act.icon,
      cls: act === next ? act.cls : '',
      a: 'xActRun',
      data: { ...record, k: act.k, once: 1 },
    }),
  );
  const end = canChange(type, r)
    ? btn('Изменить', { icon: 'edit', a: 'xActEdit', data: record, title: 'Изменить (E)' })
    : !can(type, 'edit', r) && html`<span class="row muted">${ic('lock', 14)}Только просмотр</span>`;
  if (!actions.length && !end) return EMPTY;
  return html`<footer>${actions.slice(0, 3)}<span class="grow"></span>${end}</footer>`;
}
