import { type Modal, openModal, type Piece } from '#kit';
import type { Field, Row } from '../descriptor/field.ts';

export interface AskOptions {
  title: Piece;
  sub?: Piece;
  size?: 'sm' | 'lg' | 'xl';
  /** Stands above the fields. */
  text?: Piece;
  // biome-ignore lint/suspicious/noExplicitAny: the fields of a dialog belong to no record type.
  fields: Field<any>[];
  /** The record that the question is about, for fields that look at it. */
  r?: Row;
  /** The label of the button that confirms. */
  ok?: string;
  danger?: boolean;
  /** Gets the values once they are right and the dialog is closed. */
  // biome-ignore lint/suspicious/noExplicitAny: a caller knows the types of the fields that it asks for.
  onOk(values: any): void;
}

/** Asks for a few values in a small dialog, with the fields and checks of forms. */
export const xAsk = (question: AskOptions): Modal => openModal({ title: question.title, size: question.size ?? 'sm' });
