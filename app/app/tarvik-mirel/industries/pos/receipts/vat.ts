import { BIZ_BY, POS_RC, ptBiz, ptOrg, type Receipt, TAX, type VatRate } from '#data';
import { xChanged } from '#records';

/** The VAT rate of what is sold at a point now, by the legal entity that sells there. */
export const POS_VAT = (pt: string, org = ptOrg(pt)): string =>
  String(TAX.entityVat.now?.(org) ?? TAX.vatOfBiz(BIZ_BY[org] ? org : ptBiz(pt)));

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
