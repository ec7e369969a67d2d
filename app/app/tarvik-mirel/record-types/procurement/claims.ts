import { SUPPLIERS, type SupplierClaim, VD_CLAIMS } from '#data';
import { dateStr, inFull } from '#kit';
import { keptTable } from '#records';
import { tellSupplier } from './tell-supplier.ts';

/** Changes what is known of a claim. */
export const setClaim = keptTable('supplierClaims', VD_CLAIMS, 'id', ['t', 'from', 'res']);

/** Tells the supplier of that name what is wrong with a delivery. */
export function raiseClaim(sup: string, claim: Pick<SupplierClaim, 'po' | 'rcpt' | 't' | 'sum' | 'from'>): void {
  // No claim is ever deleted, so each gets a number of its own.
  const id = `ПР-${15 + VD_CLAIMS.length}`;
  const supplier = SUPPLIERS.find(({ n }) => n === sup)?.id ?? sup;
  setClaim(id, { ...claim, id, supplier, st: 'open', date: dateStr(0) });
  tellSupplier(sup, { ic: 'alert', sev: 'warn', t: `Претензия ${id}: ${claim.t}`, d: inFull(claim.sum), tab: 'claims' });
}
