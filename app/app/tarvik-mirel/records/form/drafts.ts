import { ME } from '#data';
import { $, A, btn, forgetTyped, hhmm, html, type Markup, note, store, toast } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { formOf, xSet } from '../editing/state.ts';
import { freshId } from '../engine/ids.ts';
import { replaceName } from '../engine/names.ts';
import { rename } from '../engine/rename.ts';
import { isEmpty } from '../fields/empty.ts';
import { carryDates } from '../storage/carry.ts';
import { DB } from '../storage/database.ts';
import { focusFirst } from './errors.ts';
import { footnote, type RecordForm } from './record-form.ts';
import { formWords } from './words.ts';

const QUIET = 700;

interface Draft {
  v: Row;
  at: number;
  /** The window in which it was entered. */
  w?: string;
  /** The id of who has entered it. Nobody else is offered it. */
  by?: string;
  /** What another window, or another user, has entered for the same type meanwhile. */
  next?: Draft;
}

/** What was entered for a new record that isn't created yet, by type. */
export const XDRAFT: Record<string, Draft | undefined> = store.get('drafts', {});

const WINDOW = freshId('w');
/** The drafts that have been offered here. Whoever then enters something else doesn't want them. */
const offered = new Set<string>();
/** Windows that close together write theirs in the same moment. */
const nameOf = ({ w, at }: Draft): string => `${w} ${at}`;
const isMine = ({ by }: Draft): boolean => !by || by === ME.id;

/** What a window leaves when it closes, under a name of its own: one that closes together with it writes nothing over it. */
const LEFT = 'kolmo.draft.';

/** A draft and those behind it, without some. */
function without(draft: Draft | undefined, isGone: (draft: Draft) => boolean): Draft | undefined {
  if (!draft) return;
  const next = without(draft.next, isGone);
  return isGone(draft) ? next : { ...draft, next };
}

/** Takes over what other windows have done to the drafts. */
function refresh(): void {
  const stored = store.get<typeof XDRAFT | null>('drafts', null);
  if (stored) {
    for (const type in XDRAFT) delete XDRAFT[type];
    Object.assign(XDRAFT, stored);
  }
  const left = Object.entries(localStorage).filter(([key]) => key.startsWith(LEFT));
  for (const [key, text] of left) {
    const { t, ...draft }: Draft & { t: string } = JSON.parse(text);
    XDRAFT[t] = { ...draft, next: without(XDRAFT[t], ({ w, by }) => w === draft.w && by === draft.by) };
    localStorage.removeItem(key);
  }
  if (left.length) store.set('drafts', XDRAFT);
}

function change(act: () => void): void {
  refresh();
  act();
  store.set('drafts', XDRAFT);
}

/** The drafts of other users, and those of other windows that nobody has seen here. */
const ofOthers = (draft: Draft | undefined): Draft | undefined =>
  without(draft, (one) => isMine(one) && (one.w === WINDOW || offered.has(nameOf(one))));

/** The user's latest draft. */
function draftOf(type: string): Draft | undefined {
  let draft = XDRAFT[type];
  while (draft && !isMine(draft)) draft = draft.next;
  return draft;
}

/** Makes a draft of what is entered now. Secrets are never among it. */
function put({ t, entered, fields, options }: RecordForm): Draft {
  const open = Object.entries(entered).filter(([k]) => fields[k]?.t !== 'secret');
  const draft = { v: { ...options.preset, ...Object.fromEntries(open) }, at: Date.now(), w: WINDOW, by: ME.id };
  XDRAFT[t] = { ...draft, next: ofOthers(XDRAFT[t]) };
  return draft;
}

/** Writes the draft now. */
export function saveDraft(form: RecordForm): void {
  clearTimeout(form.draftTimer);
  change(() => put(form));
  // What Mirel has filled in is still to be checked.
  if (!form.ai) footnote(form, `Черновик сохранён в ${hhmm(new Date())}`);
}

let latest: RecordForm | undefined;

/** Writes the draft once the person pauses, or leaves the page. */
export function xDraftSave(form: RecordForm): void {
  latest = form;
  clearTimeout(form.draftTimer);
  form.draftTimer = setTimeout(() => form.root.isConnected && saveDraft(form), QUIET);
}

addEventListener('pagehide', () => {
  if (latest?.root.isConnected && Object.keys(latest.entered).length)
    localStorage.setItem(LEFT + WINDOW, JSON.stringify({ t: latest.t, ...put(latest) }));
});

/** Removes this window's draft. */
export const dropDraft = (type: string): void =>
  change(() => {
    XDRAFT[type] = ofOthers(XDRAFT[type]);
  });

DB.reset.wrap((inner) => () => {
  inner();
  refresh();
  for (const type in XDRAFT) delete XDRAFT[type];
  store.set('drafts', XDRAFT);
  forgetTyped();
});

replaceName.wrap((inner) => (renaming) => {
  change(() => {
    for (const type in XDRAFT)
      for (let draft = XDRAFT[type]; draft; draft = draft.next) rename(type, draft.v, renaming);
  });
  return inner(renaming);
});

/** The offer to go on with the draft, when there is one worth it. */
export function draftNote(type: string): Markup | undefined {
  refresh();
  const draft = draftOf(type);
  if (!draft || Object.values(draft.v).every(isEmpty)) return;
  offered.add(nameOf(draft));
  const { ask, use, drop } = formWords().draft;
  return html`<div class="draft">${note(
    'history',
    html`Есть черновик от ${hhmm(new Date(draft.at))}. ${ask}
      ${btn(use, { cls: 'sm', a: 'xDraftUse' })} ${btn(drop, { cls: 'ghost sm', a: 'xDraftDrop' })}`,
  )}</div>`;
}

function removeNote(form: RecordForm): void {
  $('.draft', form.root)?.remove();
  focusFirst(form);
}

A.xDraftUse = (el) => {
  const form = formOf(el) as RecordForm;
  const { v, at } = draftOf(form.t)!;
  carryDates(ENT[form.t]!, v, new Date(at));
  for (const k in v) if (!(k in (form.options.preset ?? {}))) xSet(form, k, v[k]);
  removeNote(form);
  toast('Черновик восстановлен');
};

A.xDraftDrop = (el) => {
  const form = formOf(el) as RecordForm;
  change(() => {
    const draft = draftOf(form.t);
    XDRAFT[form.t] = without(XDRAFT[form.t], (one) => one === draft);
  });
  removeNote(form);
};
