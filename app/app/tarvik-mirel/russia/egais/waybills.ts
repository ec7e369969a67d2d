/*
 * Lists the incoming waybills and lets the user accept, reject or dispute those that are new. A
 * button carries the waybill's id in its dataset; its handler looks the waybill up with waiting(),
 * asks a question where one is needed, and then decide() looks it up again, saves it and redraws.
 * The quantity saved as came is what registers() in stock.ts adds to the warehouse, so an answer
 * here moves the stock there.
 */
import { type AlcoholWaybill, EG_ST, EG_TTN } from '#data';
import { A, confirmBox, fmtD, fmx, html, inStatus, type Markup, panel, pillOf, tableHTML, toast } from '#kit';
import { changeButton, guardChange, keptTable, whole, xAsk, xAudit } from '#records';
import { refresh } from '#shell';

const keepWaybill = keptTable('alcoholWaybills', EG_TTN, 'id');

/** How many wait for an answer. */
export const newWaybills = (): number => inStatus(EG_TTN, 'new');

const state = ({ st }: AlcoholWaybill): Markup => pillOf(EG_ST, st);

/**
 * The replacement ties the unit to its number only at the end of a name, so that a line break
 * can't part the two. The supplier is repeated here in a folded element because its own column is
 * marked as extra.
 */
const goods = ({ items, why, sup }: AlcoholWaybill): Markup =>
  html`${items.map(([product, q]) => `${product.replace(/ л$/, '\u00a0л')}\u00a0×\u00a0${fmx(q)}`).join('; ')}
    <small class="folded">${sup}</small>${why && html`<small>${why}</small>`}`;

const buttons = ({ id, st }: AlcoholWaybill): Markup | false =>
  st === 'new' &&
  html`<div class="acts">
    ${changeButton('gov', 'Принять', { cls: 'sm pri', a: 'egAccept', data: { id }, about: id })}
    ${changeButton('gov', 'Расхождение', { cls: 'sm', a: 'egDiff', data: { id }, about: id })}
    ${changeButton('gov', 'Отказать', { cls: 'sm ghost', a: 'egReject', data: { id }, about: id })}
  </div>`;

export const waybills = (): Markup =>
  panel(
    'Входящие накладные (ТТН)',
    tableHTML(
      [
        {
          l: 'Накладная',
          r: (r) =>
            html`<b>${r.id}</b><small>${fmtD(r.date, { rel: true })}</small><span class="folded">${state(r)}</span>`,
        },
        { l: 'Поставщик', k: 'sup', cls: 'extra' },
        { l: 'Товары', r: goods },
        { l: 'Статус', r: state, cls: 'extra' },
        { l: '', r: buttons },
      ],
      EG_TTN,
    ),
    { flush: true },
  );

/** The waybill that a button is about, while it waits and the user may decide about it. */
function waiting({ dataset }: HTMLElement): AlcoholWaybill | false | undefined {
  // Finds nothing once the waybill has been answered, and then guardChange isn't called. If
  // guardChange refuses, the result is false, so callers need only test for a falsy value.
  const waybill = EG_TTN.find(({ id, st }) => id === dataset.id && st === 'new');
  return waybill && guardChange('gov') && waybill;
}

/** Decides about a waybill, unless another window has done so while there was a question. */
function decide(el: HTMLElement, how: Partial<AlcoholWaybill>): boolean {
  // The handlers have looked already, but a dialog may have stayed open since. This second look
  // keeps a later answer from overwriting an earlier one.
  const waybill = waiting(el);
  if (!waybill) return false;
  // The fields of `how` come last and win; the rest of the waybill is carried over.
  keepWaybill(waybill.id, { ...waybill, ...how });
  refresh();
  return true;
}

A.egAccept = (el) => {
  const waybill = waiting(el);
  if (!waybill) return;
  const { id, items } = waybill;
  // Accepting means that the stated quantity came in full: a first item of 10 gives came = 10.
  // This needs at least one item. No question comes between the two lookups here.
  decide(el, { st: 'accepted', came: items[0][1] });
  xAudit('ЕГАИС: принята ТТН', id);
  toast(`ТТН ${id} принята, подтверждение ушло поставщику через ЕГАИС, остатки обновлены`);
};

A.egReject = (el) => {
  const waybill = waiting(el);
  if (!waybill) return;
  confirmBox({
    title: `Отказаться от ТТН ${waybill.id}?`,
    text: 'Поставщик получит отказ через ЕГАИС, товар не будет оприходован.',
    ok: 'Отказать',
    danger: true,
    onOk() {
      // No came is set, so registers() passes over a rejected waybill and the stock stays as it
      // was.
      if (decide(el, { st: 'rejected' })) toast('Отказ отправлен в ЕГАИС', 'info');
    },
  });
};

A.egDiff = (el) => {
  const waybill = waiting(el);
  if (!waybill) return;
  // A discrepancy is recorded for the first item only; the others count as delivered in full. The
  // form suggests one less than stated, 9 for 10, and stays at 0 for 0. The maximum is the stated
  // quantity.
  const [product, q] = waybill.items[0];
  xAsk({
    title: `Акт расхождений по ${waybill.id}`,
    fields: [
      {
        k: 'came',
        l: `Фактически пришло: ${product}`,
        t: 'number',
        req: true,
        min: 0,
        max: q,
        check: whole,
        def: Math.max(0, q - 1),
      },
    ],
    ok: 'Отправить акт',
    onOk({ came }) {
      const why = `Пришло ${came} из ${q} — акт расхождений отправлен`;
      if (decide(el, { st: 'diff', came, why })) toast('Акт расхождений отправлен поставщику через ЕГАИС');
    },
  });
};
