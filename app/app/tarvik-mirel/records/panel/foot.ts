import { btn, EMPTY, html, ic, type Markup } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { idOf } from '../engine/lookup.ts';
import { can } from '../engine/rights.ts';
import { canChange } from '../form/body.ts';
import { ownActs } from '../list/row/own-actions.ts';

/**
 * What is done most with such a record. Of several steps that would lead on, the first is the next one: it stands in front,
 * and it alone stands out.
 */
export function mainActs(type: string, r: Row): ReturnType<typeof ownActs> {
  const acts = ownActs(type, r).filter(({ primary }) => primary);
  const next = acts.find(({ cls }) => cls);
  const others = acts.filter((act) => act !== next).map((act) => ({ ...act, cls: '' }));
  return (next ? [next, ...others] : others).slice(0, 3);
}

/** The buttons at the foot of the record panel. */
export function footHTML(type: string, r: Row): Markup {
  const record = { t: type, id: idOf(type, r) };
  const actions = mainActs(type, r).map(({ l, icon, cls, k }) =>
    btn(l, { icon, cls, a: 'xActRun', data: { ...record, k, once: 1 } }),
  );
  const end = canChange(type, r)
    ? btn('Изменить', { icon: 'edit', a: 'xActEdit', data: record, title: 'Изменить (E)' })
    : !can(type, 'edit', r) && html`<span class="row muted">${ic('lock', 14)}Только просмотр</span>`;
  if (!actions.length && !end) return EMPTY;
  return html`<footer>${actions}<span class="grow"></span>${end}</footer>`;
}
