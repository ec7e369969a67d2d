import { CL, type ClientOrder, daysToPay, isShipped, ME, paysAtDoor, SALES, TAX } from '#data';
import { dateStr, money, toast } from '#kit';
import { can, cmPush, xCreate, xGet, xNotify, xUpdate } from '#records';
import { byManager } from './by-manager.ts';
import { tellConfirmed } from './tell-client.ts';

/** Bills the client for an order, also when its goods have left before. */
function bill({ id: ord, sum, pay, lines }: ClientOrder): string {
  const sale = SALES.find((one) => one.ord === ord && isShipped(one))?.id;
  const { id } = xCreate(
    'invoice',
    {
      cl: CL.co,
      biz: 'retail',
      lines: structuredClone(lines),
      vat: TAX.vatOfBiz('retail'),
      incl: true,
      sum,
      date: dateStr(0),
      due: dateStr(daysToPay(pay)),
      st: 'wait',
      sale,
    },
    { silent: true },
  );
  if (sale) xUpdate('sale', sale, { inv: id });
  return id;
}

/** Hands an order to the warehouse. */
const toWarehouse = ({ pay, addr, lines, cmt }: ClientOrder): string =>
  xCreate(
    'order',
    {
      cust: CL.legal,
      ph: CL.ph,
      ch: 'B2B-кабинет',
      pay: paysAtDoor(pay) ? 'СБП' : 'Безнал по счёту',
      city: addr.split(',')[0],
      addr,
      lines: structuredClone(lines),
      st: 'new',
      note: cmt,
    },
    { silent: true },
  ).id;

/** The invoice that the client can pay for an order: its own, or one that was made for its goods. */
const invoiceFor = ({ id, inv }: ClientOrder): string | undefined =>
  [inv, ...SALES.filter(({ ord }) => ord === id).map((sale) => sale.inv)].find(
    (one) => (xGet('invoice', one)?.st ?? 'cancel') !== 'cancel',
  );

/** Gives an order the invoice and the warehouse's order that it hasn't got yet. */
export function provide(r: ClientOrder, st = r.st): void {
  const inv = invoiceFor(r) ?? bill(r);
  const wo = xGet('order', r.wo) ? r.wo : toWarehouse(r);
  xUpdate('b2b', r.id, { st, inv, wo });
}

/** The manager confirms a client's order: there is an invoice, and the warehouse gets to work. One that was cancelled stays so. */
export function b2bConfirm(id: string, quiet?: boolean): void {
  const r = xGet('b2b', id);
  if (r?.st !== 'new') return;
  byManager(() => {
    provide(r, 'conf');
    cmPush(
      'b2b',
      id,
      `Заказ подтверждён, счёт ${r.inv} выставлен. Склад начнёт сборку сегодня. Если нужно что-то изменить — напишите здесь.`,
    );
  });
  tellConfirmed(r);
  // Another user may have taken over the page meanwhile, who has nothing to do with the client, or is the manager.
  if (!quiet && ME.name !== CL.mgr && can('b2b', 'view', r)) toast(`${CL.mgr} подтвердила заказ ${id}. Счёт ${r.inv} в разделе «Счета»`);
  xNotify({
    ic: 'package',
    t: `Заказ ${r.wo} из B2B-кабинета ждёт сборки`,
    d: `${CL.co}, ${money(r.sum)}`,
    route: 'erp',
    rec: ['order', r.wo!],
    st: 'new',
    work: true,
  });
}
