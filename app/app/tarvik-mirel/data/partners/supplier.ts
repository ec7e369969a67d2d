import { PARTY } from '../parties.ts';
import { PEOPLE } from '../people.ts';
import { SUPPLIERS } from '../supply/suppliers.ts';

const supplier = () => SUPPLIERS.find(({ id }) => id === 'sp303');

/** The supplier who has a portal here. Orders and tenders are theirs by the name, so all of this follows its record. */
export const VD = {
  get co()      { return supplier()?.n ?? PARTY.coffee; },
  get legal()   { return `ООО «${this.co}»`; },
  bin: '7715482309',
  kpp: '771501001',
  /** The company of the holding that buys there. */
  org: 'ООО «Тарвик Кофе Москва»',
  get contact() { return supplier()?.contact ?? 'Вера Ильменская'; },
  get email()   { return supplier()?.em ?? 'sales@arvelocoffee.com'; },
  ph: '+7 (495) 204-61-38',
  /** Who buys there for the holding: the head of procurement. */
  get buyer()   { return PEOPLE.find(({ id }) => id === 'u23')?.name ?? 'Екатерина Мальгина'; },
  iban: '40702810738000412077',
  bank: 'ПАО Сбербанк',
  bik: '044525225',
};
