import type { AnyField, FormState, Row } from '../descriptor/field.ts';

/** What is wrong with a value, in words that say what to do; empty when it will do. */
export function xCheck(f: AnyField, value: unknown, _values: Row, _form: FormState): string {
  return f.req && !value ? 'Заполните поле' : '';
}
