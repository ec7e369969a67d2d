import { PEOPLE } from '#data';
import { type AnyField, defaultOf, idOf, isFixed, optionOf, persisted, type Row, xUpdate } from '#records';
import { isUnder } from './heads.ts';

/** Whether a field names who takes care of a record. */
const isCharge = ({ t, ref, ro, own }: AnyField): boolean => (t === 'user' || ref === 'employee') && !ro && !own;

/**
 * Gives a successor all that somebody who has left was responsible for, but for what they have finished themselves. Returns
 * how many records those are.
 */
export function handWork(from: string, to: string): number {
  let handed = 0;
  for (const { type, fields, rows } of persisted()) {
    const charges = fields.filter(isCharge);
    if (type === 'employee' || !charges.length) continue;
    // Some posts are open to a few people only.
    const heir = (f: AnyField, r: Row) => (f.opts && !optionOf(f, to, r) ? defaultOf(f, r) : to);
    for (const r of [...rows()]) {
      const left = charges.filter((f) => r[f.k] === from && !isFixed(f, r));
      if (!left.length) continue;
      xUpdate(type, idOf(type, r), Object.fromEntries(left.map((f) => [f.k, heir(f, r)])));
      handed++;
    }
  }
  return handed;
}

/** Gives people whose head has left the successor as their head; those above the successor get the head's own. */
export function handTeam(from: string, to: string, head: string): void {
  for (const { id, name } of PEOPLE.filter(({ mgr }) => mgr === from)) xUpdate('employee', id, { mgr: isUnder(to, name) ? head : to });
}
