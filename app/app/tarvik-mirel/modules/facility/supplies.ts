/*
 * Lists the office supplies with their stock and minimum. One test, isRunningOut, decides both the
 * red mark on the stock and whether a row offers an order button or the "Норма" pill, so the two
 * cannot disagree.
 */
import { html, type Markup, panel, pill, says, table, tableHTML } from '#kit';
import { changeButton } from '#records';

interface Supply {
  n: string;
  unit: string;
  stock: number;
  min: number;
}

/**
 * Each row is read by position, in the order of the column names above it; a new column needs a
 * value in every row.
 */
export const SUPPLIES: Supply[] = table<Supply>()(
  ['n', 'unit', 'stock', 'min'],
  [
    ['Вода питьевая 19 л', 'бут.', 14, 20],
    ['Бумага A4, пачка', 'уп.', 38, 30],
    ['Кофе в зёрнах для офиса', 'кг', 3, 6],
    ['Салфетки и полотенца', 'уп.', 22, 15],
    ['Картриджи HP 59A', 'шт.', 2, 4],
    ['Моющие средства', 'л', 9, 10],
  ],
);

/**
 * The minimum itself is still enough: 14 of 20 is running out, while 20 of 20 would not be.
 */
export const isRunningOut = ({ stock, min }: Supply): boolean => stock < min;

const orderButton = (n: string): Markup =>
  changeButton('facility', 'Заказать', { cls: 'sm', data: says(`Заявка на закупку «${n}» отправлена`), about: n });

/** What the Moscow offices use up. */
export const supplies = (): Markup =>
  panel(
    'Запасы офиса в Москве',
    tableHTML(
      [
        { l: 'Позиция', r: ({ n }) => html`<b>${n}</b>` },
        {
          l: 'Остаток',
          r: (supply) =>
            html`<span class="${isRunningOut(supply) && 'toned err'}">${supply.stock} ${supply.unit}</span>`,
          num: true,
        },
        { l: 'Минимум', r: ({ min, unit }) => `${min} ${unit}`, num: true },
        { l: '', r: (supply) => (isRunningOut(supply) ? orderButton(supply.n) : pill('Норма', 'ok')), num: true },
      ],
      SUPPLIES,
    ),
    { flush: true, sub: 'Mirel заказывает расходники сам, когда остаток ниже минимума' },
  );
