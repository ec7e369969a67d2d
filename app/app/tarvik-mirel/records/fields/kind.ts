import type { Markup, Piece } from '#kit';
import type { AnyField, Row } from '../descriptor/field.ts';

export interface ShowOptions {
  /** The size of avatars. */
  s?: number;
  /**
   * The record's type and id, where its values are used in place: a checklist is ticked, a link is a stop for Tab.
   * In a list only the record itself is one.
   */
  t?: string;
  id?: string;
}

/**
 * A type of field: how its values read, look, are edited and are checked. All that the engine knows of it stands here.
 * Only `edit` has to be there; the rest is then as with any text.
 */
export interface Kind<V> {
  /** The value in a sentence: for the history, messages and the search. */
  plain?(value: V, f: AnyField, r: Row): string;
  /** The value in lists, cards and the record panel. */
  show?(value: V, f: AnyField, r: Row, options: ShowOptions): Piece;

  /** The control. What the field's label belongs to has the `id`; `r` is the record, or the form's values so far. */
  edit(value: V | undefined, f: AnyField, at: { id: string; r: Row }): Markup;
  /** What the control holds. A control without this changes its value by actions only. */
  read?(control: HTMLElement, f: AnyField, r: Row): unknown;
  /** Puts what is typed into its form, as far as it goes. */
  mask?(text: string): string;
  /** Brings the rest of the control in line with what is typed in it. */
  typed?(control: HTMLElement, f: AnyField): void;
  /** Brings the control in line with the other values of the form. */
  follow?(control: HTMLElement, r: Row, type: string): void;
  /** A remark on a value that is still being typed. */
  remark?(value: V, f: AnyField, typed: string): string | undefined;

  /** What a new record holds while nothing is entered; an empty text without this. */
  none?(f: AnyField): V | undefined;
  /** The value without what was left empty in it. */
  tidy?(value: V): V;
  /** What is wrong with a value, in words that say what to do. */
  check?(value: V, f: AnyField): string | undefined;
  /** The message when a required value isn't there. */
  missing?: string;
  /** The field always spans the whole form. */
  wide?: boolean;
}
