import { BOTS, ORDERS_T, POSITIONS, type Position, type Trade, type TradeOrder } from '#data';
import { count, nowT, S } from '#kit';
import { demoValue, freshId, keptTable, whenLoaded, xAudit } from '#records';
import { CASH_USD, setCash } from '#shell';

export const setBot = keptTable('bots', BOTS, 'id');
export const setOrder = keptTable('orders', ORDERS_T, 'id');
export const setPosition = keptTable('positions', POSITIONS, 'id');

const stop = demoValue('botsStopped', false);
const cash = demoValue('tradingCash', CASH_USD);
/** What people have bought and sold, the last trade first. */
export const ownTrades = demoValue<Trade[]>('trades', []);

whenLoaded(() => {
  S.kill = stop.get();
  setCash(cash.get());
});

/** Writes a trade down and adds what it brings to the free money, or takes what it costs. */
export function settleTrade(trade: Pick<Trade, 'k' | 'side' | 'px' | 'qty'>, dollars: number): void {
  ownTrades.set([{ ...trade, t: nowT(), at: Date.now() }, ...ownTrades.get()].slice(0, 100));
  cash.set(cash.get() + dollars);
  setCash(cash.get());
}

/** Places an order that waits for its price. */
export function addOrder(order: Omit<TradeOrder, 'id' | 'st' | 'filled' | 't'>): void {
  const id = freshId('o');
  setOrder(id, { id, ...order, st: 'Открыт', filled: 0, t: nowT() });
}

/** The orders that sell what was bought once its profit or loss is large enough. */
export const exitsOf = ({ k, side }: Pick<Position, 'k' | 'side'>): TradeOrder[] =>
  ORDERS_T.filter((order) => order.pair && order.k === k && side === 'long');

/** Takes a position away, and the orders that would have sold it. */
export function endPosition(one: Position): void {
  setPosition(one.id, null);
  for (const { id } of exitsOf(one)) setOrder(id, null);
}

/** Pulls the emergency stop of all bots, which also takes back their orders, or releases it. */
export function setStop(on: boolean): void {
  stop.set(on);
  S.kill = on;
  if (!on) {
    xAudit('Снял стоп-кран', 'Торговые боты');
    return;
  }
  const running = BOTS.filter((bot) => bot.on);
  for (const { id } of running) setBot(id, { on: false, at: Date.now() });
  for (const { id } of ORDERS_T.filter(({ bot }) => bot)) setOrder(id, null);
  xAudit('Остановил всех торговых ботов', count(running.length, 'бот', 'бота', 'ботов'), 'warn');
}
