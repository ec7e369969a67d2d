/*
 * Holds the advertising campaigns with their budgets and results, and the lists of states and
 * channels. Rows leave out the owner, and the last step gives the same person to each of them. The
 * results are stored figures: nothing here works them out again when `spent` changes.
 */
import { daily, dateStr, type Status, table } from '#kit';
import { person } from '../people.ts';

/** An advertising campaign. Amounts are roubles. */
export interface Campaign {
  id: string;
  n: string;
  /** Where it runs. */
  ch: string;
  /** Further channels. */
  also?: string[];
  goal: 'Продажи' | 'Установки' | 'Лиды' | 'Охват';
  budget: number;
  /**
   * Together with `roas` it gives the revenue: c1 has spent 12,400,000 at 4.8, which makes
   * 59,520,000 roubles.
   */
  spent: number;
  start: string;
  end: string;
  /**
   * Stored, not worked out from `start` and `end`, so a change of the dates here leaves it as it
   * is.
   */
  st: 'run' | 'mod' | 'pause' | 'draft' | 'done';
  /** Clicks for a hundred views. */
  ctr: number;
  /** What a new customer costs. */
  cpa: number;
  /** Revenue for a rouble spent. */
  roas: number;
  biz: string;
  owner: string;
  /** Whom it addresses. */
  aud?: string[];
  note?: string;
  /** People have ended it themselves: another last day doesn't bring it back. */
  stopped?: boolean;
}

export const CAMP_ST: Status<Campaign['st']>[] = [
  ['run',   'Активна',      'ok'],
  ['mod',   'На модерации', 'info'],
  ['pause', 'На паузе',     'warn'],
  ['draft', 'Черновик',     'mute'],
  ['done',  'Завершена',    'mute'],
];

/**
 * `ch` is a plain string, so the compiler doesn't compare it with this list. A channel in a row
 * has to be spelled exactly as here to match.
 */
export const CAMP_CH = ['Яндекс Директ', 'VK Реклама', 'Telegram Ads', 'VK Клипы', 'ВКонтакте', 'Email и push'];

/**
 * The offsets put the start of each row in the past and its end in the future, so that a campaign
 * marked 'run' is within its dates on whatever day the list is built. The first lasts from 20 days
 * back to 10 days ahead.
 */
export const CAMPAIGNS: Campaign[] = daily(() => table<Omit<Campaign, 'owner'>>()(
  ['id', 'n',                           'ch',            'goal',      'budget',   'spent',    'ctr', 'cpa',  'roas', 'st',    'biz',       'start',      'end'], [
  ['c1', 'Осенняя распродажа Retail',   'VK Реклама',    'Продажи',   18_000_000, 12_400_000, 2.8,   2140,   4.8,    'run',   'retail',    dateStr(-20), dateStr(10)],
  ['c2', 'Поиск: электроника Москва',   'Яндекс Директ', 'Продажи',   9_000_000,  6_100_000,  5.6,   1580,   6.2,    'run',   'retail',    dateStr(-23), dateStr(14)],
  ['c3', 'Установки Tarvik Retail App', 'VK Клипы',      'Установки', 7_500_000,  5_900_000,  1.9,   640,    2.1,    'run',   'retail',    dateStr(-26), dateStr(18)],
  ['c4', 'Новое меню Tarvik Café',      'ВКонтакте',     'Охват',     3_200_000,  1_400_000,  3.4,   910,    3.6,    'run',   'cafe',      dateStr(-29), dateStr(22)],
  ['c5', 'B2B-логистика: тендеры',      'Telegram Ads',  'Лиды',      4_000_000,  3_800_000,  0.9,   28_400, 1.4,    'pause', 'logistics', dateStr(-32), dateStr(26)],
  ['c6', 'Ретаргетинг корзины',         'Email и push',  'Продажи',   1_200_000,  600_000,    7.9,   380,    9.4,    'run',   'retail',    dateStr(-35), dateStr(30)],
]).map((campaign) => ({ ...campaign, owner: person('u7').name })));
