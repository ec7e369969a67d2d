import { $, html, type Modal, type Piece, place } from '#kit';
import type { FormOptions } from '../descriptor/descriptor.ts';
import type { Form } from '../editing/state.ts';

/** The open form of a record: the dialog and all that it remembers. */
export interface RecordForm extends Form {
  root: Modal;
  options: FormOptions;
  /** The warning before saving has been shown; the next attempt saves. */
  warned?: boolean;
  /** The assistant has filled in some of it. */
  ai?: boolean;
  draftTimer?: ReturnType<typeof setTimeout>;
}

/** Says at the foot of the form what has just happened. */
export const footnote = (form: RecordForm, text: Piece): void =>
  place($('footer [role=status]', form.root)!, html`${text}`);
