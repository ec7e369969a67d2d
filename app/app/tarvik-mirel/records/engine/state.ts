import { store } from '#kit';
import type { Persona } from '#roles/personas/persona.ts';
import type { Row } from '../descriptor/field.ts';

/** What the record engine is doing now. Sections that keep a field of their own here add it to this type. */
export interface EngineState {
  /** Changes are kept between runs. */
  persist: boolean;
  /** The role whose rights the owner is trying out: an index into `ROLES`. */
  asRole: number | null;
  /** The persona through whose eyes the system is seen. */
  persona: Persona | null;
  /** The simulated loss of the connection, and the changes that wait for its end. */
  offline: boolean;
  queue: number;
  /** Each type's records in the order in which its list last showed them. */
  order: Record<string, Row[]>;
}

export const XS: EngineState = {
  persist: store.get('persist', true),
  asRole: null,
  persona: null,
  offline: false,
  queue: 0,
  order: {},
};

/** The active persona; null in the owner's view, where everything is there. */
export const PER = (): Persona | null => XS.persona;
