import { $, A, btn, hhmm, html, type Markup, note, store, toast } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { formOf, xSet } from '../editing/state.ts';
import { rename, replaceName } from '../engine/names.ts';
import { isEmpty } from '../fields/empty.ts';
import { DB } from '../storage/database.ts';
import { focusFirst } from './errors.ts';
import { footnote, type RecordForm } from './record-form.ts';

const QUIET = 700;

/** What was entered for a new record that isn't created yet, by type. */
export const XDRAFT: Record<string, { v: Row; at: number } | undefined> = store.get('drafts', {});

/** Writes the draft now. Secrets are never among it. */
export function saveDraft(form: RecordForm): void {
  clearTimeout(form.draftTimer);
  const entered = Object.entries(form.entered).filter(([k]) => form.fields[k]?.t !== 'secret');
  XDRAFT[form.t] = { v: { ...form.options.preset, ...Object.fromEntries(entered) }, at: Date.now() };
  store.set('drafts', XDRAFT);
  footnote(form, `Черновик сохранён в ${hhmm(new Date())}`);
}

let latest: RecordForm | undefined;

/** Writes the draft once the person pauses, or leaves the page. */
export function xDraftSave(form: RecordForm): void {
  latest = form;
  clearTimeout(form.draftTimer);
  form.draftTimer = setTimeout(() => form.root.isConnected && saveDraft(form), QUIET);
}

addEventListener('pagehide', () => {
  if (latest?.root.isConnected && Object.keys(latest.entered).length) saveDraft(latest);
});

export function dropDraft(type: string): void {
  delete XDRAFT[type];
  store.set('drafts', XDRAFT);
}

DB.reset.wrap((inner) => () => {
  inner();
  for (const type in XDRAFT) dropDraft(type);
});

replaceName.wrap((inner) => (renaming) => {
  for (const type in XDRAFT) if (ENT[type]) rename(type, XDRAFT[type]!.v, renaming);
  store.set('drafts', XDRAFT);
  return inner(renaming);
});

/** The offer to go on with the draft, when there is one worth it. */
export function draftNote(type: string): Markup | undefined {
  const draft = XDRAFT[type];
  if (!draft || Object.values(draft.v).every(isEmpty)) return;
  return html`<div class="draft">${note(
    'history',
    html`Есть черновик от ${hhmm(new Date(draft.at))}. Восстановить введённые данные?
      ${btn('Восстановить', { cls: 'sm', a: 'xDraftUse' })} ${btn('Удалить', { cls: 'ghost sm', a: 'xDraftDrop' })}`,
  )}</div>`;
}

function removeNote(form: RecordForm): void {
  $('.draft', form.root)?.remove();
  focusFirst(form);
}

A.xDraftUse = (el) => {
  const form = formOf(el) as RecordForm;
  const values = XDRAFT[form.t]?.v;
  for (const k in values) xSet(form, k, values[k]);
  removeNote(form);
  toast('Черновик восстановлен');
};

A.xDraftDrop = (el) => {
  const form = formOf(el) as RecordForm;
  dropDraft(form.t);
  removeNote(form);
};
