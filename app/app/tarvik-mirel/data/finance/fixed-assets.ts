/*
 * Derives the register of fixed assets from cost, age and useful life in months, writing the cost
 * off in equal monthly parts. Rows state the age; the mapping turns it into a start date, a
 * monthly charge and a remaining value.
 */
import { daily, dateStr, type Status, table } from '#kit';
import { person } from '../people.ts';
import { PLACE } from '../places.ts';

/** What the holding owns for years and writes off month by month. */
export interface FixedAsset {
  id: string;
  n: string;
  cat: string;
  loc: string;
  /** Who answers for it. */
  who: string;
  cost: number;
  /** In use since. */
  date: string;
  /** Months of use. */
  life: number;
  /** Depreciation a month. */
  dep: number;
  /** What is left of the cost. */
  res: number;
  st: 'use' | 'repair' | 'off';
}

export const FA_ST: Status<FixedAsset['st']>[] = [
  ['use',    'В эксплуатации', 'ok'],
  ['repair', 'В ремонте',      'warn'],
  ['off',    'Списано',        'mute'],
];

/**
 * The age serves the calculation and is dropped from the result. A month counts as 30 days, so 26
 * months put the start 780 days back. The remainder uses the unrounded monthly share: ОС-0042
 * gives 9,800,000 / 60 = 163,333.33, so dep is 163,333 and res after 14 months is 7,513,333, where
 * the rounded charge would leave 7,513,338. Math.max keeps an asset older than its life at 0. The
 * life must be above zero, as it divides.
 */
export const FASSETS: FixedAsset[] = daily(() => table<FixedAsset & { age: number }>()(
  ['id',      'n',                              'cat',               'loc',             'who',              'cost',     'age', 'life'], [
  ['ОС-0041', 'Электропогрузчик, 2,5 т',        'Склад',             PLACE.moscow,      person('u20').name, 14_200_000, 26,    96],
  ['ОС-0042', 'Сервер инференса, 2×H100',       'IT-оборудование',   'ЦОД Москва',      person('u5').name,  9_800_000,  14,    60],
  ['ОС-0043', 'Кофемашина, три группы',         'Оборудование кафе', PLACE.cafe,        person('u13').name, 6_400_000,  31,    84],
  ['ОС-0044', 'Паллетные стеллажи, 1 200 мест', 'Склад',             PLACE.petersburg,  person('u12').name, 18_500_000, 40,    120],
  ['ОС-0045', 'Седельный тягач',                'Транспорт',         'Санкт-Петербург', person('u38').name, 42_000_000, 52,    84],
  ['ОС-0046', 'Система видеонаблюдения',        'Охрана',            PLACE.office,      person('u22').name, 3_900_000,  9,     60],
]).map(({ age, ...asset }) => ({
  ...asset,
  date: dateStr(-30 * age),
  dep: Math.round(asset.cost / asset.life),
  res: Math.max(0, Math.round(asset.cost - (asset.cost / asset.life) * age)),
  st: 'use',
})));
