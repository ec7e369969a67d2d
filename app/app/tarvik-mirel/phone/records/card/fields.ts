import { facts, type Markup } from '#kit';
import { ENT, type Row, xFmt } from '#records';

/** Some fields of a record as rows, each of which opens its editor for those who may change it. */
export const mxFieldRows = (type: string, r: Row, keys: readonly string[]): Markup =>
  facts(keys.map((k) => [ENT[type]!.F[k]!.l, xFmt(ENT[type]!.F[k]!, r[k], r)]));
