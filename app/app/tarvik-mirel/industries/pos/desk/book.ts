import { type CashShift, POS_RC, ruOrg, TAX } from '#data';
import { rub, toast } from '#kit';
import { guard, xChanged, xRows, xUpdate } from '#records';
import { showReceipt } from '../receipts/receipt.ts';
import { canSell, countDishes, fromStock } from './goods.ts';
import { type Payment, register } from './register.ts';
import type { Sale } from './sale.ts';
import { readNext } from './scanner.ts';
import { keepSale, saleAt, totals, withMore } from './state.ts';

/** A sale that somebody is about to pay. */
export interface Paying {
  shift: CashShift;
  sale: Sale;
  due: number;
  payment: Payment;
}

/** The shift as it is now, if the user may still work in it: another window may have closed it. */
export function stillOpen({ id }: CashShift): CashShift | undefined {
  const shift = xRows('kshift').find((r) => r.id === id && r.st === 'open');
  if (!shift) toast(`Смена ${id} уже закрыта`, 'warn');
  return shift && guard('kshift', 'edit', shift) ? shift : undefined;
}

/** Whether the buyer still wants all that was paid for: another window may have changed the sale, or sold it. */
function isWanted({ lines }: Sale, { id }: CashShift): boolean {
  const now = saleAt(id).lines;
  const isSame = lines.every(({ good, q }) => now.some((line) => line.good.id === good.id && line.q >= q));
  if (!isSame) toast('Чек изменился в другом окне. Проверьте его и примите оплату снова', 'warn');
  return isSame;
}

/** Books a sale that has been paid, and shows its receipt. `got` is the cash that was handed over. */
export function book({ shift: before, sale, payment: { by, l: pay } }: Paying, got = 0): void {
  const shift = stillOpen(before);
  // Another window may have sold the last one meanwhile.
  if (!shift || !isWanted(sale, shift) || !canSell(sale.lines)) return;
  const { id, pt, org, who, chk } = shift;
  const { disc, due } = totals(sale);
  const receipt = register.receipt({
    at: Date.now(),
    pt,
    org,
    shift: id,
    no: chk + 1,
    vat: TAX.ruVat(ruOrg(org)),
    lines: sale.lines.map(({ good: { n, p, mark, vol }, q }) => ({ n, q, p, mark, vol })),
    goods: fromStock(sale.lines),
    sum: due,
    disc,
    pay,
    by,
    got,
    card: sale.card?.n ?? '',
    cashier: who,
  });
  POS_RC.unshift(receipt);
  xChanged('receipt', receipt.id);
  countDishes(sale);
  xUpdate(
    'kshift',
    id,
    { [by]: TAX.r2(shift[by] + due), chk: chk + 1 },
    { entry: ['Пробил чек', `${receipt.id}, ${rub(due)}, ${pay}`] },
  );
  // What was cleared may have come back while the buyer paid.
  keepSale({ lines: sale.lines.reduce((lines, { good, q }) => withMore(lines, good, -q), saleAt(id).lines) }, id);
  // Once the receipt is closed, the goods of the next buyer can be scanned.
  readNext();
  showReceipt(receipt, true);
}
