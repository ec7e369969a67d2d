import { type Level, ME, PERMS, ROLES } from '#data';
import { closeModal, empty, type Markup, type Modal, open, openModal, type Piece, panel, toast } from '#kit';
import { isInUse, MODS } from '#shell';
import type { Act } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { PER, XS } from './state.ts';

// Whether the user may see or change a record is asked by `can`. Two things decide: the user's level for the type, `xPerm`,
// and which of its records are there for the user at all, `xOnly`.

/** What a role may do in a section of the rights table: the previewed one, or everything without a preview. */
export const sectionLevel = (section: string | undefined, role = XS.asRole): Level => {
  const levels = section === undefined ? undefined : PERMS[section];
  return role === null || !levels ? 'full' : (levels[role] ?? 'none');
};

/** The section that decides about a type: that of its module, unless the type names another. */
const sectionFor = (type: string): string | undefined => {
  const { perm, route = '' } = ENT[type] ?? {};
  return perm ?? MODS[route]?.perm ?? undefined;
};

/** The user's level for a record type. */
export const xPerm = open((type: string): Level => sectionLevel(sectionFor(type)));

/**
 * Tells the user's own records of a type: those that name the user, or that the user is responsible for. Long tables are
 * gone through with it, so the fields stand here one by one.
 */
export function isOwn(type: string): (r: Row) => boolean {
  const { owner } = ENT[type] ?? {};
  const { name } = ME;
  return (r) =>
    r.who === name || r.as === name || r.host === name || r.owner === name || r.by === name || owner?.(r) === name;
}

/** Which records of a type are there for the user: those that pass, or all where nothing comes back. */
export const xOnly = open((type: string): ((r: Row) => boolean) | undefined =>
  xPerm(type) === 'own' ? isOwn(type) : undefined,
);

/** Whether any business uses the module that lists the records of a type. */
export const isTypeInUse = (type: string): boolean => isInUse(ENT[type]?.route ?? '');

/**
 * Whether the user may do this with records of the type; with `r`, whether with that one. Everything that leads to a record
 * asks this, or takes its records from `xRows`.
 */
export const can = open((type: string, act: Act, r?: object | null): boolean => {
  const level = xPerm(type);
  const may = level === 'full' || (level === 'read' && act === 'view') || (level === 'own' && act !== 'delete');
  return may && !ENT[type]?.inner && isTypeInUse(type) && (!r || (xOnly(type)?.(r as Row) ?? true));
});

/** What the user has been allowed just now. */
let allowed: readonly (() => boolean)[] = [];
const forget = (): void => {
  allowed = [];
};

/** Asks whether the user may do something, and tells why not. Dialogs that open thereupon ask again before they save. */
export function allow(may: () => boolean, denial: () => string): boolean {
  const ask = () => {
    const isAllowed = may();
    if (!isAllowed) toast(denial(), 'warn');
    return isAllowed;
  };
  if (!ask()) return false;
  allowed = [...allowed, ask];
  queueMicrotask(forget);
  return true;
}

/** `can`, which also tells the user when the answer is no. */
export const guard = (type: string, act: Act, r?: object | null): boolean =>
  allow(
    () => can(type, act, r),
    () => denyMsg(type, act),
  );

/** What had to be allowed for each dialog to open. */
const NEEDS = new WeakMap<Modal, typeof allowed>();

openModal.wrap((inner) => (options) => {
  const modal = inner(options);
  NEEDS.set(modal, allowed);
  return modal;
});

// A right may be taken away while a dialog is open. Nothing can be done there then, but what was typed stays to be copied.
addEventListener(
  'click',
  (event) => {
    const button = (event.target as Element).closest('.modal [data-a]:not([data-a=closeModal])');
    const modal = button?.closest<Modal>('.modal') ?? undefined;
    allowed = (modal && NEEDS.get(modal)) ?? [];
    if (allowed.every((ask) => ask())) return;
    event.stopPropagation();
    event.preventDefault();
    forget();
    if (!modal?.guard?.dirty()) closeModal(true, modal);
  },
  true,
);
addEventListener('click', forget);

/**
 * Whether the user sees what gathers around the records of a type: history, comments, files and the assistant's advice.
 * The holding's people write it for each other, so partners don't.
 */
export const seesNotes = (type: string): boolean => !PER()?.ext || !!ENT[type]?.shared;

const LIMITS: Partial<Record<Level, string>> = {
  none: 'не имеет доступа к разделу',
  read: 'может только просматривать раздел',
};

/** What the previewed role can't do in a section, in words. */
export const denial = (section: string | undefined, level: Level, act?: Act): string => {
  const own = act === 'delete' ? 'не может удалять записи раздела' : 'работает только со своими записями раздела';
  return `Роль «${ROLES[XS.asRole ?? 0]}» ${LIMITS[level] ?? own} «${section}»`;
};

/** Why the user may not do this. */
export const denyMsg = open((type: string, act?: Act): string => denial(sectionFor(type), xPerm(type), act));

/** What stands in place of records that the user may not see. */
export const noAccess = (type: string): Markup => empty('lock', 'Нет доступа', denyMsg(type));

/** A part of a screen for those alone who may see records of the type, since it tells of them. */
export const forViewers = (type: string, body: () => Piece) => (): Piece =>
  can(type, 'view') ? body() : panel(null, noAccess(type));
