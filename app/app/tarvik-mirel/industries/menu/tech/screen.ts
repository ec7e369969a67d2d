/*
 * Draws the tech card screen: the list of dishes on one side, the card of the open dish on the
 * other, and above them a note on how many costs are out of date. Two costs are compared
 * throughout: the one stored in the dish, which its margin rests on, and the one that costOf works
 * out from the card at current purchase prices. techHTML builds the whole screen as markup, and
 * drawDishes then fills the list on the page. Nothing is changed here: the buttons and fields only
 * name handlers, which live in actions.ts.
 */
import { type Dish, dishMargin, INGR_UP, TAX, type TechCard } from '#data';
import {
  btn,
  choice,
  data,
  empty,
  fmx,
  html,
  ibtn,
  inFull,
  listDetail,
  type Markup,
  note,
  type Pane,
  type Piece,
  pill,
  plural,
  S,
  stats,
  sum,
  tableHTML,
  tile,
} from '#kit';
import { can, drawRuns, longList, xRows } from '#records';
import { allergens, cardOf, costOf, ingredient, isCounted, isStale, lineCost, openDish } from './card.ts';

/** What the costs that are out of date have made of the average margin. */
function margin(dishes: readonly Dish[]): string {
  // Adds up the stored margin less the current one. Stored margins of 70 and 65 against current
  // ones of 66 and 67 give 4 − 2 = 2, so the reports show too much. The sign of the sum is that of
  // the average, so there is no need to divide.
  const off = sum(dishes.map((dish) => dish.mg - dishMargin(dish.price, costOf(dish))));
  return off ? ` — средняя маржа в отчётах ${off > 0 ? 'завышена' : 'занижена'}` : '';
}

function staleNote(dishes: readonly Dish[]): Markup | undefined {
  // Only a difference of more than 5% counts: with a stored cost of 100, a current one of 105 is
  // still fine and 106 is stale. The margin in the note, however, is compared over all the dishes
  // passed in.
  const n = dishes.filter(isStale).length;
  if (!n) return;
  return note(
    'spark',
    html`<b>Mirel:</b> закупочные цены изменились (молоко +8%, масло +6%, зерно −3%). Себестоимость устарела у ${fmx(n)} ${plural(n, 'позиции', 'позиций', 'позиций')}${margin(dishes)}.`,
    'acc',
    can('dish', 'edit') && btn('Пересчитать все', { cls: 'sm pri', a: 'techAll' }),
  );
}

const line = (dish: Dish): Markup =>
  choice(
    html`${tile('utensils', dish.out ? 'err' : 'acc')}
      <span class="name">
        <span class="row"><b class="grow cut">${dish.n}</b>${isStale(dish) && pill('Устарела', 'warn')}</span>
        <small>${dish.cat} · ${isCounted(dish) ? `по техкарте ${inFull(costOf(dish))}` : 'без техкарты'}</small>
      </span>`,
    { a: 'techSel', id: dish.id },
    dish.id === S.techSel,
  );

/**
 * Made anew on each call, so that both the layout and the later drawing work from the current rows
 * and the current choice.
 */
const lines = () => longList(xRows('dish'), line);

/** Draws the dishes in sight. */
export const drawDishes = (view: HTMLElement): void => drawRuns(view, lines());

/** By how much an ingredient has become dearer or cheaper. */
function change(name: string): Piece {
  const up = INGR_UP[name];
  // An ingredient without a known change gets no pill. Dearer is the bad news here, so a rise is
  // red in tone and a fall is 'ok'. The plus has to be added by hand, whereas a minus comes with
  // the number: 8 becomes +8%, −3 stays as it is.
  return up && pill(`${up > 0 ? '+' : ''}${up}%`, up > 0 ? 'err' : 'ok', 'nd');
}

function ingredients({ items }: TechCard, mayEdit: boolean): Markup {
  if (!items.length) return empty('utensils', 'Добавьте ингредиенты');
  // The index k goes into the data of the field, where techQ reads it to find the ingredient. Up
  // to six decimals are shown, as techQ writes them back, so that small norms aren't rounded away.
  const field = ([name, norm]: TechCard['items'][number], k: number) =>
    html`<input class="inp num" value="${fmx(norm, 6)}" inputmode="decimal" autocomplete="off" aria-label="Норма: ${name}"${!mayEdit && html` disabled`}${data({ ch: 'techQ', k })}>`;
  return tableHTML(
    [
      { l: 'Ингредиент', r: ([name]) => html`${name} ${change(name)}` },
      { l: 'Норма', r: field, num: true, w: 96 },
      { l: 'Ед.', r: ([name]) => ingredient(name)[0] },
      { l: 'Цена за ед.', r: ([name]) => inFull(ingredient(name)[1]), num: true, cls: 'extra' },
      { l: 'Стоимость', r: (item) => inFull(TAX.r2(lineCost(item))), num: true },
      {
        l: '',
        // Carries the same index as the norm field, for techDel. Without the right to edit, the
        // cell stays empty.
        r: ([name], k) =>
          mayEdit && ibtn('x', 'techDel', 'Убрать ингредиент', { cls: 'ghost sm', about: name, data: { k } }),
      },
    ],
    items,
    { cls: 'norms', row: ([name]) => data({ id: name }) },
  );
}

function cardPane(dish: Dish): Pane {
  const card = cardOf(dish);
  const cost = costOf(dish);
  // Above zero when the card has become dearer than the stored cost: 120 now against 100 stored
  // gives 20, and the warning says "выше".
  const off = cost - dish.cost;
  // Decides which controls are shown. The handlers ask for the right again themselves, so hiding a
  // button isn't what protects the dish.
  const mayEdit = can('dish', 'edit', dish);
  return {
    title: `Техкарта: ${dish.n}`,
    head: html`<h3 style="flex:1 1 200px">Техкарта: ${dish.n}</h3>
      <div class="acts">
        ${btn('Печать', { icon: 'printer', cls: 'sm', a: 'techPrint' })}
        ${mayEdit && btn('Сохранить себестоимость', { icon: 'check', cls: 'sm pri', a: 'techSave', disabled: !isCounted(dish) })}
      </div>`,
    body: html`<div class="stack">
      ${ingredients(card, mayEdit)}
      <div class="row">${mayEdit && btn('Добавить ингредиент', { icon: 'plus', after: 'chevd', a: 'techAddI' })}<span class="grow"></span><span class="muted">Выход ${card.out} · аллергены: ${allergens(card)}</span></div>
      ${stats([
        ['Себестоимость', inFull(cost)],
        ['Цена в меню', inFull(dish.price)],
        ['Маржа', `${fmx(dishMargin(dish.price, cost))}%`],
        ['В карточке позиции', inFull(dish.cost)],
      ])}
      ${
        isStale(dish) &&
        note(
          'alert',
          `По техкарте себестоимость ${off > 0 ? 'выше' : 'ниже'} на ${inFull(Math.abs(off))}, чем в карточке. Сохраните, чтобы маржа в отчётах и в 1С была точной.`,
          'warn',
        )
      }
    </div>`,
  };
}

/** The dishes with what goes into them, and what that costs now. */
export function techHTML(): Piece {
  // Has to come before lines(): if the chosen dish is gone, openDish moves S.techSel to the first
  // one, and the list marks its open line by that value.
  const open = openDish();
  if (!open) return;
  const { items, frame } = lines();
  return html`${staleNote(items)}
    ${listDetail('tech', {
      list: { title: 'Позиции меню', body: frame },
      open: open.id,
      detail: cardPane(open),
    })}`;
}
