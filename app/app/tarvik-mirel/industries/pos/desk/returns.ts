import { type CashShift, POS_RC, type Receipt, TAX } from '#data';
import {
  $,
  A,
  closeModal,
  confirmBox,
  findHTML,
  html,
  item,
  type Markup,
  openModal,
  patch,
  rub,
  timeOf,
  toast,
} from '#kit';
import { guard, xAudit, xChanged, xUpdate } from '#records';
import { stillOpen } from './book.ts';
import { register } from './register.ts';
import { deskShift } from './state.ts';

/** The receipts of a point of sale, the latest first. */
export const receiptsOf = (pt: string): Receipt[] => POS_RC.filter((r) => r.pt === pt).sort((a, b) => b.at - a.at);

const MOST = 8;

const NONE = 'Чеков для возврата нет. Проверить, можно ли принять возврат, — в разделе «Россия → Покупатели»';

const returnable = ({ pt }: CashShift): Receipt[] => receiptsOf(pt).filter(({ ret }) => !ret);

/** The latest receipts that can be returned, of those that have something: a number, a sum, a dish or a fiscal sign. */
function choices(shift: CashShift, something = ''): Markup {
  const text = something.trim().toLowerCase();
  const receipts = returnable(shift).flatMap((r) => {
    const names = r.lines.map(({ n }) => n).join(', ');
    return `${r.id} ${r.sum} ${r.fp} ${names}`.toLowerCase().includes(text) ? [{ r, names }] : [];
  });
  if (!receipts.length) return html`<p class="muted">${text ? 'Ничего не найдено' : NONE}</p>`;
  return html`<div class="items">${receipts.slice(0, MOST).map(({ r, names }) =>
    item(html`<div><b>${r.id} · ${rub(r.sum)}</b><small>${timeOf(r.at)} · ${r.pay} · ${names}</small></div>`, {
      a: 'posRetOk',
      id: r.id,
    }),
  )}</div>`;
}

/** Lets the cashier choose which receipt a buyer has brought back. */
A.posRet = () => {
  const shift = deskShift();
  if (!shift || !guard('kshift', 'edit', shift)) return;
  const search = findHTML('', 'Номер, сумма или товар', { in: 'posRetFind' }, 'Поиск чека');
  openModal({
    title: 'Возврат по чеку',
    sub: 'Выберите чек покупателя',
    size: 'sm',
    body: html`<div class="stack">${returnable(shift).length > MOST && search}<div id="posReturns">${choices(shift)}</div></div>`,
  });
};

A.posRetFind = ({ value }: HTMLInputElement) => {
  const shift = deskShift();
  if (shift) patch($('#posReturns')!, choices(shift, value));
};

A.posRetOk = ({ dataset: { id } }) => {
  const shift = deskShift();
  const receipt = POS_RC.find((r) => r.id === id);
  if (!shift || !receipt) return;
  const { follows, done } = register.returning(receipt);
  closeModal(true);
  confirmBox({
    title: `Вернуть ${rub(receipt.sum)}?`,
    text: `Чек ${receipt.id}, ${receipt.pay}. ${follows}`,
    ok: 'Оформить возврат',
    byHand: true,
    onOk() {
      const now = stillOpen(shift);
      if (!now) return;
      const { id, by, sum, ret } = receipt;
      // Another window has been quicker.
      if (ret) {
        toast(`Чек ${id} уже возвращён`, 'warn');
        return;
      }
      const entry = ['Возврат по чеку', id, 'warn'] as const;
      receipt.ret = now.id;
      xChanged('receipt', id);
      if (now[by]) xUpdate('kshift', now.id, { [by]: Math.max(0, TAX.r2(now[by] - sum)) }, { entry });
      // The money came in with an earlier shift, and this one has taken nothing that way yet.
      else xAudit(...entry);
      toast(done);
    },
  });
};
