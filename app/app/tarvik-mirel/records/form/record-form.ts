import { $, html, type Piece, place } from '#kit';
import type { FormOptions } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import type { Form } from '../editing/state.ts';

/** The open form of a record, wherever it stands, and all that it remembers. */
export interface RecordForm extends Form {
  options: FormOptions;
  /** Takes it off the page. Once it is saved, that comes with the record. */
  close(saved?: Row): void;
  /** The warning before saving has been shown; the next attempt saves. */
  warned?: boolean;
  /** The assistant has filled in some of it. */
  ai?: boolean;
  draftTimer?: ReturnType<typeof setTimeout>;
}

/** Says at the foot of the form, where it has one, what has just happened. */
export function footnote(form: RecordForm, text: Piece): void {
  const foot = $('footer [role=status]', form.root);
  if (foot) place(foot, html`${text}`);
}
