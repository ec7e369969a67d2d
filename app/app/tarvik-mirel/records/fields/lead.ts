import { type Markup, type Tone, tile } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';

/** The picture at the head of a record. */
export const xLead = (type: string, r: object, size = 30): Markup =>
  ENT[type]?.lead?.(r as Row, size) ?? tile(ENT[type]?.icon ?? 'circle', 'acc', size);

type Of<R, T> = T | ((r: R) => T);

/** An icon on a tile as the picture of a type's records; both may depend on the record: `lead: lic('acc', 'truck')`. */
export function lic<R>(tone: Of<R, Tone>, icon: Of<R, string>): (r: R, size: number) => Markup {
  const of = <T extends string>(value: Of<R, T>, r: R): T => (typeof value === 'function' ? value(r) : value);
  return (r, size) => tile(of(icon, r), of(tone, r), size);
}
