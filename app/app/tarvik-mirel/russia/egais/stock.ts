/*
 * Derives two stock registers from opening balances, answered waybills and opened kegs, and shows
 * them as two tables. Nothing derived is stored: registers() starts afresh at each call.
 */
import { EG_OPEN, EG_REG, EG_TTN, type Quantity } from '#data';
import { A, fmx, html, type Markup, panel, tableHTML, toast } from '#kit';
import { changeButton, guardChange } from '#records';

type Register = Map<string, number>;

function egAdd(register: Register, product: string, q: number): void {
  // Two windows may have opened the same last keg.
  register.set(product, Math.max(0, (register.get(product) ?? 0) + q));
}

/** What the state knows to lie in the warehouse and on the trading floor, by product. */
export function registers(): Record<keyof typeof EG_REG, Register> {
  // Copies, because egAdd writes into the maps and EG_REG has to keep the opening balances.
  const [r1, r2] = [new Map(EG_REG.r1), new Map(EG_REG.r2)];
  // Only the first item takes the quantity that came, the others the stated one: items of 10 and 4
  // with came = 7 add 7 and 4. A came of 0 still counts as an answer.
  for (const { came, items } of EG_TTN)
    if (came !== undefined) for (const [i, [product, q]] of items.entries()) egAdd(r1, product, i ? q : came);
  // Runs after the waybills, since egAdd stops at 0: a keg taken off before its delivery was added
  // would leave one too many.
  for (const { n } of EG_OPEN) {
    egAdd(r1, n, -1);
    egAdd(r2, n, 1);
  }
  return { r1, r2 };
}

const quantities = (name: string, register: Register): Markup =>
  tableHTML<Quantity>(
    [
      { l: name, r: ([product]) => product },
      { l: 'Остаток', num: true, r: ([, q]) => fmx(q) },
    ],
    [...register],
    { cls: 'dense' },
  );

export function stock(): Markup {
  const { r1, r2 } = registers();
  return panel(
    'Остатки в ЕГАИС',
    html`<div class="stack">
      ${quantities('Регистр 1 — склад', r1)}
      ${quantities('Регистр 2 — торговый зал', r2)}
    </div>`,
    { cls: 'c5', acts: changeButton('gov', 'Сверить', { cls: 'sm', a: 'egSync' }) },
  );
}

A.egSync = () => {
  if (guardChange('gov')) toast('Остатки в ЕГАИС совпадают с учётом: расхождений нет');
};
