import type { Invoice } from '#data';
import { money, rub, toast } from '#kit';
import { xEvent } from '#records';
import { xEsf } from './transfer-document.ts';

/** Tells of a paid invoice, and until the payment is taken back also what is still missing: money, or the transfer document. */
export function invoicePaid(r: Invoice): () => void {
  const paid = r.payAmt || r.sum;
  const rest = r.sum - paid;
  xEvent({
    ic: 'wallet',
    sev: 'ok',
    route: 'finance',
    ch: 'fin',
    t: `Оплачен счёт ${r.id}`,
    d: `${r.cl}, ${money(paid)}`,
  });
  let said: HTMLElement | undefined;
  if (rest > 1) said = toast(`Оплачено частично: осталось ${rub(rest)}`, 'warn');
  else
    setTimeout(() => {
      if (r.st !== 'paid' || r.esf) return;
      said = toast('Выставить УПД по счёту?', 'info', { label: 'Выставить', fn: () => xEsf(r), ms: 7000 });
    }, 700);
  return () => said?.remove();
}
