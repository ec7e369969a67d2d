import { type Delivery, isUnderway } from '#data';
import { S } from '#kit';
import { type StatusOptions, xLog, xSetStatus } from '#records';
import { openScreen } from '../../shell/navigation.ts';

/** Brings a delivery further, and its history tells how. Once nothing is left to be done with it, the route is shown. */
export function advance(r: Delivery, to: Delivery['st'], how: string, options: StatusOptions): void {
  xSetStatus('delivery', r.id, to, options);
  if (r.st !== to) return;
  xLog('delivery', r.id, how);
  if (!isUnderway(r) && S.m.screen === 'c_dv') openScreen('c_route');
}
