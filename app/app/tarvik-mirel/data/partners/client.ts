import { PEOPLE } from '../people.ts';
import { CO } from '../sales/companies.ts';
import { CONTACTS } from '../sales/contacts.ts';
import { deal } from '../sales/deals.ts';
import type { Sku } from '../sales/stock.ts';
import { AGREES, isSaleTerms } from '../trade/agreements.ts';

const company = () => CO.find(({ id }) => id === 'co201');
const contact = () => CONTACTS.find(({ id }) => id === 'ct101');
const manager = () => PEOPLE.find(({ id }) => id === 'u4');

/** On whose terms the client buys. */
const agreement = () => {
  const { co } = CL;
  return AGREES.find((terms) => terms.cp === co && isSaleTerms(terms));
};

/** What the company is called when its record is gone. */
const NAME = deal('D-1042').co;

/**
 * The wholesale client of the retail business who has a portal here. Invoices and tickets are the client's by the
 * company's name, so all of this follows the company's record.
 */
export const CL = {
  get co()      { return company()?.n ?? NAME; },
  get legal()   { return `ООО «${this.co}»`; },
  /** The taxpayer number. */
  get bin()     { return company()?.bin ?? '7731327685'; },
  /** The client's director of purchasing. */
  get contact() { return contact()?.n ?? 'Кирилл Бессарабов'; },
  get ph()      { return contact()?.ph ?? '+7 (910) 100-10-20'; },
  get email()   { return contact()?.em ?? 'kirill@velmorahome.ru'; },
  /** Who looks after the client at Tarvik Retail: the sales director. */
  get mgr()     { return manager()?.name ?? 'Диана Кравцевич'; },
  get mgrPh()   { return manager()?.ph ?? ''; },
  /** The id of their chat with those who look after them. */
  chat: 'ext-altyn',
  /** The credit limit in roubles, 0 for none, and the discount in percent. */
  get limit()   { return agreement()?.limit ?? 0; },
  get disc()    { return agreement()?.disc ?? 0; },
  /** When the client pays. */
  get terms()   { return agreement()?.pay ?? 'Предоплата 100%'; },
  /** The number of the contract, which is also the id of its document. */
  get contract() { return agreement()?.ctr || 'ДГ-118'; },
  /** City, place, and how to find it. */
  addrs: [
    'Москва, ТРЦ «Мальва», 2 этаж, магазин 214',
    'Москва, ТЦ «Речной двор», 1 этаж, магазин 18',
    'Санкт-Петербург, ТРК «Нева Парк», 3 этаж, магазин 305',
    'Москва, склад на Рябиновой, 46, ворота 3',
  ],
};

/** What an item costs the client, with VAT: the retail price less the discount, in tens of roubles. */
export const b2bPrice = ({ price }: Pick<Sku, 'price'>): number => Math.round((price * (100 - CL.disc)) / 1000) * 10;
