import { slot } from '#kit';
import { demoValue } from '../storage/demo-value.ts';

/** One of the holding's own legal entities. */
export interface OwnEntity {
  id: string;
  n: string;
  inn: string;
  kpp?: string;
  addr?: string;
  /** The name of its bank. */
  bank?: string;
  /** The code of its tax regime. */
  reg?: string;
}

/** The holding's own legal entities, once the section that keeps them has registered them. */
export const ownEntities = slot<OwnEntity[]>();

const HEAD: OwnEntity = {
  id: 'ЮЛ-01',
  n: 'ООО «Тарвик Ритейл Рус»',
  inn: '7704123450',
  kpp: '770401001',
  addr: '119034, г. Москва, Пречистенская наб., д. 17, офис 12',
  bank: 'ПАО Сбербанк',
};

/** What people have changed of the head company in the settings; `b` is its taxpayer number, the last three are its week. */
export const companyData = demoValue<Partial<Record<'n' | 'b' | 'addr' | 'from' | 'to' | 'off', string>>>(
  'company',
  {},
);

function asEntered(own: OwnEntity): OwnEntity {
  if (own.id !== HEAD.id) return own;
  const { n = own.n, b: inn = own.inn, addr = own.addr } = companyData.get();
  return { ...own, n, inn, addr };
}

/** All own entities. */
export function ruOwn(): OwnEntity[];
/** The one with that id, or null. */
export function ruOwn(id: string): OwnEntity | null;
export function ruOwn(id?: string): OwnEntity[] | OwnEntity | null {
  const all = (ownEntities.now ?? []).map(asEntered);
  return id === undefined ? all : (all.find((entity) => entity.id === id) ?? null);
}

/** The head company, which bills for every business that has no legal entity of its own. */
export const headEntity = (): OwnEntity => ruOwn(HEAD.id) ?? asEntered(HEAD);

/** How printed forms name a legal entity. */
export const requisitesLine = ({ n, inn, kpp }: Pick<OwnEntity, 'n' | 'inn' | 'kpp'>): string =>
  `${n}, ИНН ${inn}${kpp ? `, КПП ${kpp}` : ''}`;

/** An own entity's line of requisites for printed forms; the fallback, or the head company's, for an unknown one. */
export function ruOwnReq(id: string, fallback = requisitesLine(headEntity())): string {
  const own = ruOwn(id);
  return own ? requisitesLine(own) : fallback;
}
