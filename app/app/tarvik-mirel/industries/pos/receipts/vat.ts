import { POS_RC, ptOrg, type Receipt, ruOrg, TAX, type VatRate } from '#data';
import { xChanged } from '#records';

/** The VAT rate of what is sold at a point now, by the legal entity that sells there. */
export const POS_VAT = (pt: string, org = ptOrg(pt)): string => String(TAX.ruVat(ruOrg(org)));

/** The VAT rate of a receipt. */
export const rcVat = ({ pt, org, vat }: Receipt): VatRate => (TAX.rate(vat) === null ? POS_VAT(pt, org) : vat);

/** Gives the receipts that have no VAT rate yet that of today, which they keep. */
export function posRcFix(): void {
  for (const receipt of POS_RC) {
    if (TAX.rate(receipt.vat) !== null) continue;
    const vat = rcVat(receipt);
    receipt.vat = receipt.ru ? Number(vat) : vat;
    xChanged('receipt', receipt.id, ['vat']);
  }
}
