import { CHANNEL_SHARES, CHANNELS, CITIES, CITY_SHARES, HREV, MONTHLY_ORDERS, ROLES } from '#data';
import { fmx, hashStr, leadTo, money, sum, walk } from '#kit';
import { demoValue, freshId, PER, XS, xBusinesses } from '#records';
import { bizCur, refresh } from '#shell';
import { LBL12 } from '../../dashboard/series.ts';
import type { ChartFigures } from '../chart-panel.ts';
import { byCity } from '../dashboards/sales.ts';

export const SOURCES = ['ClickHouse: продажи', 'PostgreSQL: CRM', '1С: финансы', 'Google Analytics'];

const number = (value: number): string => fmx(value, 0);

/**
 * What a widget may measure: about how much of it there is in a month, whether that is the holding's whole, as on the
 * dashboards, or as much for each part, and how it is written. Of some, a sum says nothing.
 */
export const METRICS = {
  Выручка: { base: HREV, whole: true, fmt: money, mean: false },
  Заказы: { base: () => MONTHLY_ORDERS, whole: true, fmt: number, mean: false },
  'Средний чек': { base: () => 24e3, whole: false, fmt: (value: number) => money(value, { full: true }), mean: true },
  'Новые клиенты': { base: () => 18e3, whole: false, fmt: number, mean: false },
  Расходы: { base: () => 310e6, whole: false, fmt: money, mean: false },
};

/** By what it may break that down: the same behind "по", the parts, and how these share a month's whole. */
export const BREAKDOWNS = {
  Месяц: { by: 'месяцам', parts: () => LBL12.slice(-6), shares: null },
  Бизнес: {
    by: 'бизнесам',
    parts: () => xBusinesses().map(({ name }) => name),
    shares: () => xBusinesses().map(({ rev }) => rev),
  },
  Город: { by: 'городам', parts: () => CITIES, shares: () => CITY_SHARES },
  Канал: { by: 'каналам', parts: () => CHANNELS, shares: () => CHANNEL_SHARES },
};

export interface Widget {
  id: string;
  type: 'line' | 'bar' | 'donut' | 'kpi';
  src: string;
  metric: keyof typeof METRICS;
  dim: keyof typeof BREAKDOWNS;
  /** The id of the business that it tells of, where that is one: the shop, unless the question was about another. */
  biz?: string;
}

const FIRST: readonly Widget[] = [
  { id: 'cities', type: 'bar', src: 'ClickHouse: продажи', metric: 'Выручка', dim: 'Город' },
  { id: 'clients', type: 'line', src: 'PostgreSQL: CRM', metric: 'Новые клиенты', dim: 'Месяц' },
];

/** The widgets of each role that has changed them, by its name. */
const changed = demoValue<Record<string, readonly Widget[] | undefined>>('widgets', {});

const role = (): string => PER()?.id ?? ROLES[XS.asRole ?? 0];

export const widgets = (): readonly Widget[] => changed.get()[role()] ?? FIRST;

export function keepWidgets(all: readonly Widget[]): void {
  changed.set({ ...changed.get(), [role()]: all });
  refresh();
}

export const addWidget = (widget: Omit<Widget, 'id'>): void =>
  keepWidgets([...widgets(), { id: freshId('w'), ...widget }]);

const split = (whole: number, shares: number[]): number[] =>
  shares.map((share) => (whole * share) / (sum(shares) || 1));

/** What a widget shows. Those that ask the same show the same, whatever their type. */
export function figuresOf({ src, metric, dim, biz = 'retail' }: Widget): ChartFigures {
  if (metric === 'Выручка' && dim === 'Город') return byCity(1, xBusinesses().find(({ id }) => id === biz) ?? bizCur());
  const { base, whole, fmt } = METRICS[metric];
  const { parts, shares } = BREAKDOWNS[dim];
  const labels = parts();
  const course = walk(labels.length, base(), 0.3, 0, hashStr(src + metric + dim));
  const values = !whole ? course : shares ? split(base(), shares()) : leadTo(course, base());
  return { of: dim, labels, series: [{ name: metric, values }], fmt };
}
