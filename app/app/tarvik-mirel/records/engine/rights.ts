import { type Level, ME, PERMS, ROLES } from '#data';
import { empty, type Markup, open, type Piece, panel } from '#kit';
import { isInUse, MODS } from '#shell';
import type { Act } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { PER, XS } from './state.ts';

// Every question about rights is answered here, whoever it is that asks.

type Test = (r: Row) => boolean;

/** A level, and what refusals call the section where it holds. */
type Right = readonly [level: Level, section: string];

/** What somebody may do: a role of the rights table, or a persona. */
export interface Rights {
  /** The title, as refusals have it. */
  n: string;
  inModule(id: string): Right;
  withType(type: string): Right;
  /** Tells the records of a type that are there for them; all of them where nothing comes back. */
  only(type: string): Test | undefined;
  /** Says that a section is closed to them. */
  closed(section: string): string;
}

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

/** The rights of a role by the rights table, by its index in `ROLES`. */
export function tableRights(role: number): Rights {
  const right = (section?: string | null): Right =>
    section && PERMS[section] ? [PERMS[section][role] ?? 'none', section] : ['full', ''];
  const rights: Rights = {
    n: ROLES[role],
    inModule: (id) => right(MODS[id]?.perm),
    withType(type) {
      const { perm, route = '' } = ENT[type] ?? {};
      return right(perm ?? MODS[route]?.perm);
    },
    only: (type) => (rights.withType(type)[0] === 'own' ? isOwn(type) : undefined),
    closed: (section) => `не имеет доступа к разделу «${section}»`,
  };
  return rights;
}

/** Whose rights hold: the owner's, those of a role that the owner tries out, or of the persona in which the user acts. */
export const rights = open((): Rights => tableRights(XS.asRole ?? 0));

/** The user's level in a module. */
export const xModPerm = (id: string): Level => rights().inModule(id)[0];

export const xModDenied = (id: string): boolean => xModPerm(id) === 'none';

/** The user's level for a record type. */
export const xPerm = (type: string): Level => rights().withType(type)[0];

/** Which records of a type are there for the user: those that pass, or all where nothing comes back. */
export const xOnly = (type: string): Test | undefined => rights().only(type);

/** Whether any business uses the module that lists the records of a type. */
export const isTypeInUse = (type: string): boolean => isInUse(ENT[type]?.route ?? '');

const allows = (level: Level, act?: Act): boolean =>
  level === 'full' || (level === 'read' && act === 'view') || (level === 'own' && act !== 'delete');

/**
 * Whether the user may do this with records of the type; with `r`, whether with that one. Everything that leads to a record
 * asks this, or takes its records from `xRows`.
 */
export const can = open(
  (type: string, act: Act, r?: object | null): boolean =>
    allows(xPerm(type), act) && !ENT[type]?.inner && isTypeInUse(type) && (!r || (xOnly(type)?.(r as Row) ?? true)),
);

/** Why the user can do no more there. What its level allows is refused for the records of others alone. */
function refusal([level, section]: Right, act?: Act): string {
  const { n, closed } = rights();
  const limit = () => {
    if (level === 'none') return closed(section);
    if (level === 'own' && act === 'delete') return `не может удалять записи раздела «${section}»`;
    if (allows(level, act)) return `работает только со своими записями раздела «${section}»`;
    return `может только просматривать раздел «${section}»`;
  };
  return `Роль «${n}» ${limit()}`;
}

/** Why the user may not do more in a module. */
export const modDenial = (id: string): string =>
  isInUse(id) ? refusal(rights().inModule(id)) : `Модуль «${MODS[id]!.name}» не подключён ни к одному бизнесу`;

/** Why the user may not do this. */
export const denyMsg = (type: string, act?: Act): string =>
  isTypeInUse(type) ? refusal(rights().withType(type), act) : modDenial(ENT[type]!.route!);

/**
 * Whether the user sees what gathers around the records of a type: history, comments, files and the assistant's advice.
 * The holding's people write it for each other, so partners don't.
 */
export const seesNotes = (type: string): boolean => !PER()?.ext || !!ENT[type]?.shared;

/** What stands in place of records that the user may not see. */
export const noAccess = (type: string, act?: Act): Markup => empty('lock', 'Нет доступа', denyMsg(type, act));

/** A part of a screen for those alone who may see records of the type, since it tells of them. */
export const forViewers = (type: string, body: () => Piece) => (): Piece =>
  can(type, 'view') ? body() : panel(null, noAccess(type));
