import { type Dish, INGR, TECH, type TechCard } from '#data';
import { S, sum } from '#kit';
import { demoValue, xRows } from '#records';
import { refresh } from '#shell';

declare module '#kit/state/state.ts' {
  interface State {
    /** The dish whose tech card shows. */
    techSel: string;
  }
}
S.techSel = 'МН-101';

/** The dish whose tech card shows. Once it is gone, the first one takes its place. */
export function openDish(): Dish | undefined {
  const dishes = xRows('dish');
  const dish = dishes.find(({ id }) => id === S.techSel) ?? dishes[0];
  if (dish) S.techSel = dish.id;
  return dish;
}

/** The cards that people have changed, by the ids of their dishes. */
const changed = demoValue<Record<string, TechCard>>('techCards', {});

const EMPTY: TechCard = { out: '1 порция', alg: [], items: [] };

/** The tech card of a dish. A new one is empty. */
export const cardOf = ({ id }: Dish): TechCard => changed.get()[id] ?? TECH[id] ?? EMPTY;

/** Changes what goes into a dish. */
export function setItems(dish: Dish, items: TechCard['items']): void {
  changed.set({ ...changed.get(), [dish.id]: { ...cardOf(dish), items } });
  refresh();
}

/** The unit of an ingredient and the price of one. */
export const ingredient = (name: string): [unit: string, price: number] => INGR[name] ?? ['шт', 0];

/** The allergens of a dish, in words. */
export const allergens = ({ alg }: TechCard): string => alg.join(', ') || 'нет';

/** What an ingredient of a card costs. */
export const lineCost = ([name, norm]: TechCard['items'][number]): number => ingredient(name)[1] * norm;

/** Whether a dish's cost follows from its card. Until something stands there, what people have entered holds. */
export const isCounted = (dish: Dish): boolean => cardOf(dish).items.length > 0;

/** What a dish costs at the purchase prices of now, in whole roubles. */
export const costOf = (dish: Dish): number =>
  isCounted(dish) ? Math.round(sum(cardOf(dish).items.map(lineCost))) : dish.cost;

/** Whether the cost that a dish keeps has gone wrong by more than 5 %. */
export const isStale = (dish: Dish): boolean => Math.abs(costOf(dish) - dish.cost) > dish.cost * 0.05;
