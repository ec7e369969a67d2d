/*
 * Shows the line items of one field with their sums and total, and leads to the form for changing
 * them.
 */
import { type LineItem, lineSum } from '#data';
import { btn, counter, fmx, html, type Markup, rub } from '#kit';
import { can, ENT, isFixed, type Row, xFmt, xLinesTotHTML, xVatInfo } from '#records';
import { mCard, mRow, mSec } from '../../shell/parts.ts';

/** The goods or services of a record, and what they come to. They are changed in its form. */
export function lineItems(type: string, r: Row, key: string): Markup {
  const f = ENT[type]!.F[key]!;
  // A field with a format of its own is shown whole in a card, without rows, total or button.
  if (f.fmt) return mCard(f.l, xFmt(f, r[key], r));
  // No value counts as an empty list: the counter gets 0 and the total is left out.
  const items = (r[key] ?? []) as LineItem[];
  const isOpen = can(type, 'edit', r) && f.form !== false && !f.ro && !f.calc && !isFixed(f, r);
  return mSec(
    html`${f.l} ${counter(items.length)}`,
    html`${items.map((line) =>
      mRow({
        title: line.n || '—',
        sub: `${fmx(line.q, 2)} × ${rub(line.p)}`,
        right: html`<b class="num">${rub(lineSum(line))}</b>`,
      }),
    )}
    ${items.length > 0 && html`<p class="m-end">${xLinesTotHTML(items, ...xVatInfo(type, r))}</p>`}
    ${isOpen && btn('Изменить позиции', { icon: 'edit', cls: 'ghost wide', a: 'xActEdit', data: { k: key }, about: f.l })}`,
  );
}
