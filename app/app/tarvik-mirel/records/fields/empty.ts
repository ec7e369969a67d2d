import type { AnyField } from '../descriptor/field.ts';
import { KIND } from './kinds.ts';

/** Nothing, an empty text or an empty list. */
export const isEmpty = (value: unknown): boolean =>
  value == null || value === '' || (Array.isArray(value) && !value.length);

/** The field's own default, if it has one. */
export const defaultOf = ({ def }: AnyField): unknown => (typeof def === 'function' ? def() : def);

/** What a new record keeps in a field that was left empty. */
export const emptyOf = (f: AnyField): unknown => (KIND[f.t].none ? KIND[f.t].none!(f) : '');
