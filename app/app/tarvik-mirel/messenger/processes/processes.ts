import { alarm } from './alarm.ts';
import { faultyGoods } from './faulty-goods.ts';
import { hire } from './hire.ts';
import { monthClose } from './month-close.ts';
import { orderToCash } from './order-to-cash.ts';
import type { Process } from './process.ts';
import { procureToPay } from './procure-to-pay.ts';
import { staffing } from './staffing.ts';

/** The work that crosses departments, as the screens list it. */
export const FLOWS: readonly Process[] = [orderToCash, procureToPay, hire, staffing, faultyGoods, alarm, monthClose];

export const FLOW_BY: Readonly<Record<string, Process | undefined>> = Object.fromEntries(
  FLOWS.map((one) => [one.id, one]),
);
