import { PT_OP, ptBiz, RU_REG, RUL, sellerOf } from '#data';

/** Who sells, as a receipt names them. */
export interface Seller {
  n: string;
  inn: string;
  kpp: string;
  /** The tax regime. */
  sno: string;
  /** The separate subdivision that the point is. */
  op: string;
}

/** The company that sells at a point, or another one of the holding that has sold there. */
export function posOrg(pt: string, org?: string): Seller {
  // Receipts of older versions name a business in place of its company.
  const { n, inn, kpp, reg } = RUL.find((r) => org && [r.id, r.biz].includes(org)) ?? sellerOf(ptBiz(pt));
  const branch = PT_OP[pt];
  return { n, inn, kpp: branch?.kpp ?? kpp, sno: RU_REG()[reg] ?? '', op: branch?.n ?? '' };
}
