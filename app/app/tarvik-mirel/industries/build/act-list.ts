/*
 * Lists the acts of completed work and forms new ones for work done by the company's own people.
 * The table shows what actsSeen returns, with buttons for volumes and printing; act-paper.ts and
 * act-volumes.ts are imported just for what they do on loading. Forming an act goes from the
 * button to A.ks2New, where the chosen object, period and percentage are turned into volumes and a
 * sum by workDone. The new act is stored through keepAct in 'check', the state from which it can
 * be signed or returned.
 */
import { actMonth, KS2, KS2_ST, type WorkAct, workDone } from '#data';
import { A, btn, empty, html, type Markup, money, note, panel, pillOf, tableHTML, toast } from '#kit';
import { can, guard, maxId, xAsk, xRows, xSeen } from '#records';
import { refresh } from '#shell';
import './act-paper.ts';
import './act-volumes.ts';
import { actsSeen, keepAct, OWN_FORCES, objectName } from './acts.ts';

const buttons = ({ id }: WorkAct): Markup => html`<div class="acts">
  ${btn('Объёмы', { cls: 'sm', icon: 'list', a: 'ks2Open', data: { id }, about: id })}
  ${btn('КС-2 и КС-3', { cls: 'sm', icon: 'printer', a: 'ks2Print', data: { id }, about: id })}
</div>`;

const table = (rows: readonly WorkAct[]): Markup =>
  tableHTML(
    [
      { l: 'Акт', r: ({ id }) => html`<b class="num">${id}</b>` },
      {
        l: 'Объект',
        // The contractor appears a second time under the object, in addition to its own column,
        // which has the class 'extra'.
        r: (act) => html`<span class="clamp">${objectName(act)}</span><small class="folded cut">${act.by}</small>`,
        cls: 'cut',
      },
      { l: 'Период', k: 'per' },
      { l: 'Подрядчик', k: 'by', cls: 'cut extra' },
      { l: 'Сумма', r: ({ sum }) => money(sum, { full: true }), num: true },
      { l: 'Статус', r: ({ st }) => pillOf(KS2_ST, st) },
      { l: '', r: buttons },
    ],
    rows,
  );

/** The objects of which the user may form an act. */
const ownObjects = () => xRows('cobj').filter((r) => can('cobj', 'edit', r));

/** The acts of contractors and of the own people. */
export function acts(): Markup {
  // Read once per drawing; an empty list gives a placeholder instead of a table with nothing but
  // headings.
  const rows = actsSeen();
  return html`<div class="stack">
    ${note('file', 'Подрядчики загружают акты КС-2 и справки КС-3 в кабинет. Технадзор сверяет объёмы со сметой, после подписи сумма уходит в оплату и в освоение бюджета объекта.')}
    ${panel('Акты выполненных работ', rows.length ? table(rows) : empty('file', 'Актов пока нет'), {
      acts: ownObjects().length > 0 && btn('Акт собственными силами', { cls: 'sm', icon: 'plus', a: 'ks2New' }),
      flush: true,
    })}
  </div>`;
}

A.ks2New = () => {
  // Pairs of id and name: the name is shown, the id is what onOk receives. The same filter decides
  // whether the button appears, so normally there is at least one object; the default copes with
  // none.
  const objects = ownObjects().map(({ id, n }) => [id, n] as const);
  const months = [actMonth(-1), actMonth(0)];
  xAsk({
    title: 'Акт собственными силами',
    fields: [
      { k: 'obj', l: 'Объект', t: 'select', opts: objects, def: objects[0]?.[0], req: true },
      { k: 'per', l: 'Период', t: 'select', opts: months, def: months[0], req: true },
      { k: 'pct', l: 'Выполнено за период, % от сметы', t: 'number', def: 5, min: 1, max: 60 },
    ],
    ok: 'Сформировать',
    onOk({ obj, per, pct }) {
      // Both the object and the right to edit it are checked again, as either may have changed
      // while the dialog was open.
      const object = xSeen('cobj', obj);
      if (!object) return toast('Этого объекта больше нет', 'warn');
      if (!guard('cobj', 'edit', object)) return;
      // The number is taken on confirmation, not when the dialog opens, so acts added in between
      // are counted. It is based on the whole of KS2, because an act that this user can't see must
      // not have its id used twice.
      const id = maxId(KS2, 'КС2-', 3);
      // An emptied percentage falls back to 5, the same value that the form suggests.
      const done = workDone(obj, pct || 5);
      // OWN_FORCES as the author is more than a label: rejecting compares against it to choose its
      // wording. The result of workDone is spread last and brings the sum with it.
      keepAct({ id, obj, per, by: OWN_FORCES, st: 'check', ...done });
      refresh();
      toast(`Акт ${id} сформирован по смете: ${money(done.sum)}`);
    },
  });
};
