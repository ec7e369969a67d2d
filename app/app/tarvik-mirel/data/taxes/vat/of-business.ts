import { slot } from '#kit';
import { BIZ_BY } from '../../businesses.ts';
import { kz, REG, ru } from '../norms/in-force.ts';

/** The holding's own Russian legal entity behind a business. */
export const RUBIZ: Record<string, string | undefined> = {
  retail:    'ЮЛ-01',
  cafe:      'ЮЛ-02',
  logistics: 'ЮЛ-03',
  staff:     'ЮЛ-04',
  outstaff:  'ЮЛ-04',
  security:  'ЮЛ-05',
  guard:     'ЮЛ-05',
};

/** The VAT rate of an own legal entity, by its id. The register of these entities fills the slot. */
export const entityVat = slot<(entity: string) => number | null | undefined>();

type KzRegime = 'our' | 'snr';

/** Kazakh businesses that don't pay taxes by the general regime ("our") but by the simplified declaration ("snr"). */
export const KZREG: Record<string, KzRegime | undefined> = { staff: 'snr' };

export const kzReg = (biz: string): KzRegime => KZREG[biz] ?? 'our';

export const kzVatOf = (biz: string): string => (kzReg(biz) === 'snr' ? '0' : String(kz().vat));

/** The VAT rate that documents of a business start with. */
export function vatOfBiz(id: string): string {
  if (REG() !== 'RU') return kzVatOf(id);
  const entity = RUBIZ[id];
  const own = entity && entityVat.now?.(entity);
  return String(own ?? regimeVat(id));
}

/** The rate by the tax regime that the business was opened with. */
function regimeVat(id: string): number {
  const N = ru();
  const biz = BIZ_BY[id];
  if (biz?.reg === 'psn' || biz?.reg === 'ausn') return 0;
  if (biz?.reg !== 'usn6' && biz?.reg !== 'usn15') return N.vat;
  const income = biz.inc || 12 * biz.rev;
  if (income <= N.usnVatFree) return 0;
  if (income <= N.usn5) return N.usn5r;
  return income <= N.usn7 ? N.usn7r : N.vat;
}
