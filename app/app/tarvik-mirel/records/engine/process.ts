import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { xPlain } from './plain.ts';

/** Whether the process leads from the record's status to that other one. */
export function leadsTo(type: string, r: Row, to: string): boolean {
  const { k, next } = ENT[type]!.status!;
  const now = String(r[k]);
  if (now === to) return false;
  const reachable = typeof next === 'function' ? next(r) : next && (next[now] ?? []);
  return !reachable || reachable.includes(to);
}

/** What to say to a person who chooses a status that the record doesn't go to. */
export function noWay(type: string, r: Row, to: string): string {
  const { status, F } = ENT[type]!;
  const label = (value: unknown) => xPlain(F[status!.k], value, r);
  const now = r[status!.k];
  if (String(now) === to || leadsTo(type, r, to)) return '';
  return `Из статуса «${label(now)}» нельзя перейти в «${label(to)}»`;
}
