import { slot, store } from '#kit';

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

/** What people have entered in the settings; `b` is the taxpayer number. */
const entered = store.get<{ n?: string; b?: string; addr?: string }>('company', {});

const HEAD: OwnEntity = {
  id: 'ЮЛ-01',
  n: entered.n ?? 'ООО «Тарвик Ритейл Рус»',
  inn: entered.b ?? '7704123450',
  kpp: '770401001',
  addr: entered.addr ?? '119034, г. Москва, Пречистенская наб., д. 17, офис 12',
  bank: 'ПАО Сбербанк',
};

/** The head company, which bills for every business that has no legal entity of its own. */
export const headEntity = (): OwnEntity => ruOwn(HEAD.id) ?? HEAD;
