import { ago, btn, closeModal, html, type Markup, open, openModal, toast } from '#kit';
import type { Ent, FormOptions } from '../descriptor/descriptor.ts';
import type { Row, RowOf } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { guard } from '../engine/allow.ts';
import { idOf, xGet, xTitle } from '../engine/lookup.ts';
import { xMeta } from '../engine/meta.ts';
import { aiPanel } from './autofill.ts';
import { canChange } from './body.ts';
import { draftNote } from './drafts.ts';
import { focusFirst } from './errors.ts';
import { fillForm } from './fill.ts';
import { isUnsaved, leaveForm } from './guard.ts';
import type { RecordForm } from './record-form.ts';

/** The number of a record, unless its title has it. Ids that people know, like ЗК-48210, begin with a capital letter. */
export function numberOf(type: string, r: Row): string | undefined {
  const id = idOf(type, r);
  return /^\p{Lu}/u.test(id) && !xTitle(type, r).includes(id) ? id : undefined;
}

/** What the form of an existing record says about itself. */
function aboutRecord(d: Ent, r: Row) {
  const last = xMeta(d.type, idOf(d.type, r)).h.find(({ k }) => k === 'upd' || k === 'create');
  return {
    title: `Изменить ${d.acc}`,
    sub: [xTitle(d.type, r), numberOf(d.type, r)].filter(Boolean).join(', '),
    state: last && `Изменено ${ago(last.at)}`,
    buttons: btn('Сохранить', { cls: 'pri', a: 'xSubmit' }),
  };
}

const aboutNew = (d: Ent, { single }: FormOptions) => ({
  title: d.nw,
  sub: d.formSub,
  state: html`<kbd>Ctrl</kbd> <kbd>Enter</kbd> сохранить`,
  buttons: html`${!single && btn('Создать и ещё', { a: 'xSubmit', data: { more: 1, once: 1 } })}${btn(
    d.createLbl ?? 'Создать',
    {
      cls: 'pri',
      a: 'xSubmit',
    },
  )}`,
});

/** Offers above the fields of a new record: to go on with its draft, and to have it filled in from a text. */
const formOffers = (d: Ent, { preset, forItself }: FormOptions): Markup =>
  html`${(!preset || forItself) && draftNote(d.type)}${d.ai && aiPanel()}`;

/** Shows the form of a record, or of a new one without `r`, in a dialog. On the phone, that looks like one of its screens. */
export const showForm = open((d: Ent, r: Row | undefined, options: FormOptions): RecordForm => {
  const about = r ? aboutRecord(d, r) : aboutNew(d, options);
  const root = openModal({
    title: about.title,
    sub: about.sub,
    size: d.fields.filter((f) => !f.calc && f.form !== false).length > 4 ? 'lg' : undefined,
    noFocus: true,
    body: html`${!r && formOffers(d, options)}<div class="form"></div>`,
    foot: html`<span class="muted grow" role="status">${about.state}</span>
      ${!r && d.ai && btn('Mirel', { cls: 'ghost', icon: 'spark', title: 'Заполнить из текста', a: 'xAiToggle' })}
      ${btn('Отмена', { a: 'closeModal' })}${about.buttons}`,
  });
  const form = fillForm(root, d, r, options, () => closeModal(true, root));
  root.guard = { dirty: () => isUnsaved(form), ask: () => leaveForm(form) };
  return form;
});

/** Creates a record of the type, or edits the one with that id, in a form built from the type's fields. */
export function xForm(type: string, id?: unknown, options: FormOptions = {}): RecordForm | undefined {
  const d = ENT[type];
  const r = id ? xGet(type, id) : undefined;
  if (!d || !guard(type, id ? 'edit' : 'create', r)) return;
  if (r === null) return void toast('Запись не найдена', 'warn');
  if (r && !canChange(type, r)) return void toast('В этой записи ничего не меняют вручную', 'info');
  if (!r && d.form) return void d.form.custom(options);
  const form = showForm(d, r, options);
  focusFirst(form, options.focus);
  return form;
}

/** Opens the form of a new record that starts with the given values. */
export const xNew = <T extends string>(
  type: T,
  preset: Partial<RowOf<T>>,
  options?: FormOptions,
): RecordForm | undefined => xForm(type, undefined, { ...options, preset });

/** What the person folds out comes into view. */
document.addEventListener(
  'toggle',
  ({ target }) => {
    if (document.activeElement?.matches('.form summary')) (target as Element).scrollIntoView({ block: 'nearest' });
  },
  true,
);
