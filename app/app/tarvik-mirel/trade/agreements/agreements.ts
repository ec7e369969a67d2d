/*
 * Shows the agreements in the shared record view, by the key `agree`.
 */
import type { Markup } from '#kit';
import { xView } from '#records';

export const agreements = (): Markup => xView('agree');
