import type { AnyField, Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { defaultOf } from '../fields/empty.ts';
import { xOpts } from '../fields/options.ts';
import { xPlain } from './plain.ts';

/** Whether the process leads from the record's status to that other one. */
export function leadsTo(type: string, r: Row, to: string): boolean {
  const { k, next } = ENT[type]!.status!;
  const now = String(r[k]);
  if (now === to) return false;
  const reachable = typeof next === 'function' ? next(r) : next && (next[now] ?? []);
  return !reachable || reachable.includes(to);
}

/** Whether a new record may begin at that status: at the first one of its process or, where people choose it, a step further. */
export function beginsAt(type: string, r: Row, to: string): boolean {
  const { status, F } = ENT[type]!;
  const f = F[status!.k]!;
  const first = defaultOf(f, r) ?? xOpts(f, r)[0]?.[0];
  return String(first) === to || (!f.ro && leadsTo(type, { ...r, [f.k]: first }, to));
}

/** What to say to a person who chooses a status that the record doesn't go to. */
export function noWay(type: string, r: Row, to: string): string {
  const { status, F } = ENT[type]!;
  const label = (value: unknown) => xPlain(F[status!.k], value, r);
  const now = r[status!.k];
  if (String(now) === to || leadsTo(type, r, to)) return '';
  return `Из статуса «${label(now)}» нельзя перейти в «${label(to)}»`;
}

/** Whether a person who chooses the status has to be asked for something, beyond the `entered` fields of the same form. */
export function asksMore(type: string, to: unknown, entered?: readonly AnyField[]): boolean {
  const need = ENT[type]!.status!.need?.[String(to)];
  const isEntered = (k: string) => entered?.some((f) => f.k === k && !f.ro);
  return !!need && !(entered && need.fields.every(({ k, req }) => !req || isEntered(k)));
}

/** What the record's status asks of a field, as its `req` says it. */
export function askedBy(type: string, r: Row, key: string): AnyField['req'] {
  const status = ENT[type]?.status;
  return status?.need?.[String(r[status.k])]?.fields.find(({ k }) => k === key)?.req;
}
