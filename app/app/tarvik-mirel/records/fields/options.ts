import type { AnyField, FieldOption, Row } from '../descriptor/field.ts';

/** A field's options as value, label and tone. Those of a yes/no field are 1 and 0. */
export function xOpts(f: AnyField, r: Row = {}): Exclude<FieldOption, string | number>[] {
  if (f.t === 'bool')
    return [
      [1, f.on ?? 'Да', 'ok'],
      [0, f.off ?? 'Нет', 'mute'],
    ];
  const options = typeof f.opts === 'function' ? f.opts(r) : (f.opts ?? []);
  return options.map((o) => (typeof o === 'object' ? o : [o, String(o)]));
}

/** Whether there are so many that people search among them. A list that a browser draws opens slowly then. */
export const isLong = (options: readonly unknown[]): boolean => options.length > 60;

/** What a record keeps once the option that is named so is chosen. */
export const chosenValue = (f: AnyField, named: string, r?: Row): unknown =>
  f.t === 'bool' ? named === '1' : (optionOf(f, named, r)?.[0] ?? named);

/** The option of that value. Values are compared as text. */
export const optionOf = (f: AnyField, value: unknown, r?: Row) =>
  xOpts(f, r).find(([v]) => String(v) === String(value));
