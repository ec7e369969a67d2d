import { daily, dateStr, type Status, table } from '#kit';
import { PARTY } from '../parties.ts';
import { CO } from '../sales/companies.ts';
import { deal } from '../sales/deals.ts';
import { SUPPLIERS } from '../supply/suppliers.ts';

/** The terms on which a client buys, or on which the holding buys from a supplier. */
export interface Agreement {
  id: string;
  n: string;
  side: 'sale' | 'buy';
  /** The company's or the supplier's name, or `ALL_BUYERS`. */
  cp: string;
  /** The name of the price type. */
  pt: string;
  /** The discount, percent. */
  disc: number;
  pay: string;
  /** The credit limit in roubles; 0: none. */
  limit: number;
  /** The warehouse that ships. */
  wh: string;
  from: string;
  /** The last day; empty when there is none. */
  to: string;
  /** The number of the contract. */
  ctr: string;
  st: 'active' | 'draft' | 'expired';
}

export const AGREE_ST: Status<Agreement['st']>[] = [
  ['active',  'Действует', 'ok'],
  ['draft',   'Черновик',  'warn'],
  ['expired', 'Истекло',   'mute'],
];

/** The names of all with whom there can be papers: clients, then suppliers. */
export const counterparties = (): string[] => [...new Set([...CO, ...SUPPLIERS].map(({ n }) => n))];

/** Whom the terms of the shops are for. */
export const ALL_BUYERS = 'Все покупатели';

/** Whether a client buys by it now. Of several, the first one counts: new ones stand before the others. */
export const isSaleTerms = ({ side, st }: Agreement): boolean => side === 'sale' && st === 'active';

const [wholesale, dealer, developer, chain, textiles] = ['D-1042', 'D-1045', 'D-1057', 'D-1043', 'D-1052'].map((id) => deal(id).co);

export const AGREES: Agreement[] = daily(() => table<Agreement>()(
  ['id',     'side', 'cp',          'n',                                'pt',         'disc', 'pay',               'limit',    'wh',              'from',        'to',         'ctr',    'st'], [
  ['СГ-101', 'sale', wholesale,     `${wholesale}: опт`,                'Оптовая',    7,      'Отсрочка 30 дней',  60_000_000, 'Москва',          dateStr(-200), dateStr(165), 'ДГ-118', 'active'],
  ['СГ-102', 'sale', dealer,        `${dealer}: дилерские условия`,     'Дилерская',  0,      'Отсрочка 14 дней',  20_000_000, 'Москва',          dateStr(-90),  dateStr(275), '',       'active'],
  ['СГ-103', 'sale', developer,     `${developer}: оснащение офисов`,   'Оптовая',    4,      'Отсрочка 45 дней',  40_000_000, 'Санкт-Петербург', dateStr(-300), dateStr(65),  '',       'active'],
  ['СГ-104', 'sale', chain,         `${chain}: поставки в сеть`,        'Оптовая',    3,      'Отсрочка 30 дней',  10_000_000, 'Москва',          dateStr(-120), dateStr(245), '',       'active'],
  ['СГ-105', 'sale', textiles,      `${textiles}: VIP`,                 'Дилерская',  2,      'Предоплата 50%',    0,          'Казань',          dateStr(-40),  dateStr(325), '',       'active'],
  ['СГ-106', 'sale', ALL_BUYERS,    'Розница: стандартные условия',     'Розничная',  0,      'Предоплата 100%',   0,          'Москва',          dateStr(-365), '',           '',       'active'],
  ['СГ-201', 'buy',  PARTY.coffee,  `${PARTY.coffee}: поставка кофе`,   'Закупочная', 0,      'Предоплата 100%',   0,          'Москва',          dateStr(-150), dateStr(215), '',       'active'],
  ['СГ-202', 'buy',  PARTY.gadgets, `${PARTY.gadgets}: электроника`,    'Закупочная', 2,      'Отсрочка 30 дней',  0,          'Москва',          dateStr(-60),  dateStr(305), '',       'active'],
  ['СГ-203', 'buy',  'PackPro',     'PackPro: упаковка',                'Закупочная', 0,      'Отсрочка 14 дней',  0,          'Санкт-Петербург', dateStr(-20),  dateStr(345), '',       'active'],
]));
