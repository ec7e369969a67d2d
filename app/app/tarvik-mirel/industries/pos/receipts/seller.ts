import { type OwnCompany, POS_RC, ptBiz, type Receipt, RUL, sellerOf, TAX, type VatRate } from '#data';
import { xChanged } from '#records';

/** The company that sells at a point, or another one of the holding that has sold there. */
export const posOrg = (pt: string, org?: string): OwnCompany =>
  // Receipts of older versions name a business in place of its company.
  RUL.find((r) => org && [r.id, r.biz].includes(org)) ?? sellerOf(ptBiz(pt));

/** The VAT rate of a receipt. */
export const rcVat = ({ pt, org, vat }: Receipt): VatRate =>
  TAX.rate(vat) === null ? TAX.ruVat(posOrg(pt, org)) : vat;

/** Gives the receipts that have no VAT rate yet that of today, which they keep. */
export function posRcFix(): void {
  for (const receipt of POS_RC) {
    if (TAX.rate(receipt.vat) !== null) continue;
    receipt.vat = rcVat(receipt);
    xChanged('receipt', receipt.id, ['vat']);
  }
}
