import { type OwnCompany, POS_RC, ptBiz, type Receipt, RUL, sellerOf, TAX } from '#data';
import { xChanged } from '#records';

/** The company that has sold. Receipts of older versions may name a business in place of it. */
export const posOrg = ({ pt, org }: Receipt): OwnCompany =>
  RUL.find(({ id }) => id === org) ?? sellerOf(ptBiz(pt, org));

/** Gives the receipts that have no VAT rate yet that of today, which they keep. */
export function posRcFix(): void {
  for (const receipt of POS_RC) {
    if (TAX.rate(receipt.vat) !== null) continue;
    receipt.vat = TAX.ruVat(posOrg(receipt));
    xChanged('receipt', receipt.id, ['vat']);
  }
}
