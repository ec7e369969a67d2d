import type { Row } from '../../descriptor/field.ts';
import { xGet } from '../../engine/lookup.ts';
import { can } from '../../engine/rights.ts';
import { xl } from '../state.ts';

/** The records that are ticked in the type's list, as far as they are still there for the user. */
export const selected = (type: string): Row[] =>
  [...xl(type).sel].map((id) => xGet(type, id)).filter((r) => r !== null && can(type, 'view', r)) as Row[];
