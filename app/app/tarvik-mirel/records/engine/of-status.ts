import { closeToast } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { idOf, xGet } from './lookup.ts';
import { xApply } from './redraw.ts';

/** Messages that speak of a record's status, and whether it still has that one. */
const said = new Map<HTMLElement, () => boolean>();

/** Takes a message away once the record leaves its present status, like the offer to bill the client of a won deal. */
export function ofStatus(type: string, r: object, message: HTMLElement | undefined): void {
  const { k } = ENT[type]!.status!;
  const id = idOf(type, r as Row);
  const status = (r as Row)[k];
  if (message) said.set(message, () => xGet(type, id)?.[k] === status);
}

xApply.wrap((inner) => (changed) => {
  inner(changed);
  for (const [message, holds] of said) {
    if (message.isConnected && holds()) continue;
    said.delete(message);
    if (message.isConnected) closeToast(message);
  }
});
