import type { Invoice } from '#data';
import { money, rub, toast } from '#kit';
import { xEvent } from '#records';
import { xEsf } from './transfer-document.ts';

/** Tells of a paid invoice. Until the payment is taken back, also what is wrong with its sum, and offers the transfer document. */
export function invoicePaid(r: Invoice): () => void {
  const paid = r.payAmt!;
  const rest = r.sum - paid;
  xEvent({
    ic: 'wallet',
    sev: 'ok',
    route: 'finance',
    ch: 'fin',
    t: `Оплачен счёт ${r.id}`,
    d: `${r.cl}, ${money(paid)}`,
  });
  const said: (HTMLElement | undefined)[] = [];
  if (rest > 1) said.push(toast(`Оплачено частично: осталось ${rub(rest)}`, 'warn'));
  else {
    if (rest < -1) said.push(toast(`Оплачено больше счёта: лишние ${rub(-rest)}`, 'warn'));
    setTimeout(() => {
      if (r.st !== 'paid' || r.esf) return;
      said.push(toast('Выставить УПД по счёту?', 'info', { label: 'Выставить', fn: () => xEsf(r), ms: 7000 }));
    }, 700);
  }
  return () => {
    for (const message of said) message?.remove();
  };
}
