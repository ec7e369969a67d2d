import { POS_RC, type Receipt, TAX } from '#data';
import { A, closeModal, confirmBox, hhmm, html, item, openModal, toast } from '#kit';
import { guard, xAudit, xUpdate } from '#records';
import { refresh } from '#shell';
import { stillOpen } from './book.ts';
import { registerOf } from './register.ts';
import { deskShift } from './state.ts';

/** Lets the cashier choose which receipt a buyer has brought back. */
A.posRet = () => {
  const shift = deskShift();
  if (!shift || !guard('kshift', 'edit', shift)) return;
  const { money, returning } = registerOf(shift);
  const [, , nothing] = returning;
  const receipts = POS_RC.filter(({ pt, ret }) => pt === shift.pt && !ret).slice(0, 8);
  const choice = (r: Receipt) =>
    item(
      html`<div><b>${r.id} · ${money(r.sum)}</b><small>${hhmm(new Date(r.at))} · ${r.pay} · ${r.lines.map(({ n }) => n).join(', ')}</small></div>`,
      { a: 'posRetOk', id: r.id },
    );
  openModal({
    title: 'Возврат по чеку',
    sub: 'Выберите чек покупателя',
    size: 'sm',
    body: receipts.length
      ? html`<div class="items">${receipts.map(choice)}</div>`
      : html`<p class="muted">${nothing}</p>`,
  });
};

A.posRetOk = ({ dataset: { id } }) => {
  const shift = deskShift();
  const receipt = POS_RC.find((r) => r.id === id);
  if (!shift || !receipt) return;
  const { money, returning } = registerOf(shift);
  const [follows, done] = returning;
  closeModal(true);
  confirmBox({
    title: `Вернуть ${money(receipt.sum)}?`,
    text: `Чек ${receipt.id}, ${receipt.pay}. ${follows(receipt)}`,
    ok: 'Оформить возврат',
    onOk() {
      const now = stillOpen(shift);
      if (!now) return;
      const { by, sum } = receipt;
      const entry = ['Возврат по чеку', receipt.id, 'warn'] as const;
      receipt.ret = true;
      if (now[by]) xUpdate('kshift', now.id, { [by]: Math.max(0, TAX.r2(now[by] - sum)) }, { entry });
      // The money came in with an earlier shift, and this one has taken nothing that way yet.
      else {
        xAudit(...entry);
        refresh();
      }
      toast(done);
    },
  });
};
