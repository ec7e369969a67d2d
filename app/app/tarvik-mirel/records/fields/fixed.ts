import type { AnyField, Row } from '../descriptor/field.ts';

/** Whether that record keeps its value of the field, so that people only see it. */
export const isFixed = ({ fixed }: AnyField, r: Row): boolean =>
  typeof fixed === 'function' ? fixed(r) : fixed === true;
