import type { Receipt } from '#data';
import { btn, empty, html, type Markup, panel, pill, tableHTML } from '#kit';
import { timeOf } from '#record-types/today.ts';
import { can, createButton } from '#records';
import { cart } from './cart.ts';
import './pay.ts';
import { registerOf } from './register.ts';
import './reports.ts';
import { receiptsOf } from './returns.ts';
import { shelf } from './shelf.ts';
import { deskShift } from './state.ts';

/** "Капучино 300 мл × 2, Круассан с миндалём" */
const soldBy = ({ lines }: Receipt): string => lines.map(({ n, q }) => (q > 1 ? `${n} × ${q}` : n)).join(', ');

/** The last receipts of a point of sale. */
function latest(pt: string, money: (sum: number) => string, sends: string): Markup {
  const receipts = receiptsOf(pt).slice(0, 6);
  const table = tableHTML<Receipt>(
    [
      { l: 'Чек', r: ({ id, ret }) => html`<span class="num">${id}</span> ${ret && pill('Возврат', 'warn')}` },
      { l: 'Время', r: ({ at }) => timeOf(at) },
      { l: 'Позиции', r: soldBy, cls: 'cut' },
      { l: 'Оплата', k: 'pay' },
      { l: 'Сумма', r: ({ sum }) => money(sum), num: true },
      { l: '', r: ({ id }) => btn('Чек', { cls: 'sm', icon: 'receipt', a: 'posShow', data: { id }, about: id }) },
    ],
    receipts,
  );
  return panel(`Последние чеки · ${pt}`, receipts.length ? table : empty('receipt', 'Чеков пока нет'), {
    sub: sends,
    flush: true,
  });
}

/** Where the cashier works. */
export function desk(): Markup {
  const shift = deskShift();
  if (!shift)
    return panel(
      null,
      empty(
        'coins',
        'Нет открытых смен',
        'Откройте кассовую смену, чтобы пробивать чеки',
        can('kshift', 'create') && createButton('kshift', 'Открыть смену', { cls: 'pri' }),
      ),
    );
  const { note, money, sends } = registerOf(shift);
  return html`${note?.(shift)}
    <div class="cash-desk">
      ${shelf(shift)}
      <div id="posCart">${cart(shift)}</div>
      ${latest(shift.pt, money, sends)}
    </div>`;
}
