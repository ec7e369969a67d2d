import { A, html, ic, place, toast } from '#kit';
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

/** Saves the form when nothing is wrong with it; with `more`, the form of a new record stays open for the next one. */
function xSubmit(form: RecordForm, more = false): void {
  const d = ENT[form.t]!;
  const wrong = xValidate(form);
  xShowErrs(form, wrong);
  if (Object.keys(wrong).length) return;

  const values = xRead(form);
  const news = meanwhile(form, values);
  const warning = news || (form.warned ? undefined : d.beforeSave?.(values, form));
  if (warning) {
    form.warned ||= !news;
    const label = form.mode === 'create' ? 'Создать' : 'Сохранить';
    summarize(form, 'warn', html`${warning} Нажмите «${label}» ещё раз, чтобы продолжить.`);
  } else if (form.mode === 'edit') update(form, d, values);
  else create(form, d, values, more);
}

function create(form: RecordForm, d: Ent, values: Row, more: boolean): void {
  if (!guard(d.type, 'create')) return;
  const r = enterNew(d.type, values, form.ai ? { src: 'mirel' } : {}, (made) => created(form, d, made, values, more));
  form.options.after?.(r);
}

/** Closes the form of a new record or, with `more`, empties it for the next one. */
function created(form: RecordForm, d: Ent, r: Row, values: Row, more: boolean): void {
  clearTimeout(form.draftTimer);
  dropDraft(d.type);
  form.entered = {};
  const done = `${xNamed(d.type, r)} ${gw(d, 'создан', 'создана', 'создано')}`;
  if (more) {
    const kept = Object.fromEntries((d.sticky ?? []).map((k) => [k, values[k]]));
    form.first = xDefaults(d, { ...form.options.preset, ...kept });
    form.remarks = {};
    form.ai = false;
    place(form.root.querySelector('.form')!, xFormBody(shownFields(d, 'create', form.first), form.first, form.fid));
    xWhen(form);
    footnote(form, html`<span class="row">${ic('okc')}<span class="grow">${done}. Заполните следующую</span></span>`);
    focusFirst(form);
  } else {
    form.close(r);
    toast(done, 'ok', { label: 'Открыть', fn: () => xOpen(d.type, idOf(d.type, r)) });
  }
}

/** Only what the person changed is written: all else may have changed meanwhile, or be more exact than a form shows. */
function update(form: RecordForm, d: Ent, values: Row): void {
  const r = xGet(d.type, form.id);
  if (!r) return void toast('Запись не найдена', 'warn');
  const entered = Object.keys(form.entered).filter((k) => k in values);
  const own = Object.fromEntries(entered.map((k) => [k, values[k]]));
  const changes = xEnter(d.type, form.id, own, (made) => {
    const labels = made.map(({ k }) => `«${d.F[k]?.l ?? k}»`);
    const rest = labels.length - 3;
    return `Сохранено: ${labels.slice(0, 3).join(', ')}${rest > 0 ? ` и ещё ${rest}` : ''}`;
  });
  if (!changes) return;
  form.entered = {};
  form.close(r);
  if (!changes.length) toast('Изменений нет', 'info');
}

A.xSubmit = (el) => xSubmit(formOf(el) as RecordForm, !!el.dataset.more);
