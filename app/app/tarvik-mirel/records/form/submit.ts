import { A, html, ic, open, place, toast } from '#kit';
import type { Ent } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { ENT, gw } from '../descriptor/registry.ts';
import { xValidate } from '../editing/check.ts';
import { formOf, xRead, xWhen } from '../editing/state.ts';
import { guard } from '../engine/allow.ts';
import { idOf, xGet, xNamed } from '../engine/lookup.ts';
import { xOpen } from '../engine/open-record.ts';
import { enterNew, xEnter } from '../engine/operations/enter.ts';
import { shownFields, xDefaults, xFormBody } from './body.ts';
import { dropDraft } from './drafts.ts';
import { focusFirst, summarize, xShowErrs } from './errors.ts';
import { meanwhile } from './meanwhile.ts';
import { footnote, type RecordForm } from './record-form.ts';
import { formWords } from './words.ts';

/** Shows what has to be put right before the form can be saved, or nothing any more. */
export const showFaults = open((form: RecordForm, wrong: Record<string, string>): void => xShowErrs(form, wrong));

/** Saves the form when nothing is wrong with it; with `more`, the form of a new record stays open for the next one. */
function xSubmit(form: RecordForm, more = false): void {
  const d = ENT[form.t]!;
  const wrong = xValidate(form);
  showFaults(form, wrong);
  if (Object.keys(wrong).length) return;

  const values = xRead(form);
  const news = meanwhile(form, values);
  const warning = news || (form.warned ? undefined : d.beforeSave?.(values, form));
  if (warning) {
    form.warned ||= !news;
    const label = form.mode === 'create' ? 'Создать' : 'Сохранить';
    summarize(form, 'warn', html`${warning} Нажмите «${label}» ещё раз, чтобы продолжить.`);
  } else if (form.mode === 'edit') update(form, d, values);
  else createFrom(form, d, values, more);
}

/** Creates the record that has been entered, all of which is right. */
export const createFrom = open((form: RecordForm, d: Ent, values: Row, more: boolean): void => {
  if (!guard(d.type, 'create')) return;
  const r = enterNew(d.type, values, form.ai ? { src: 'mirel' } : {}, (made) => created(form, d, made, values, more));
  form.options.after?.(r);
});

const madeText = (d: Ent, r: Row): string => `${xNamed(d.type, r)} ${gw(d, 'создан', 'создана', 'создано')}`;

/** Leads from the form of a new record, which has just closed, to the record. */
export const leadOn = open((_form: RecordForm, d: Ent, r: Row): unknown =>
  toast(madeText(d, r), 'ok', { label: 'Открыть', fn: () => xOpen(d.type, idOf(d.type, r)) }),
);

/** Closes the form of a new record or, with `more`, empties it for the next one. */
function created(form: RecordForm, d: Ent, r: Row, values: Row, more: boolean): void {
  clearTimeout(form.draftTimer);
  dropDraft(d.type);
  form.entered = {};
  if (more) {
    const kept = Object.fromEntries((d.sticky ?? []).map((k) => [k, values[k]]));
    form.first = xDefaults(d, { ...form.options.preset, ...kept });
    form.remarks = {};
    form.ai = false;
    place(form.root.querySelector('.form')!, xFormBody(shownFields(d, 'create', form.first), form.first, form.fid));
    xWhen(form);
    footnote(
      form,
      html`<span class="row">${ic('okc')}<span class="grow">${madeText(d, r)}. Заполните следующую</span></span>`,
    );
    focusFirst(form);
  } else {
    form.close(r);
    leadOn(form, d, r);
  }
}

/** Only what the person changed is written: all else may have changed meanwhile, or be more exact than a form shows. */
function update(form: RecordForm, d: Ent, values: Row): void {
  const r = xGet(d.type, form.id);
  if (!r) return void toast('Запись не найдена', 'warn');
  const entered = Object.keys(form.entered).filter((k) => k in values);
  const own = Object.fromEntries(entered.map((k) => [k, values[k]]));
  const { saved, same } = formWords();
  const changes = xEnter(d.type, form.id, own, (made) => saved(made.map(({ k }) => d.F[k]?.l ?? k)));
  if (!changes) return;
  form.entered = {};
  form.close(r);
  if (!changes.length) toast(same, 'info');
}

A.xSubmit = (el) => xSubmit(formOf(el) as RecordForm, !!el.dataset.more);
