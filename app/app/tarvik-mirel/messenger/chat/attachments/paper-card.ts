import type { Attached, ChatMessage } from '#data';
import { A, btn, html, item, type Markup, named, tile } from '#kit';
import { ENT, PER, xFmt, xGet, xLead, xOpen, xSeen, xTitle } from '#records';
import { chatById } from '../chats.ts';
import { amountOf, maySend } from './papers.ts';

/**
 * A record as it stands now. All members see its card, and those open it who may see the record. People of another company
 * see no more of it once it has become somebody else's.
 */
export function paperCard({ chat }: ChatMessage, att: Attached<'doc'>): Markup {
  const { t, id } = att;
  const d = ENT[t];
  const r = xGet<string>(t, id);
  if (!d || !r || (PER()?.ext && !maySend(chatById(chat)!, att)))
    return item(html`${tile('file', 'mute')}<div><b>${id}</b></div>`);
  const status = d.status && r[d.status.k];
  const amount = amountOf(t, r);
  const isDue = PER()?.id === 'client' && t === 'invoice' && (status === 'wait' || status === 'overdue');
  return item(
    html`${named(xLead(t, r, 32), xTitle(t, r), html`${d.one}${amount && ` · ${amount}`}`)}
      <span class="row">${d.status && xFmt(d.F[d.status.k]!, status, r)}
      ${isDue ? btn('Оплатить', { cls: 'pri sm', a: 'clPay', data: { id } }) : xSeen(t, id) && btn('Открыть', { cls: 'sm', a: 'cxOpenDoc', data: { t, id } })}</span>`,
    undefined,
    'doc',
  );
}

A.cxOpenDoc = ({ dataset: { t = '', id } }) => xOpen(t, id);
