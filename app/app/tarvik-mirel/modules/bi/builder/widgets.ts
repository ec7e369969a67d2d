import { BIZ, BIZ_BY, CHANNELS, CITIES, ROLES } from '#data';
import { fmx, hashStr, money, walk } from '#kit';
import { demoValue, freshId, XS } from '#records';
import { refresh } from '#shell';
import { LBL12 } from '../../dashboard/series.ts';
import type { Figures } from '../chart-panel.ts';
import { byCity } from '../dashboards/sales.ts';

export const SOURCES = ['ClickHouse: продажи', 'PostgreSQL: CRM', '1С: финансы', 'Google Analytics'];

const whole = (value: number): string => fmx(value, 0);

/** What a widget may measure: about how much of it there is, and how that is written. Of some, a sum says nothing. */
export const METRICS = {
  Выручка: { base: 440e6, fmt: money, mean: false },
  Заказы: { base: 18e3, fmt: whole, mean: false },
  'Средний чек': { base: 24e3, fmt: (value: number) => money(value, { full: true }), mean: true },
  'Новые клиенты': { base: 18e3, fmt: whole, mean: false },
  Расходы: { base: 310e6, fmt: money, mean: false },
};

/** By what it may break that down: the same behind "по", and the parts. */
export const BREAKDOWNS = {
  Месяц: { by: 'месяцам', parts: () => LBL12.slice(-6) },
  Бизнес: { by: 'бизнесам', parts: () => BIZ.map(({ name }) => name) },
  Город: { by: 'городам', parts: () => CITIES },
  Канал: { by: 'каналам', parts: () => CHANNELS },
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

const role = (): string => ROLES[XS.asRole ?? 0];

export const widgets = (): readonly Widget[] => changed.get()[role()] ?? FIRST;

export function keepWidgets(all: readonly Widget[]): void {
  changed.set({ ...changed.get(), [role()]: all });
  refresh();
}

export const addWidget = (widget: Omit<Widget, 'id'>): void =>
  keepWidgets([...widgets(), { id: freshId('w'), ...widget }]);

/** What a widget shows. Those that ask the same show the same, whatever their type. */
export function figuresOf({ src, metric, dim, biz = 'retail' }: Widget): Figures {
  const isRevenue = metric === 'Выручка';
  if (isRevenue && dim === 'Город') return byCity(1, BIZ_BY[biz]);
  const { base, fmt } = METRICS[metric];
  const labels = BREAKDOWNS[dim].parts();
  const values =
    isRevenue && dim === 'Бизнес'
      ? BIZ.map(({ rev }) => rev)
      : walk(labels.length, base, 0.3, 0, hashStr(src + metric + dim));
  return { of: dim, labels, series: [{ name: metric, values }], fmt };
}
