import type { AnyField, Row } from '../descriptor/field.ts';

/** Whether that record keeps its value of the field, so that people only see it. */
export const isFixed = ({ fixed }: AnyField, r: Row): boolean => !!(typeof fixed === 'function' ? fixed(r) : fixed);

/** Whether the value is edited where it stands, by those who may change the record. */
export const isOpenField = (f: AnyField, r: Row): boolean =>
  !f.ro && !f.calc && f.ie !== false && !isFixed(f, r) && !['secret', 'check', 'lines'].includes(f.t);

/** What people have to do before they can change it, where its type says so. */
export function fixedMsg({ fixed }: AnyField, r: Row): string | undefined {
  const why = typeof fixed === 'function' && fixed(r);
  return typeof why === 'string' && why ? why : undefined;
}

/** What to say when somebody changes it nevertheless. */
export const fixedFault = (f: AnyField, r: Row): string | undefined =>
  isFixed(f, r) ? (fixedMsg(f, r) ?? 'Это поле уже нельзя изменить') : undefined;
