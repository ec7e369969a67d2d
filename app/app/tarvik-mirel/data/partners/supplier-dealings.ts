import { compareTexts, daily, dateStr } from '#kit';
import { person } from '../people.ts';
import { PO, poVat } from '../supply/purchase-orders.ts';
import { TAX } from '../taxes/index.ts';
import { VD } from './supplier.ts';

// What the supplier's portal shows beside orders and tenders. It begins anew with every run.

/** What the holding pays the supplier for an order, VAT included. */
export interface SupplierPayment {
  po: string;
  readonly sum: number;
  date: string;
  st: 'plan' | 'paid';
}

/** What the holding holds against a supplier's delivery. */
export interface SupplierClaim {
  id: string;
  /** The id of the supplier whom it concerns. */
  supplier: string;
  /** The order; "—" when there is none. */
  po: string;
  /** The receipt with which it came up. */
  rcpt?: string;
  t: string;
  sum: number;
  st: 'open' | 'disp' | 'closed';
  date: string;
  /** Who has raised it. */
  from?: string;
  /** What came of it. */
  res?: string;
}

/** A payment comes to what its order does. Of those that aren't kept here any more, the net sum is known. */
const payment = (po: string, st: SupplierPayment['st'], days: number, net: number): SupplierPayment => ({
  po,
  get sum() {
    return PO.find(({ id }) => id === po)?.total ?? TAX.gross(net, poVat({ sup: VD.co }));
  },
  date: dateStr(days),
  st,
});

export const VD_PAYS: SupplierPayment[] = daily(() => [
  payment('ЗП-2206', 'plan', 2,   3_400_000),
  payment('ЗП-2198', 'paid', -19, 2_100_000),
  payment('ЗП-2189', 'paid', -35, 3_000_000),
  payment('ЗП-2177', 'paid', -52, 2_450_000),
]);

export const VD_CLAIMS: SupplierClaim[] = daily(() => [
  {
    id: 'ПР-14', supplier: VD.id, po: 'ЗП-2198', t: 'Недовложение: 2 упаковки сиропа ванильного', sum: 17_500, st: 'open', date: dateStr(-2),
    from: `${person('u30').name}, склад Москва`,
  },
  {
    id: 'ПР-11', supplier: VD.id, po: 'ЗП-2189', t: 'Повреждена упаковка, 3 кг кофе', sum: 29_400, st: 'closed', date: dateStr(-30),
    res: 'Компенсировано в следующей поставке',
  },
]);

/** What the holding holds against the supplier of the portal, the latest first. */
export const vdClaims = (): SupplierClaim[] =>
  VD_CLAIMS.filter(({ supplier }) => supplier === VD.id).sort((a, b) => compareTexts(b.id, a.id));

/** The supplier's certificates, and until when each holds. */
export const VD_CERTS: { n: string; to: string }[] = daily(() => [
  { n: 'Сертификат соответствия ЕАЭС, кофе в зёрнах', to: dateStr(54) },
  { n: 'Декларация о безопасности, сиропы',           to: dateStr(12) },
  { n: 'Санитарно-эпидемиологическое заключение',     to: dateStr(210) },
]);
