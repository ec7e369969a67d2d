import { btn, data, EMPTY, html, ic, item, type Markup, note, panel } from '#kit';
import {
  type AnyField,
  can,
  ENT,
  idOf,
  isOpenField,
  leadsTo,
  mainActs,
  type Row,
  seesNotes,
  subOf,
  xFav,
  xFmt,
  xLead,
  xOpts,
  xTitle,
} from '#records';
import { stateOf } from '#records/list/pipeline/columns.ts';

/** The record's title, which opens its editor where it is a field that the user may change. */
function title(type: string, r: Row): Markup {
  const { tk, F } = ENT[type]!;
  const f = tk && F[tk];
  const text = xTitle(type, r);
  return f && can(type, 'edit', r) && isOpenField(f, r)
    ? html`<h2 class="m-name"><button type="button"${data({ a: 'mxField', k: tk })} title="Изменить: ${f.l}">${text}</button></h2>`
    : html`<h2 class="m-name">${text}</h2>`;
}

/** The field of how the record stands, unless people enter it among others. */
export function stateInHead(type: string): AnyField | undefined {
  const f = stateOf(type);
  return ENT[type]!.status || (f?.ro && f.detail !== false) ? f : undefined;
}

function statusRow(type: string, r: Row): Markup {
  const f = stateInHead(type);
  if (!f) return EMPTY;
  const isOpen =
    !!ENT[type]!.status && can(type, 'edit', r) && xOpts(f, r).some(([value]) => leadsTo(type, r, String(value)));
  return item(
    html`<div>${f.l}</div> ${xFmt(f, r[f.k], r)} ${isOpen && html`<span><span class="muted">Сменить</span>${ic('chevd')}</span>`}`,
    isOpen ? { a: 'xdStatus' } : undefined,
  );
}

/** What a record is, how it stands, and what is done with it next, but for what is quickly done below. */
export function headOf(type: string, r: Row, quick?: Markup): Markup {
  const id = idOf(type, r);
  const acts = mainActs(type, r).filter(({ l }) => !quick?.text.includes(l));
  const hint = seesNotes(type) && ENT[type]!.mirel?.(r);
  return html`${panel(
    null,
    html`<header class="m-card-head">
      ${xLead(type, r, 52)}
      <div>
        <p class="muted">${!xTitle(type, r).includes(id) && id}${xFav(type, id) && html` <span title="В избранном">${ic('star', 14, 'star')}</span>`}</p>
        ${title(type, r)}
        <p>${subOf(type, r)}</p>
      </div>
    </header>${statusRow(type, r)}`,
    { flush: true },
  )}
  ${hint && note('mirel', html`<b>Mirel:</b> ${hint}`, 'acc')}
  ${
    acts.length > 0 &&
    html`<div class="m-acts">${acts.map(({ l, icon, cls, k }) =>
      btn(l, { icon, cls, a: 'xActRun', data: { k, once: 1 } }),
    )}</div>`
  }`;
}
