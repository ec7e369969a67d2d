import { $, place } from '#kit';
import type { Ent, FormOptions } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { startForm } from '../editing/state.ts';
import { idOf } from '../engine/lookup.ts';
import { formId } from '../fields/control.ts';
import { shownFields, xDefaults, xFormBody } from './body.ts';
import { xDraftSave } from './drafts.ts';
import type { RecordForm } from './record-form.ts';

/**
 * Makes a form of any part of the page: fills its element `.form` with the fields of a record, or of a new one without
 * `r`. A button in it saves them by `xSubmit`, and `leaveForm` leaves them; both end with `close`. Where the page is
 * redrawn meanwhile, `.form` needs a `data-own`.
 */
export function fillForm(
  root: HTMLElement,
  d: Ent,
  r: Row | undefined,
  options: FormOptions,
  close: RecordForm['close'],
): RecordForm {
  const mode = r ? 'edit' : 'create';
  const first = r ? { ...r } : xDefaults(d, options.preset);
  const fields = shownFields(d, mode, first);
  const fid = formId();
  place($('.form', root)!, xFormBody(fields, first, fid));
  const form: RecordForm = startForm({
    t: d.type,
    id: r && idOf(d.type, r),
    mode,
    root,
    fid,
    fields: { ...d.F, ...Object.fromEntries(fields.map((f) => [f.k, f])) },
    first,
    options,
    close,
    changed: () => r || xDraftSave(form),
  });
  return form;
}
