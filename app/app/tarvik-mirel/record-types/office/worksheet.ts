import type { Audit, CheckPoint } from '#data';
import { A, data, html, ibtn, ic, type Markup, seg, type Tone } from '#kit';
import { can, guard, xEnter, xGet, xLog, xUpdate } from '#records';

const MET = 'Норма';
const VIOLATED = 'Нарушение';

/** How a point stands: what the auditor says of it, the icon and its tone. */
function stateOf({ d }: CheckPoint): [result: string, icon: string, tone: Tone] {
  if (d === null) return ['', 'circle', 'mute'];
  return d ? [MET, 'okc', 'ok'] : [VIOLATED, 'alert', 'err'];
}

function row(id: string, point: CheckPoint, i: number, open: boolean): Markup {
  const [result, icon, tone] = stateOf(point);
  const choice = [MET, VIOLATED].map((name) => [name, name] as const);
  return html`<div class="row">
    <span class="toned ${tone}">${ic(icon)}</span>
    <span class="grow">${point.t} ${point.n && html`<span class="muted">${point.n}</span>`}</span>
    ${
      open
        ? html`${seg(choice, result, 'auJudge', { id, i }, point.t)}${ibtn('x', 'auDrop', 'Удалить пункт', { cls: 'ghost xs', s: 14, data: { id, i }, about: point.t })}`
        : html`<span class="muted">${result}</span>`
    }
  </div>`;
}

/** The checklist in the record panel, where the auditor works through it. */
export function worksheet(r: Audit): Markup {
  const open = can('audit', 'edit', r);
  return html`<div class="todo">
    ${r.cl.map((point, i) => row(r.id, point, i, open))}
    ${open && html`<input class="inp" placeholder="Добавить пункт и нажать Enter" aria-label="Новый пункт" autocomplete="off"${data({ ch: 'auAdd', id: r.id })}>`}
  </div>`;
}

/** The audit that an element belongs to, if the user may work on it, and the point. */
function placeOf({ dataset: { id, i } }: HTMLElement): [r?: Audit, point?: CheckPoint] {
  const r = xGet('audit', id);
  return r && guard('audit', 'edit', r) ? [r, r.cl[Number(i)]] : [];
}

/** Tells the history what has become of a point. */
const tell = (r: Audit, point: string, to: string): void => xLog('audit', r.id, { k: 'upd', f: 'cl', from: point, to });

A.auJudge = (el) => {
  const [r, point] = placeOf(el);
  const { v } = el.dataset;
  if (!r || !point || stateOf(point)[0] === v) return;
  xUpdate('audit', r.id, { cl: r.cl.map((other) => (other === point ? { ...point, d: v === MET } : other)) });
  tell(r, point.t, v!.toLowerCase());
};

A.auDrop = (el) => {
  const [r, point] = placeOf(el);
  if (!r || !point) return;
  xEnter('audit', r.id, { cl: r.cl.filter((other) => other !== point) }, () => `Пункт «${point.t}» удалён`);
  tell(r, point.t, 'удалён');
};

A.auAdd = (el) => {
  const [r] = placeOf(el);
  const input = el as HTMLInputElement;
  const t = input.value.trim();
  if (!r || !t) return;
  input.value = '';
  xUpdate('audit', r.id, { cl: [...r.cl, { t, d: null }] });
  tell(r, t, 'добавлен');
};
