import { type Import, PAYMENTS, RUIMP, ruOrg, ruOrgN, TREASURY } from '#data';
import { confirmBox, RUB, toast } from '#kit';
import { ON_DECISION } from '#record-types/approvals/decide.ts';
import { accountIn } from '#record-types/printing/requisites.ts';
import { xCreate, xGet, xUpdate } from '#records';

/** Whether the payment of the VAT has gone off, or waits for a decision. Then the VAT stays as it is. */
export const isPaidHere = ({ enp }: Import): boolean => PAYMENTS.some(({ id, st }) => id === enp && st !== 'rej');

/** Whether somebody still has to pay the VAT. */
export const owesVat = (r: Import): boolean => r.pay === 'due' && r.vat > 0 && !isPaidHere(r);

export function payVat({ id, org, vat }: Import): void {
  confirmBox({
    title: `Уплатить ${RUB(vat)}?`,
    text: `Платёж уйдёт единым налоговым платежом с расчётного счёта ${ruOrgN(org)}.`,
    ok: 'Уплатить',
    onOk() {
      const r = xGet('ruimp', id);
      if (r?.vat === vat && owesVat(r)) pay(r);
      else toast('Платёж не отправлен: НДС уже уплачен или изменился', 'warn');
    },
  });
}

function pay({ id, org, vat }: Import): void {
  const from = accountIn(ruOrg(org).bank).id ?? 'bk1';
  const purp = `Единый налоговый платёж: НДС при ввозе, ${id}`;
  const payment = xCreate('payment', { ...TREASURY, from, sum: vat, purp });
  xUpdate('ruimp', id, { enp: payment.id });
  // Somebody has to decide about large ones first.
  if (payment.st === 'sent') execute(payment.id);
}

/** The bank makes the payment, if that is one of import VAT. */
function execute(payment: string): void {
  const r = RUIMP.find((one) => one.enp === payment && one.pay === 'due' && isPaidHere(one));
  if (!r || !xUpdate('payment', payment, { st: 'done' })) return;
  xUpdate('ruimp', r.id, { pay: 'paid' });
  toast('НДС при импорте уплачен');
}

ON_DECISION.push(({ pay }, approved) => approved && pay && execute(pay));
