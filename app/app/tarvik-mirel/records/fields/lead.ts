import { type Markup, tile } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';

/** The picture at the head of a record. */
export const xLead = (type: string, r: Row, size = 30): Markup =>
  ENT[type]?.lead?.(r, size) ?? tile(ENT[type]?.icon ?? 'circle', 'acc', size);
