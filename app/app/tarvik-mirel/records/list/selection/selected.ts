import type { Row } from '../../descriptor/field.ts';
import { xSeen } from '../../engine/rows.ts';
import { xl } from '../state.ts';

/** The records that are ticked in the type's list, as far as they are still there for the user. */
export const selected = (type: string): Row[] =>
  [...xl(type).sel].map((id) => xSeen(type, id)).filter((r) => r !== null);
