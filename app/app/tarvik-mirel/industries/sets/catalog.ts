import { fnum, groupBy } from '#kit';
import { MODS, type ModuleId, NAV } from '#shell';

/** The groups of the catalog. */
export const CAT_G = [
  'Продажи и клиенты',
  'Склад, закупки и логистика',
  'Деньги',
  'Люди',
  'Безопасность и офис',
  'IT и продукт',
  'AI и данные',
  'Отраслевые модули',
  'Кабинеты партнёров',
] as const;

export type CatalogGroup = (typeof CAT_G)[number];

/** What the catalog says of a module. */
export interface CatalogEntry {
  id: ModuleId;
  g: CatalogGroup;
  d: string;
}

/** The modules that businesses can take. In each group, what everybody uses stands at the end. */
export const catalogEntries = (): CatalogEntry[] =>
  [...NAV.slice(1), NAV[0]].flatMap(([, ids]) =>
    ids.flatMap((id) => {
      const [g, d] = MODS[id]?.catalog ?? [];
      return g && d ? [{ id, g, d }] : [];
    }),
  );

/** What an entry is found by. */
export function wordsFor({ id, d }: CatalogEntry): string {
  const { name, kw = '' } = MODS[id]!;
  return `${name} ${d} ${kw}`.toLowerCase();
}

/** Entries by their groups, in the order of these. Groups of which nothing is there are left out. */
export function catalogGroups(entries: readonly CatalogEntry[] = catalogEntries()): [string, CatalogEntry[]][] {
  const known = groupBy(entries, ({ g }) => g);
  return CAT_G.flatMap((group) => {
    const found = known.get(group);
    return found ? [[group, found]] : [];
  });
}

/** What a module of an industry costs a business, in roubles a month. Nothing is charged here. */
export const VPRICE = 29_000;

export const catalogPrice = (): string => `${fnum(VPRICE)}\u00a0₽`;
