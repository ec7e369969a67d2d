import { type OwnCompany, sellerOf } from '../../russia/companies.ts';
import { kz, REG, ru } from '../norms/in-force.ts';
import { vatLabel } from './amounts.ts';

type KzRegime = 'our' | 'snr';

/** Kazakh businesses that don't pay taxes by the general regime ("our") but by the simplified declaration ("snr"). */
export const KZREG: Record<string, KzRegime | undefined> = { staff: 'snr' };

export const kzReg = (biz: string): KzRegime => KZREG[biz] ?? 'our';

export const kzVatOf = (biz: string): string => (kzReg(biz) === 'snr' ? '0' : String(kz().vat));

/** The VAT rate of what a company sells. Under the general regime, whatever is no other rate of the year is the general one. */
export function ruVat({ reg, vat }: OwnCompany): number {
  if (reg === 'psn') return 0;
  const own = Number(vat) || 0;
  if (reg !== 'osno') return own;
  const { vat: general, vatLow, usn5r, usn7r } = ru();
  return [vatLow, usn5r, usn7r].includes(own) ? own : general;
}

/** "НДС 22%", "Без НДС" */
export const ruVatL = (company: OwnCompany): string => vatLabel(ruVat(company));

/** The VAT rate that documents of a business start with. */
export const vatOfBiz = (id: string): string => (REG() === 'RU' ? String(ruVat(sellerOf(id))) : kzVatOf(id));
