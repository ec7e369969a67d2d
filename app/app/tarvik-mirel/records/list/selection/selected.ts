import type { Row } from '../../descriptor/field.ts';
import { xSeen } from '../../engine/rows.ts';
import type { List } from '../pipeline/list.ts';

/** The records that are ticked in a list, as far as they are still there for the user. */
export const selected = ({ type, sel }: List): Row[] => [...sel].map((id) => xSeen(type, id)).filter((r) => r !== null);
