import { $, A, btn, closeModal, html, openModal, POP, toast } from '#kit';
import {
  type AnyField,
  ENT,
  fixedFault,
  focusFirst,
  formId,
  guard,
  guardFields,
  idOf,
  isUnsaved,
  onRecord,
  pickOne,
  pickSome,
  type Row,
  startForm,
  xDatePop,
  xFld,
  xGet,
  xReadOne,
  xSetField,
  xShowErrs,
} from '#records';

/** Asks for the value in a sheet with the field's own control. It stays open until the value is right. */
function ask(type: string, r: Row, f: AnyField): void {
  const fid = formId();
  const root = openModal({
    title: f.l,
    size: 'sm',
    noFocus: true,
    body: html`<div class="fields m-one">${xFld(f, r[f.k], r, fid)}</div>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Сохранить', { cls: 'pri', a: 'xAskOk' })}`,
    onSubmit() {
      const wrong = xSetField(type, form.id, f.k, xReadOne($('[data-fk]', root)!), () => closeModal(true, root));
      if (wrong) xShowErrs(form, { [f.k]: wrong });
    },
  });
  const form = startForm({
    t: type,
    id: idOf(type, r),
    mode: 'edit',
    root,
    fid,
    fields: { [f.k]: f },
    first: { ...r },
    submit: () => root.onSubmit!(),
  });
  guardFields(root, () => isUnsaved(form));
  focusFirst(form, f.k);
}

/** Opens the editor of one field of a record: a list to choose from, a calendar, or a sheet with its control. */
function edit(type: string, r: Row, f: AnyField, anchor: HTMLElement): void {
  const save = (value: unknown) => {
    const wrong = xSetField(type, idOf(type, r), f.k, value);
    if (wrong) toast(`${f.l}: ${wrong}`, 'warn');
  };
  if (['select', 'bool', 'user', 'biz', 'ref'].includes(f.t)) pickOne(anchor, type, f, r, save);
  else if (f.t === 'users' || f.t === 'tags') pickSome(anchor, type, f, r, save);
  else if (f.t === 'date') xDatePop(anchor, String(r[f.k] ?? ''), save);
  else ask(type, r, f);
  // The sheet is called as the field.
  if (POP) POP.el.ariaLabel = f.l;
}

onRecord('mxField', (type, id, el) => {
  const d = ENT[type];
  const f = d?.F[el.dataset.k!];
  const r = xGet(type, id);
  // A click may have ended a selection of text.
  if (!f || !r || getSelection()?.type === 'Range' || !guard(type, 'edit', r)) return;
  const fault = fixedFault(f, r);
  if (fault) toast(fault, 'warn');
  else if (f.k === d.status?.k) A.xdStatus!(el);
  else edit(type, r, f, $('[data-a=mxField]', el) ?? el);
});
