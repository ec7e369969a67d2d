import { BOTS, ORDERS_T, POSITIONS } from '#data';
import { S } from '#kit';
import { demoValue, keptTable, whenLoaded } from '#records';

export const setBot = keptTable('bots', BOTS, 'id');
export const setOrder = keptTable('orders', ORDERS_T, 'id');
export const setPosition = keptTable('positions', POSITIONS, 'id');

const stop = demoValue('botsStopped', false);
whenLoaded(() => {
  S.kill = stop.get();
});

/** Pulls the emergency stop of all bots, or releases it. */
export function setStop(on: boolean): void {
  stop.set(on);
  S.kill = on;
  for (const { id } of BOTS.filter((bot) => on && bot.on)) setBot(id, { on: false });
}
