import type { AnyField, Row } from '../descriptor/field.ts';
import { KIND } from './kinds.ts';

/** Nothing, an empty text or an empty list. */
export const isEmpty = (value: unknown): boolean =>
  value == null || value === '' || (Array.isArray(value) && !value.length);

/** The field's own default in a record that holds so much already, if it has one. */
export const defaultOf = ({ def }: AnyField, r: Row): unknown => (typeof def === 'function' ? def(r) : def);

/** What a new record keeps in a field that was left empty. */
export const emptyOf = (f: AnyField): unknown => (KIND[f.t].none ? KIND[f.t].none!(f) : '');
