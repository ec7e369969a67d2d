/*
 * Gathers the processes into one list, whose order the commands and the assistant's context
 * follow, and an index that leads from the `flow` of a run to its process.
 */
import type { Process } from './process.ts';
import { alarm } from './steps/alarm.ts';
import { faultyGoods } from './steps/faulty-goods.ts';
import { hire } from './steps/hire.ts';
import { monthClose } from './steps/month-close.ts';
import { orderToCash } from './steps/order-to-cash.ts';
import { procureToPay } from './steps/procure-to-pay.ts';
import { staffing } from './steps/staffing.ts';

/** The work that crosses departments, as the screens list it. */
export const FLOWS: readonly Process[] = [orderToCash, procureToPay, hire, staffing, faultyGoods, alarm, monthClose];

/**
 * An unknown id gives undefined, which `stepOf` allows for. Ids must differ, or the later process
 * would hide the earlier one here.
 */
export const FLOW_BY: Readonly<Record<string, Process | undefined>> = Object.fromEntries(
  FLOWS.map((one) => [one.id, one]),
);
