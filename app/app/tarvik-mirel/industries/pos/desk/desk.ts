/*
 * Lays out the cashier's page: goods on one side, the sale in the middle, the register's note and
 * the latest receipts on the other. Without a shift at the desk, it offers to open one instead.
 * The bare imports of pay and reports matter, as loading them sets the handlers that the buttons
 * name, such as posPay and posZ.
 */
import type { Receipt } from '#data';
import { btn, empty, fmtD, html, type Markup, note, panel, pill, rub, tableHTML, timeOf } from '#kit';
import { can, createButton } from '#records';
import { cart } from './cart.ts';
import './pay.ts';
import { register } from './register.ts';
import './reports.ts';
import { receiptsOf } from './returns.ts';
import { shelf } from './shelf.ts';
import { deskShift, leftOpen } from './state.ts';

/** "Капучино 300 мл × 2, Круассан с миндалём" */
const soldBy = ({ lines }: Receipt): string => lines.map(({ n, q }) => (q > 1 ? `${n} × ${q}` : n)).join(', ');

/** The last receipts of a point of sale. */
function latest(pt: string): Markup {
  // receiptsOf puts the latest first, so the cut keeps the six newest.
  const receipts = receiptsOf(pt).slice(0, 6);
  const table = tableHTML<Receipt>(
    [
      { l: 'Чек', r: ({ id, ret }) => html`<span class="num">${id}</span> ${ret && pill('Возврат', 'warn')}` },
      { l: 'Время', r: ({ at }) => html`<span class="num">${timeOf(at)}</span>` },
      { l: 'Позиции', r: soldBy, cls: 'cut' },
      { l: 'Оплата', k: 'pay' },
      { l: 'Сумма', r: ({ sum }) => rub(sum), num: true },
      { l: '', r: ({ id }) => btn('Чек', { cls: 'sm', icon: 'receipt', a: 'posShow', data: { id }, about: id }) },
    ],
    receipts,
  );
  return panel(`Последние чеки · ${pt}`, receipts.length ? table : empty('receipt', 'Чеков пока нет'), {
    sub: 'Чеки уходят в ОФД и ФНС сразу после оплаты',
    flush: true,
  });
}

/** Reminds the cashier of a shift that nobody has closed in the evening. */
function reminder(): Markup | undefined {
  const shift = leftOpen();
  if (!shift) return;
  const { id, pt, date } = shift;
  // The id makes posZ close this shift; without it, posZ would take the one at the desk.
  const close = can('kshift', 'edit', shift) && btn('Закрыть смену', { cls: 'sm', a: 'posZ', data: { id } });
  return note('alert', `Не закрыта смена ${id}: ${pt}, ${fmtD(date, { rel: true })}.`, 'warn', close);
}

/** Where the cashier works. */
export function desk(): Markup {
  const shift = deskShift();
  // The reminder stands here too, since a forgotten shift may be left when the desk has none.
  if (!shift)
    return html`${reminder()}${panel(
      null,
      empty(
        'coins',
        'Нет открытых смен',
        'Откройте кассовую смену, чтобы пробивать чеки',
        can('kshift', 'create') && createButton('kshift', 'Открыть смену', { cls: 'pri' }),
      ),
    )}`;
  // drawCart looks for posCart and patches only its content, so the shelf isn't drawn again with
  // each change of the sale.
  return html`<div class="cash-desk">
      <div>${reminder()}${shelf(shift)}</div>
      <div id="posCart">${cart(shift)}</div>
      <div>${register.note(shift)}${latest(shift.pt)}</div>
    </div>`;
}
