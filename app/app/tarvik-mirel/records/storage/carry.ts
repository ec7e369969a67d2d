import { carryDate } from '#kit';
import type { Ent } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';

/** What people write in their own words stays as it is, even when it reads like a date. */
const OWN_WORDS = new Set(['text', 'textarea', 'code', 'tags', 'check', 'lines']);

/** Makes the dates of a record say today what they have said when it was written. */
export function carryDates({ F, said }: Pick<Ent, 'F' | 'said'>, r: Row, written: Date): void {
  for (const k in r) {
    const f = F[k];
    if (said?.includes(k) || (f && !f.ro && !f.moment && OWN_WORDS.has(f.t))) continue;
    const value = r[k];
    if (typeof value === 'string') r[k] = carryDate(value, written);
    else if (value && typeof value === 'object') carryDates({ F: {}, said }, value as Row, written);
  }
}
