import { daily, dateStr, type Status, table } from '#kit';
import { type LineItem, xLinesNet } from '../items.ts';
import { PARTY } from '../parties.ts';
import { ru } from '../taxes/norms/in-force.ts';
import { vatOn } from '../taxes/vat/amounts.ts';

/** A contract with a foreign company. */
export interface CurrencyContract {
  id: string;
  /** The other side. */
  cp: string;
  /** The id of our company. */
  org: string;
  /** What it is about. */
  kind: string;
  cur: string;
  /** Always in roubles. */
  sum: number;
  /** The number that the bank has given it. */
  unk: string;
  /** Between companies of the group. */
  grp: boolean;
  st: 'onreg' | 'need' | 'docs' | 'code';
}

export const RUFX_ST: Status<CurrencyContract['st']>[] = [
  ['onreg', 'Поставлен на учёт',       'ok'],
  ['need',  'Нужно поставить на учёт', 'err'],
  ['docs',  'Документы в банк',        'info'],
  ['code',  'Код операции',            'mute'],
];

/** What the bank needs for a contract of that sum. */
export function ruFxSt({ kind, sum, unk }: Pick<CurrencyContract, 'kind' | 'sum' | 'unk'>): CurrencyContract['st'] {
  const { fxExp, fxImp, fxDocs } = ru();
  if (sum >= (/экспорт/i.test(kind) ? fxExp : fxImp)) return unk ? 'onreg' : 'need';
  return sum > fxDocs ? 'docs' : 'code';
}

const RETAIL = 'ТОО «Tarvik Retail» (Казахстан)';
const COFFEE = 'ТОО «Kofe Jolyent» (Казахстан)';

export const RUFX: CurrencyContract[] = table<Omit<CurrencyContract, 'st'>>()(
  ['id',    'cp',                            'org',   'kind',                              'cur', 'sum',       'unk',                    'grp'], [
  ['ВК-01', RETAIL,                          'ЮЛ-01', 'Импорт товаров',                    'RUB', 148_000_000, '26040001/1481/0000/2/1', true],
  ['ВК-02', 'ТОО «Tarvik Tech» (Казахстан)', 'ЮЛ-01', 'Лицензия Tarvik Mirel и поддержка', 'KZT', 2_400_000,   '',                       true],
  ['ВК-03', `${PARTY.gadgets} (Китай)`,      'ЮЛ-01', 'Импорт товаров',                    'CNY', 31_000_000,  '26050007/1481/0000/2/1', false],
  ['ВК-04', COFFEE,                          'ЮЛ-02', 'Импорт кофе в зёрнах',              'RUB', 9_600_000,   '',                       false],
]).map((r) => ({ ...r, st: ruFxSt(r) }));

/** A line of a delivery. Goods that are traced have the number of their batch. */
export type ImportLine = LineItem & { rnpt?: string };

/** A delivery from another country of the Eurasian union, on which the buyer pays the VAT. */
export interface Import {
  id: string;
  /** The supplier. */
  sup: string;
  /** The id of our company. */
  org: string;
  /** The id of its currency contract. */
  fx: string;
  /** When the goods were accepted. */
  date: string;
  lines: ImportLine[];
  // Both follow from the lines:
  sum: number;
  vat: number;
  /** The statement to the tax service. */
  zv: 'draft' | 'sent' | 'accepted';
  /** The form for the customs statistics. */
  stat: 'due' | 'sent';
  pay: 'due' | 'paid';
  /** The payment of the VAT, if it was entered here. */
  enp?: string;
}

export const RUIMP: Import[] = daily(() => table<Omit<Import, 'sum' | 'vat'>>()(
  ['id',    'sup',  'org',   'fx',    'date',       'zv',       'stat', 'pay',  'lines'], [
  ['ИМ-13', RETAIL, 'ЮЛ-01', 'ВК-01', dateStr(-12), 'accepted', 'sent', 'paid', [
    { n: 'Наушники TWS Pro, чёрные', q: 400, p: 1650 },
    { n: 'Смарт-часы Fit 5', q: 150, p: 2600 },
    { n: 'Стиральная машина 7 кг', q: 20, p: 21_500, rnpt: '10702070/280926/3012477/1' },
  ]],
  ['ИМ-14', RETAIL, 'ЮЛ-01', 'ВК-01', dateStr(-3),  'draft',    'due',  'due',  [
    { n: 'Увлажнитель воздуха Aura', q: 300, p: 1180 },
    { n: 'Робот-пылесос S8', q: 60, p: 8400 },
    { n: 'Холодильник двухкамерный', q: 12, p: 38_900, rnpt: '10702070/221026/3014520/1' },
  ]],
  ['ИМ-15', COFFEE, 'ЮЛ-02', 'ВК-04', dateStr(-20), 'accepted', 'sent', 'paid', [
    { n: 'Кофе в зёрнах, Эфиопия, 1 кг', q: 300, p: 1850 },
  ]],
]).map((r) => {
  const sum = xLinesNet(r.lines);
  return { ...r, sum, vat: vatOn(sum, ru(r.date).vat) };
}));

export const RUIMP_ZV: Status<Import['zv']>[] = [
  ['draft',    'Черновик',         'warn'],
  ['sent',     'Отправлено в ФНС', 'info'],
  ['accepted', 'Принято ФНС',      'ok'],
];
export const RUIMP_STAT: Status<Import['stat']>[] = [
  ['due',  'Нужно подать', 'warn'],
  ['sent', 'Подана в ФТС', 'ok'],
];
export const RUIMP_PAY: Status<Import['pay']>[] = [
  ['due',  'К уплате', 'warn'],
  ['paid', 'Уплачен',  'ok'],
];
