import { type RowOf, xCreate } from '#records';

/** Creates a record of a step. The step alone tells of it. */
export const make = <T extends string>(type: T, values: Partial<RowOf<T>>): RowOf<T> =>
  xCreate(type, values, { quiet: true, silent: true });
