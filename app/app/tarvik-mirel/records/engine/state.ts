import { store } from '#kit';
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

/** Someone's view of the system: which screens and lists are theirs. Rights come on top of it. */
export interface Persona {
  id: string;
  /** Sees and may do everything. */
  all?: boolean;
  /** Decides about payments. */
  appr?: boolean;
  /** The department whose requests they work on. */
  deskDept?: string;
  /** Their app on the phone. */
  app?: string;
  /** Words by which courses for them are found: "Склад". */
  learn?: string[];
  /** Works for a partner, not for the holding. */
  ext?: boolean;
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
