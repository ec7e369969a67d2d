/*
 * Opens a dialog that sets the quantities of one act beside the estimate of its object, and offers
 * to sign or return the act while it is still being checked. The action finds the act through
 * actSeen, volumes builds one row per position of the estimate, and the footer passes the act's id
 * on to ks2Rej or ks2Sign.
 */
import { lineSum, SMETA, type WorkAct } from '#data';
import { A, btn, empty, fmx, html, type Markup, money, note, openModal, tableHTML } from '#kit';
import { can, xGet } from '#records';
import './act-decision.ts';
import { acceptedBefore, actSeen, objectName } from './acts.ts';

/** The work of an act beside the estimate of its object. */
function volumes(act: WorkAct): Markup {
  // The act's lines are paired with the estimate by position, while acceptedBefore goes by the
  // name of the work, so both lists have to keep the same order.
  const rows = (SMETA[act.obj] ?? []).map((planned, i) => {
    // An act that was kept may know less than the estimate does today.
    const line = act.lines[i] ?? { ...planned, q: 0 };
    const before = acceptedBefore(act, planned.n);
    // With 100 planned, 60 accepted before and 50 in this act, 10 too many were done: left is -10
    // and its cell is marked as an error.
    return { planned, line, before, left: planned.q - before - line.q };
  });
  if (!rows.length) return empty('file', 'Сметы нет', 'В акте нет работ: принимать и оплачивать нечего');
  return tableHTML(
    [
      { l: 'Работа', r: ({ planned }) => planned.n },
      { l: 'По смете', r: ({ planned }) => fmx(planned.q), num: true },
      { l: 'Принято ранее', r: ({ before }) => fmx(before), num: true },
      { l: 'В этом акте', r: ({ line }) => html`<b>${fmx(line.q)}</b>`, num: true },
      { l: 'Остаток', r: ({ left }) => html`<span class="${left < 0 && 'toned err'}">${fmx(left)}</span>`, num: true },
      { l: 'Сумма', r: ({ line }) => money(lineSum(line), { full: true }), num: true },
    ],
    rows,
  );
}

A.ks2Open = ({ dataset: { id } }) => {
  const act = actSeen(id);
  if (!act) return;
  const object = xGet('cobj', act.obj);
  // An act can outlive its object, so the decision buttons need the object to exist as well as the
  // status check and the right to edit it. Otherwise there is just a button to close.
  const isOpen = act.st === 'check' && object && can('cobj', 'edit', object);
  openModal({
    title: `Акт ${id} · ${act.per}`,
    sub: `${objectName(act)} · ${act.by}`,
    size: 'lg',
    body: html`<div class="stack">
      ${volumes(act)}
      <div class="row"><span class="grow">Итого по акту</span><b class="num">${money(act.sum, { full: true })}</b></div>
      ${act.why && note('alert', act.why, 'err')}
    </div>`,
    foot: isOpen
      ? html`${btn('Вернуть на доработку', { a: 'ks2Rej', data: { id } })}
        ${btn('Подписать и передать в оплату', { cls: 'pri', icon: 'check', a: 'ks2Sign', data: { id }, disabled: !act.sum })}`
      : btn('Закрыть', { a: 'closeModal' }),
  });
};
