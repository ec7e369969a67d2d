/*
 * Handles what people do on the tech card screen: choose a dish, change, add or remove
 * ingredients, save the cost of one dish or of all, and print the card. Changes to ingredients go
 * through setItems, which stores the card and redraws the screen, but leaves the cost in the dish
 * as it was. That cost changes only with techSave or techAll, and until then the screen can show
 * the two side by side.
 */
import { type Dish, INGR } from '#data';
import { $$, A, dropSecondClick, fmx, inFull, parseNum, plural, S, toast } from '#kit';
import { xDocHTML } from '#record-types/printing/paper.ts';
import { can, guard, saveFile, undoToast, xEnterAll, xPickOpen, xRows, xUpdate } from '#records';
import { refresh } from '#shell';
import { allergens, cardOf, costOf, ingredient, isCounted, openDish, setItems } from './card.ts';

A.techSel = ({ dataset: { id = '' } }) => {
  S.techSel = id;
  refresh();
};

/** The open dish, if the user may change it. */
function dishToChange(): Dish | undefined {
  const dish = openDish();
  return dish && guard('dish', 'edit', dish) ? dish : undefined;
}

A.techQ = (field: HTMLInputElement) => {
  const dish = dishToChange();
  const at = Number(field.dataset.k);
  // The field carries the place of its ingredient in the list. If there is no dish to change or
  // nothing stands at that place, nothing happens.
  const item = dish && cardOf(dish).items[at];
  if (!item) return;
  // What can't be read as a number counts as 0, and so does anything negative.
  const norm = Math.max(0, parseNum(field.value) || 0);
  // The norm may be the same as before, only written in another way.
  field.value = fmx(norm, 6);
  // Replaces the one entry in a copy, so the array of the card, which may be the one in TECH,
  // isn't changed.
  setItems(dish, cardOf(dish).items.with(at, [item[0], norm]));
};

A.techDel = ({ dataset: { k } }) => {
  const dish = dishToChange();
  if (!dish) return;
  const { items } = cardOf(dish);
  const at = Number(k);
  const item = items[at];
  setItems(dish, items.toSpliced(at, 1));
  // The next ingredient has come beneath the pointer.
  dropSecondClick();
  // The undo reads the card anew, since other ingredients may have changed in the meantime. The
  // ingredient returns to its old place with its old norm.
  undoToast(
    'Ингредиент убран из техкарты',
    () => {
      const { items } = cardOf(dish);
      // It may have been added again by then.
      if (!items.some(([name]) => name === item[0])) setItems(dish, items.toSpliced(at, 0, item));
    },
    'info',
  );
};

/** Offers what isn't on the card yet. How much of it there is can be typed at once. */
A.techAddI = (button) => {
  const dish = dishToChange();
  if (!dish) return;
  const { items } = cardOf(dish);
  const rest = Object.keys(INGR).filter((name) => !items.some(([used]) => used === name));
  xPickOpen(button, {
    items: rest.map((name) => {
      const [unit, price] = ingredient(name);
      return { v: name, l: name, sub: `${inFull(price)} за ${unit}` };
    }),
    onPick(name) {
      // A norm above zero gives the new line a cost at once: one piece, or 0.01 of any other unit.
      setItems(dish, [...cardOf(dish).items, [name, ingredient(name)[0] === 'шт' ? 1 : 0.01]]);
      // setItems has redrawn the table by now, and the new ingredient was added at the end, so the
      // last field is its own.
      const norm = $$<HTMLInputElement>('.norms input').at(-1);
      norm?.focus();
      norm?.select();
    },
  });
};

A.techSave = () => {
  const dish = dishToChange();
  if (!dish) return;
  const { id, n, cost } = dish;
  // Taken before the update, as is the old cost above, so that the entry can show both.
  const now = costOf(dish);
  const entry = ['Обновил себестоимость', `${n}: ${inFull(cost)} → ${inFull(now)}`] as const;
  xUpdate('dish', id, { cost: now }, { entry });
  toast(`Себестоимость «${n}»: ${inFull(now)}, маржа ${fmx(dish.mg)}%`);
};

A.techAll = () => {
  if (!guard('dish', 'edit')) return;
  // Dishes with an empty card are left out: costOf would only hand back the cost they already
  // have. The number in the message counts the cards gone through, also those whose cost came out
  // the same.
  const dishes = xRows('dish').filter((dish) => isCounted(dish) && can('dish', 'edit', dish));
  const n = dishes.length;
  xEnterAll(
    'dish',
    'cost',
    dishes.map((dish) => [dish.id, { cost: costOf(dish) }] as const),
    () => `Себестоимость пересчитана по ${fmx(n)} ${plural(n, 'техкарте', 'техкартам', 'техкартам')}`,
  );
};

// Takes the open dish without asking for the right to edit, since printing changes nothing.
A.techPrint = () => {
  const dish = openDish();
  if (!dish) return;
  const { id, n, cat, price } = dish;
  const card = cardOf(dish);
  const facts = [
    ['Позиция', `${id}, ${cat}`],
    ['Выход', card.out],
    ['Аллергены', allergens(card)],
    ['Цена в меню', inFull(price)],
  ] as const;
  const lines = card.items.map(([name, norm]) => {
    const [unit, p] = ingredient(name);
    return { n: `${name}, ${unit}`, q: norm, p };
  });
  return saveFile(`Техкарта_${id}.html`, xDocHTML(`Технологическая карта: ${n}`, facts, lines));
};
