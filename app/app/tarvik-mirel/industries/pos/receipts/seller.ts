import { BIZ_BY, PT_OP, ptOrg, RU_REG } from '#data';
import { headEntity, ruOwn } from '#records';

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

const CAFES = { n: 'ООО «Тарвик Кофе Москва»', inn: '7710482136' };

/** Who has sold while the register of own legal entities doesn't know them. */
function unregistered(org: string) {
  const biz = BIZ_BY[org];
  if (biz?.inn) return { n: biz.name, inn: biz.inn, kpp: biz.kpp, reg: biz.reg };
  const { n, inn } = biz || org === headEntity().id ? headEntity() : CAFES;
  return { n, inn, kpp: '', reg: '' };
}

/** The legal entity that sells at a point, or another one of the holding that has sold there. */
export function posOrg(pt: string, org?: string): Seller {
  const id = org || ptOrg(pt);
  const { n, inn, kpp = '', reg = '' } = ruOwn(id) ?? unregistered(id);
  const branch = PT_OP[pt];
  return { n, inn, kpp: branch?.kpp ?? kpp, sno: RU_REG()[reg] ?? '', op: branch?.n ?? '' };
}
