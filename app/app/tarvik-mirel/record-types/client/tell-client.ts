import { CL, type ClientOrder, type Invoice } from '#data';
import { fmtD, inFull } from '#kit';
import { type Change, isChanged, type News, tell, tellOther } from '#records';

const about = ({ id, st }: ClientOrder) => ({ route: 'client', tab: 'orders', rec: ['b2b', id], st }) as const;

/** The manager confirms an order while the client may still be looking at it. */
export function tellConfirmed(r: ClientOrder): void {
  const d = `Доставка ${fmtD(r.date)}, ${r.slot}`;
  tell(CL.contact, { ...about(r), ic: 'cart', t: `Заказ ${r.id} подтверждён`, d });
}

/** The client who has a portal here finds a new invoice there. */
export function tellBilled({ id, cl, sum, due, st }: Invoice): void {
  if (cl !== CL.co) return;
  const there = { route: 'client', tab: 'invoices', rec: ['invoice', id], st } as const;
  tellOther(CL.contact, { ...there, ic: 'receipt', t: `Новый счёт ${id}`, d: `${inFull(sum)}, оплатить до ${fmtD(due)}` });
}

/** What the client hears when an order comes so far. */
const SAID: Partial<Record<ClientOrder['st'], (r: ClientOrder) => Pick<News, 'ic' | 'sev' | 't' | 'd'>>> = {
  ship: ({ id, track }) => ({
    ic: 'truck',
    t: `Заказ ${id} в пути`,
    d: track ? `Водитель ${track.drv}, прибытие ${track.eta}` : 'Водитель уже выехал',
  }),
  done: ({ id, addr }) => ({ ic: 'check2', sev: 'ok', t: `Заказ ${id} доставлен`, d: addr }),
  cancel: ({ id, why = '' }) => ({ ic: 'ban', sev: 'warn', t: `Заказ ${id} отменён`, d: why }),
};

/** The courier hasn't handed an order over: the dispatcher will find another time with the client. */
export const tellFailed = (r: ClientOrder, why = ''): void =>
  tellOther(CL.contact, { ...about(r), ic: 'alert', sev: 'warn', t: `Заказ ${r.id} не вручён`, d: why });

/** Others have found another time for it. */
export const tellMoved = (r: ClientOrder): void =>
  tellOther(CL.contact, { ...about(r), ic: 'clock', t: `Заказ ${r.id}: новое время доставки`, d: `${fmtD(r.date)}, ${r.slot}` });

/** The client hears what won't come, and the manager has to settle it with them. */
function tellLack(r: ClientOrder, lack: string): void {
  const news = { ...about(r), st: undefined, ic: 'alert', sev: 'warn', d: `Не хватает: ${lack}` } as const;
  tellOther(CL.contact, { ...news, t: `Заказ ${r.id} придёт не полностью` });
  tellOther(CL.mgr, { ...news, t: `${CL.co} получит не весь заказ ${r.id}` });
}

/** Tells the client how far an order has come, and what won't come with it. */
export function tellClient(r: ClientOrder, changes: readonly Change[]): void {
  const news = isChanged(changes, 'st') && SAID[r.st]?.(r);
  if (news) tellOther(CL.contact, { ...about(r), ...news });
  if (r.lack && isChanged(changes, 'lack')) tellLack(r, r.lack);
}
