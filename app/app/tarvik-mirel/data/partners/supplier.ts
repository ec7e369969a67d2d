import type { Tender } from '../departments/procurement.ts';
import { PARTY } from '../parties.ts';
import { PEOPLE } from '../people.ts';
import { sellerOf } from '../russia/companies.ts';
import { isPlaced, type PurchaseOrder } from '../supply/purchase-orders.ts';
import { SUPPLIERS } from '../supply/suppliers.ts';

/** Their record in the directory of suppliers. */
const ID = 'sp303';
const supplier = () => SUPPLIERS.find(({ id }) => id === ID);
const buyer = () => PEOPLE.find(({ id }) => id === 'u23');

/** The supplier who has a portal here. Orders and tenders are theirs by the name, so all of this follows its record. */
export const VD = {
  id: ID,
  get co()      { return supplier()?.n ?? PARTY.coffee; },
  get legal()   { return `ООО «${this.co}»`; },
  bin: '7715482309',
  kpp: '771501001',
  /** The company of the holding that buys there. */
  get org()     { return sellerOf('cafe').n; },
  get contact() { return supplier()?.contact ?? 'Вера Ильменская'; },
  get email()   { return supplier()?.em ?? 'sales@arvelocoffee.com'; },
  ph: '+7 (495) 204-61-38',
  /** The rating, 0 to 5, and the deliveries on time, percent. */
  get r()       { return supplier()?.r ?? 4.9; },
  get ot()      { return supplier()?.ot ?? 99; },
  /** Who buys there for the holding: the head of procurement. */
  get buyer()   { return buyer()?.name ?? 'Екатерина Мальгина'; },
  get buyerPh() { return buyer()?.ph ?? '+7 (925) 731-08-94'; },
  /** The id of their chat with those who buy there. */
  chat: 'ext-coffee',
  iban: '40702810738000412077',
  bank: 'ПАО Сбербанк',
  bik: '044525225',
};

/** Tells the orders that have reached that supplier. */
export function isVdOrder(): (order: PurchaseOrder) => boolean {
  const { co } = VD;
  return (order) => order.sup === co && isPlaced(order);
}

/** Tells the tenders in which that supplier takes part, or to which it was invited. */
export function isVdTender(): (tender: Tender) => boolean {
  const { co } = VD;
  return ({ inv, bids }) => !!inv?.includes(co) || bids.some(({ sup }) => sup === co);
}
