import type { AnyField, Row } from '../descriptor/field.ts';

/** Whether what that record keeps in the field isn't for every eye. */
export const isSensitive = ({ sens }: AnyField, r: Row): boolean => (typeof sens === 'function' ? sens(r) : !!sens);
