/*
 * Builds two reports from the orders, grouped by channel. The first compares revenue and the
 * average order across channels. The second scales up what each marketplace sold, then takes off
 * commission and logistics to get the payout.
 */
import { CHANNELS, ORDERS } from '#data';
import { groupBy, sum } from '#kit';
import type { Report } from './report.ts';

const revenueOf = (orders: readonly { sum: number }[]): number => sum(orders.map((order) => order.sum));

export function channels(): Report {
  // A group exists only if it has an order, so count is at least 1 in the division below.
  const all = [...groupBy(ORDERS, ({ ch }) => ch)]
    .map(([ch, orders]) => ({ ch, count: orders.length, revenue: revenueOf(orders) }))
    .sort((a, b) => b.revenue - a.revenue);
  return {
    columns: [['Канал'], ['Заказов', 'number'], ['Выручка', 'money'], ['Средний чек', 'money']],
    rows: all.map(({ ch, count, revenue }) => [ch, count, revenue, Math.round(revenue / count)]),
    top: all.map(({ ch, revenue }) => ({ l: ch, v: revenue })),
  };
}

/** The part of the price that a marketplace keeps for itself. */
const COMMISSIONS: Record<string, number | undefined> = { 'Яндекс Маркет': 0.18, Wildberries: 0.24, Ozon: 0.21 };
/**
 * Applies to any marketplace without an entry in COMMISSIONS.
 */
const USUAL_COMMISSION = 0.12;
const LOGISTICS = 0.045;

/** So many orders stand behind each that we know. */
const SCALE = 38;

const OWN = ['Сайт', 'Приложение'];

export function marketplaces(): Report {
  const orders = groupBy(ORDERS, ({ ch }) => ch);
  // The set keeps a name found in both sources once. A marketplace without orders still gets a
  // row, of zeros.
  const names = new Set([...Object.keys(COMMISSIONS), ...CHANNELS.filter((name) => !OWN.includes(name))]);
  // Orders for 10 000 on Ozon give sales of 380 000, commission of 79 800, logistics of 17 100 and
  // a payout of 283 100.
  const rows = [...names].map((name) => {
    const own = orders.get(name) ?? [];
    const sales = revenueOf(own) * SCALE;
    const commission = Math.round(sales * (COMMISSIONS[name] ?? USUAL_COMMISSION));
    const logistics = Math.round(sales * LOGISTICS);
    return [name, own.length * SCALE, sales, commission, logistics, sales - commission - logistics] as const;
  });
  return {
    columns: [
      ['Маркетплейс'],
      ['Продано, шт.', 'number'],
      ['Продажи', 'money'],
      ['Комиссия', 'money'],
      ['Логистика', 'money'],
      ['К выплате', 'money'],
    ],
    rows,
    top: rows.map(([name, , , , , payout]) => ({ l: name, v: payout })),
  };
}
