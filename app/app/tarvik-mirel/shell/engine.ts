import { type Piece, slot } from '#kit';
import type { Command } from './palette/command.ts';

/** What the record engine does for the frame. */
export interface RecordEngine {
  /** Brings in what earlier runs have saved. */
  load(): Promise<void>;
  /** The records of a type that are there for the user; nothing for an unknown type. */
  rows(type: string): readonly object[] | undefined;
  /** Shows a record; one of an unknown type is left alone. */
  openRecord(type: string, id: string): void;
  /** Creates a record without a message. Throws when it can't. */
  create(type: string, values: Record<string, unknown>): void;
  /** Writes what the current user did to the audit log. */
  audit(what: string, object: string, severity: 'info' | 'warn' | 'err'): void;
  /** The bars above every screen: working offline, seeing the system as another role. */
  bars(): Piece;
  /** Whether the user may not open the module. */
  denied(module: string): boolean;
  /** Whether the user may hear of a record, which may be gone by now. */
  heard(type: string, id: string): boolean;
  /** Favourite and recent records, with which the palette opens. */
  topCommands(): Command[];
}

/** The record engine, once its section has filled this. */
export const engine = slot<RecordEngine>();
