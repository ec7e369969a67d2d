import type { Markup } from '#kit';
import type { AnyField, Row } from '../descriptor/field.ts';

/** A line of a list to choose from: value, label, second line, picture. */
export interface PickItem {
  v: string;
  l: string;
  sub?: string;
  lead?: Markup;
}

/** What may be chosen for a field. `r` is the record, or the values of the form so far; `type` is that of the record. */
export const xPickItems = (_f: AnyField, _r: Row = {}, _type?: string): PickItem[] => [];
