/*
 * Shows what the supplier has been paid and will be paid, both as tiles and as a table. Everything
 * comes from vdPays, read anew at each call. The tiles add up one state and drop payments more
 * than 90 days old: a difference of -90 still counts, -91 doesn't.
 */
import type { SupplierPayment } from '#data';
import { btn, dDiff, fmtD, html, inFull, kpi, type Markup, money, panel, pill, sum, tableHTML } from '#kit';
import { TERM, vdPays } from './dealings.ts';
import './papers.ts';

/** What the payments of a state come to, without those of long ago. */
const total = (state: SupplierPayment['st']): string =>
  money(sum(vdPays().flatMap(({ st, date, sum }) => (st === state && dDiff(date)! >= -90 ? sum : []))));

/** What the supplier will get, and when the next payment comes. */
export function expected(): Markup {
  // This takes the planned payment closest to the end of the list, so it is the soonest one only
  // as long as vdPays puts later dates first.
  const next = vdPays().findLast(({ st }) => st === 'plan');
  const dl = next ? `ближайшая ${fmtD(next.date)}` : `${TERM} дней после приёмки`;
  return kpi({ label: 'Ожидается оплата', value: total('plan'), dl, icon: 'wallet' });
}

/**
 * The 90 days in the label repeat the limit in total, so the two must change together. The table
 * has no such limit and may list payments that the tiles leave out.
 */
export const payments = (): Markup => html`<div class="stack">
  <div class="kpis">
    ${kpi({ label: 'Ожидается', value: total('plan'), icon: 'wallet' })}
    ${kpi({ label: 'Получено за 90 дней', value: total('paid'), icon: 'okc' })}
    ${kpi({ label: 'Условия оплаты', value: `${TERM} дней`, dl: 'после приёмки', icon: 'cal' })}
  </div>
  ${panel(
    'График оплат',
    tableHTML(
      [
        { l: 'Заказ', k: 'po' },
        { l: 'Дата', r: ({ date }) => fmtD(date, { rel: true }) },
        { l: 'Сумма', r: (one) => inFull(one.sum), num: true },
        { l: 'Статус', r: ({ st }) => (st === 'paid' ? pill('Оплачено', 'ok') : pill('Запланировано', 'info')) },
      ],
      vdPays(),
    ),
    { flush: true, acts: btn('Акт сверки', { icon: 'download', a: 'vdRecon' }) },
  )}
</div>`;
