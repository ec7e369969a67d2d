import { type SupplierClaim, VD_CLAIMS } from '#data';
import { dateStr } from '#kit';
import { keptTable } from '#records';

/** Changes what is known of a claim. */
export const setClaim = keptTable('supplierClaims', VD_CLAIMS, 'id', ['t', 'from', 'res']);

/** Tells a supplier what is wrong with a delivery. */
export function raiseClaim(claim: Omit<SupplierClaim, 'id' | 'st' | 'date' | 'res'>): void {
  // No claim is ever deleted, so each gets a number of its own.
  const id = `ПР-${15 + VD_CLAIMS.length}`;
  setClaim(id, { ...claim, id, st: 'open', date: dateStr(0) });
}
