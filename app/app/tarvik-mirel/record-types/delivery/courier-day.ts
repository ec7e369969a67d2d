import { COURIERS, type Courier, DELIVS, type Delivery, isForNow, isUnderway, type Person } from '#data';
import { dDiff } from '#kit';
import { tmMin } from '#records';
import { isToday } from '../today.ts';

/** The courier's record of somebody who delivers. */
export const courierOf = ({ name }: Person): Courier | undefined => COURIERS.find(({ n }) => n === name);

/** What a courier has to do with today: what is still to be brought, was brought, or came to nothing. */
export const dayOf = ({ id }: Courier): Delivery[] => DELIVS.filter((r) => r.cour === id && isForNow(r) && (isUnderway(r) || isToday(r)));

/** When the hours begin in which the customer expects it, in minutes from the beginning of today. */
export const slotMin = ({ date, slot }: Delivery): number => 24 * 60 * (dDiff(date) ?? 0) + (tmMin(slot.split('–')[0]) ?? 0);

/** Of those that are expected at the same time, the one that has come furthest is the next. */
const FIRST: Partial<Record<Delivery['st'], number>> = { route: 0, picked: 1, assigned: 2 };

/** Sorts what is underway by when a courier brings it. */
export const byTurn = (a: Delivery, b: Delivery): number => slotMin(a) - slotMin(b) || FIRST[a.st]! - FIRST[b.st]!;

/** What a courier still has to bring, in that order. */
export const routeOf = (courier: Courier): Delivery[] => dayOf(courier).filter(isUnderway).sort(byTurn);
