import { type CountedItem, type StockCount, TAX } from '#data';
import { fmx } from '#kit';

export const isCounted = ({ fact }: CountedItem): boolean => fact !== undefined;

/** How much more there is of an item than the books say. What nobody has counted makes no difference. */
export const difference = ({ fact = 0, exp = 0 }: CountedItem): number => TAX.r2(fact - exp);

export const differing = ({ items }: Pick<StockCount, 'items'>): CountedItem[] => items.filter(difference);

/** How many items nobody has counted yet. */
export const uncounted = ({ items }: Pick<StockCount, 'items'>): number =>
  items.filter((item) => !isCounted(item)).length;

/** How far a count has come: "Посчитано 4 из 7, расхождений 2". */
export const progress = (r: StockCount): string =>
  `Посчитано ${fmx(r.items.length - uncounted(r))} из ${fmx(r.items.length)}, расхождений ${fmx(differing(r).length)}`;
