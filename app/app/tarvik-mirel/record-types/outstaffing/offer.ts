/*
 * Notes in an order's history that workers nearby were offered its shifts, and looks for that same
 * entry so that the action doesn't offer them twice.
 */
import type { StaffOrder } from '#data';
import { A, toast } from '#kit';
import { guard, isLogged, xGet, xLog, xRedraw } from '#records';

/** What the history of an order says once workers who live nearby were asked. */
const OFFERED = 'Mirel предложил смены 4 исполнителям рядом, с доплатой за дорогу 2 000 ₽';

export const ASKED = 'Предложение отправлено 4 исполнителям в приложении Tarvik Staff';

export const isOffered = ({ id }: StaffOrder): boolean => isLogged('osorder', id, OFFERED);

/**
 * Logs without looking for an earlier offer, which the action below does first.
 */
export function offerShifts({ id }: StaffOrder): void {
  xLog('osorder', id, OFFERED);
  xRedraw();
}

A.osOffer = ({ dataset: { id } }) => {
  const order = xGet('osorder', id);
  if (!order || !guard('osorder', 'edit', order) || isOffered(order)) return;
  offerShifts(order);
  toast(ASKED);
};
