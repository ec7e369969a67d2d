/*
 * Plays 120 random deeds for a seed against the shared records and compares the books after each
 * one. `withoutDocuments` takes all sales and returns out of the stock, which must give the
 * figures of the start, and `told` must say of the sales what `counted` finds in returns and
 * invoices. The deeds done so far are the message of a failure. At the end a restart must bring
 * back the same stock and sales.
 */
import { expect, test } from 'vitest';
import { INVOICES, isBack, RETC, SALES, SKUS, trQty } from '#data';
import { rnd, sum, topModal } from '#kit';
import '#record-types/index.ts';
import { ENT, ownActs, type Row, runAct, undo, xCreate, xDelete, xRestore } from '#records';
import { closeAll } from '#shell';
import '#trade/index.ts';
import { answer } from '../record-types/by-hand.ts';
import '../records/anew.ts';
import { restart } from '../records/restart.ts';

const returned = () => RETC.filter(isBack);

/** What the warehouses would have of each item if no sale and no return had moved any. */
function withoutDocuments(): Map<string, number> {
  const stock = new Map(SKUS.map(({ sku, qty }) => [sku, qty]));
  const put = (sku: string, q: number) => stock.set(sku, stock.get(sku)! + q);
  // What was sold is put back and what was returned is taken out again: 10 left after a sale of 4
  // and a return of 1 gives 10 + 4 − 1 = 13.
  for (const { goods = [] } of SALES) for (const { sku, q } of goods) put(sku, q);
  for (const { goods = [] } of returned()) for (const { sku, q } of goods) put(sku, -q);
  return stock;
}

/** What each sale says of its returns and invoices, and what those say. */
const told = () => SALES.map(({ id, back = 0, unbilled }) => [id, back, unbilled]);
const counted = () =>
  SALES.map(({ id }) => [
    id,
    sum(returned().flatMap((r) => (r.sale === id ? trQty(r) : []))),
    INVOICES.some(({ sale, st }) => sale === id && st !== 'cancel') ? 0 : 1,
  ]);

test.each([1, 2, 3, 4, 5, 6, 7, 8])('whatever people do with sales, stock and papers agree (%i)', async (seed) => {
  // A call of `next` moves the sequence on, so one more or one fewer call changes all later deeds
  // of a seed.
  const next = rnd(seed);
  const pick = <T>(all: readonly T[]): T => all[Math.floor(next() * all.length)];
  const deleted: string[] = [];
  const any = () => {
    const type = pick(['sale', 'sale', 'retc', 'invoice']);
    return { type, r: pick(ENT[type]!.rows()) };
  };
  const deeds = {
    sell() {
      const lines = [1, 2].map(() => ({ n: pick(SKUS).n, q: Math.ceil(next() * 60), p: 100 }));
      xCreate('sale', { cp: pick(['Тихий омут', 'Lenorra']), wh: pick(['Москва', 'Казань']), vat: '22', lines });
    },
    act() {
      const { type, r } = any();
      // With no action to choose from, `pick` reads index 0 of an empty list and gives undefined.
      const deed = pick(ownActs(type, r).filter(({ perm }) => perm !== 'view'));
      if (deed) runAct(type, r, deed.k);
      if (topModal()?.querySelector('footer .pri')) answer();
    },
    remove() {
      const { type, r } = any();
      if (!(ENT[type]!.noDelete as (r: Row) => boolean)(r)) deleted.push(...xDelete(type, String(r.id)));
    },
    restore: () => void xRestore(deleted.pop()!),
    undo,
  };
  const before = withoutDocuments();
  const did: string[] = [];
  for (let i = 0; i < 120; i++) {
    const deed = pick(['sell', 'act', 'act', 'act', 'act', 'act', 'remove', 'restore', 'undo'] as const);
    did.push(deed);
    deeds[deed]();
    closeAll();
    const after = withoutDocuments();
    // An item that was not there at the start counts as 0, and differences up to 0.001 pass as
    // rounding.
    expect(
      [...after].filter(([sku, q]) => Math.abs(q - (before.get(sku) ?? 0)) > 0.001),
      did.join(' '),
    ).toEqual([]);
    expect(told(), did.join(' ')).toEqual(counted());
  }
  expect(SKUS.filter(({ qty }) => qty < 0)).toEqual([]);
  const numbers = SALES.flatMap(({ esf = [] }) => esf);
  expect(new Set(numbers).size).toBe(numbers.length);

  const [stock, sales] = [withoutDocuments(), told()];
  await restart();
  expect([withoutDocuments(), told()]).toEqual([stock, sales]);
});
