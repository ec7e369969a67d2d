/*
 * Lists the client's invoices on the phone, each with its state and a way to pay. `render` draws
 * the frame of the long list and `mount` gives an equal list to `drawRuns`, so both go through
 * `invoices`. An invoice with something still owed has a pay button; otherwise its status stands
 * there.
 */
import { clInvoices, INV_ST, type Invoice, isOverdue, owed } from '#data';
import { data, empty, fmtD, html, inFull, type Markup, pillOf, type Tone, tile } from '#kit';
import { changeButton, drawRuns, longList, opens } from '#records';
import { mNav, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/**
 * Being overdue is asked first and outranks the status: a partly paid invoice past its day gets
 * `err`, not `warn`.
 */
function toneOf(r: Invoice): Tone {
  if (isOverdue(r)) return 'err';
  return r.st === 'paid' ? 'ok' : 'warn';
}

/** Its card has all else, such as the paper. */
const invoice = (r: Invoice): Markup => html`<div class="item">
  ${tile('receipt', toneOf(r), 36)}
  <button type="button" class="lead-on"${data(opens('invoice', r.id))}>
    <b>${inFull(r.sum)}</b>
    <small>${r.id} · <span class="num">до ${fmtD(r.due)}</span>${r.st === 'part' && html`, осталось ${inFull(owed(r))}`}</small>
  </button>
  ${
    owed(r) > 0
      ? changeButton('client', 'Оплатить', { cls: 'pri', a: 'clPay', data: { id: r.id }, about: r.id })
      : pillOf(INV_ST, r.st)
  }
</div>`;

const invoices = () => longList(clInvoices(), invoice);

MS.k_inv = {
  title: 'Счета',
  app: 'client',
  desc: 'Счета клиента: оплата по QR через СБП, переводом с расчётного счёта или картой, скачивание счёта.',
  hints: ['Оплата', 'Скачать счёт'],
  mod: 'client',
  type: 'invoice',
  // The frame is used only if there are invoices; otherwise the screen says when the first will
  // appear.
  render() {
    const { items, frame } = invoices();
    return html`${mNav('Счета и оплата')}
      ${
        items.length
          ? mSec(null, frame)
          : empty('receipt', 'Счетов пока нет', 'Счёт появится здесь, когда менеджер подтвердит заказ')
      }`;
  },
  mount: (body) => drawRuns(body, invoices()),
};
