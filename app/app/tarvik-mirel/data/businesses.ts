import { count, daily, dateStr, S, sum, table } from '#kit';
import { PARTY } from './parties.ts';
import { person } from './people.ts';

export interface Biz {
  id: string;
  name: string;
  /** Beginnings of the words that people call it by; those with a point at their end are whole words. */
  kw?: string;
  /** Two capital letters for the business's coloured tile. */
  short: string;
  type: string;
  color: string;
  /** Roubles a month. */
  rev: number;
  /** Percent. */
  margin: number;
  staff: number;
  /** 0 to 100. */
  health: number;
  /** Percent, negative when revenue falls. */
  growth: number;
  city: string;
  /** The name of the person who heads it. */
  lead: string;
  /** What threatens it now, if anything does. */
  risk: string | null;
}

export const BIZ: Biz[] = daily(() => table<Biz>()(
  ['id',        'name',             'kw',                   'short', 'type',                      'color',   'rev',         'margin', 'staff', 'health', 'growth', 'city', 'lead', 'risk'], [
  ['retail',    'Tarvik Retail',    'ритейл ретейл розниц', 'RT',    'E-commerce и маркетплейсы', '#3346F0', 1_840_000_000, 14.2,     128,     86,       18.4,
    'Москва', person('u4').name, '6 SKU закончатся через 3 дня'],
  ['tech',      'Tarvik Tech',      'тех. техе.',           'TC',    'Разработка ПО и SaaS',      '#0F766E', 620_000_000,   31.5,     74,      91,       9.1,
    'Москва', person('u3').name, null],
  ['logistics', 'Tarvik Logistics', 'логистик',             'LG',    'Доставка и склады',         '#C2410C', 960_000_000,   8.7,      212,     72,       6.3,
    'Санкт-Петербург', person('u12').name, 'Расход топлива +12% при том же объёме'],
  ['cafe',      'Tarvik Café',      'кафе. кофейн',         'CF',    'Сеть кофеен',               '#A16207', 450_000_000,   12.1,     156,     69,       4.0,
    'Москва, Санкт-Петербург', person('u13').name, 'Открытие точки №4 отстаёт на 9 дней'],
  ['capital',   'Tarvik Ruzodaz',   'рузодаз',              'CP',    'Инвестиции и трейдинг',     '#6D28D9', 310_000_000,   62.0,     9,       78,       -3.2,
    'Москва', person('u8').name, 'Бот «Сетка BTC» выбрал 70% дневного лимита просадки'],
  ['media',     'Tarvik Media',     'медиа.',               'MD',    'Маркетинг и контент',       '#BE185D', 280_000_000,   22.4,     41,      88,       12.7,
    'Москва', person('u7').name, null],
  ['security',  'Tarvik Security',  'охран секьюрити',      'SC',    'Охранное агентство',        '#475569', 240_000_000,   11.6,     340,     82,       7.4,
    'Москва, Санкт-Петербург', person('u22').name, '2 поста без подмены на выходные'],
  ['staff',     'Tarvik Staff',     'аутстафф стафф',       'SF',    'Аутстаффинг персонала',     '#0369A1', 360_000_000,   9.8,      410,     76,       15.2,
    'Москва, Санкт-Петербург, Казань', person('u24').name, `${PARTY.agro}: не хватает 6 грузчиков на ${dateStr(3)}`],
]));

/** Businesses by id: the very rows of `BIZ`. */
export const BIZ_BY: Record<string, Biz | undefined> = Object.fromEntries(BIZ.map((biz) => [biz.id, biz]));

/** The business that a new record belongs to unless another is chosen: the one whose data are shown. */
export const newBiz = (): string => (S.biz === 'all' ? 'retail' : S.biz);

/** Whether screens that show a business, or "all", have there what belongs to that one, or to the whole holding. */
export const inBiz = (biz: unknown, shown = S.biz): boolean => shown === 'all' || biz === shown || biz === 'all';

/** The holding's revenue, roubles a month. */
export const HREV = (): number => sum(BIZ.map((biz) => biz.rev));

/** The holding's headcount. */
export const HSTAFF = (): number => sum(BIZ.map((biz) => biz.staff));

/** "8 бизнесов" */
export const bizN = (): string => count(BIZ.length, 'бизнес', 'бизнеса', 'бизнесов');
