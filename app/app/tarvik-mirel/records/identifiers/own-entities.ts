import { slot } from '#kit';

/** One of the holding's own legal entities. */
export interface OwnEntity {
  id: string;
  n: string;
  inn: string;
  kpp?: string;
  addr?: string;
  /** The name of its bank. */
  bank?: string;
}

/** The holding's own legal entities, once the section that keeps them has registered them. */
export const ownEntities = slot<OwnEntity[]>();

/** All own entities. */
export function ruOwn(): OwnEntity[];
/** The one with that id, or null. */
export function ruOwn(id: string): OwnEntity | null;
export function ruOwn(id?: string): OwnEntity[] | OwnEntity | null {
  const all = ownEntities.now ?? [];
  return id === undefined ? all : (all.find((entity) => entity.id === id) ?? null);
}

/** An entity's line of requisites for printed forms; the fallback for an unknown one. */
export function ruOwnReq(id: string, fallback = ''): string {
  const own = ruOwn(id);
  return own ? `${own.n}, ИНН ${own.inn}${own.kpp ? `, КПП ${own.kpp}` : ''}` : fallback;
}
