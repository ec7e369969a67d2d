import { btn, EMPTY, html, ic, type Markup } from '#kit';
import type { RecordAction } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { idOf } from '../engine/lookup.ts';
import { can } from '../engine/rights.ts';
import { canChange } from '../form/body.ts';
import { ownActs } from '../list/row/own-actions.ts';

/** What is done most with such a record. Of several steps that would lead on, the first is the next one: it stands in front. */
export function mainActs(type: string, r: Row): { acts: ReturnType<typeof ownActs>; next?: RecordAction<Row> } {
  const acts = ownActs(type, r).filter(({ primary }) => primary);
  const next = acts.find(({ cls }) => cls);
  return { acts: (next ? [next, ...acts.filter((act) => act !== next)] : acts).slice(0, 3), next };
}

/** The buttons at the foot of the record panel. */
export function footHTML(type: string, r: Row): Markup {
  const record = { t: type, id: idOf(type, r) };
  const { acts, next } = mainActs(type, r);
  // The next step alone stands out.
  const actions = acts.map((act) =>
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
  return html`<footer>${actions}<span class="grow"></span>${end}</footer>`;
}
