/*
 * Offers a menu in which the columns of a list are shown, hidden and moved, and the density of its
 * rows is chosen. Every change goes through `set`, which updates the shared list state, stores it,
 * redraws the list and then the open menu, so that the menu is always drawn from the new state.
 */
import { A, btn, data, html, ibtn, type Markup, openPop, seg, setPop, toast } from '#kit';
import { xAllCols, xColDef, xCols } from '../pipeline/columns.ts';
import { xvRefresh } from '../refresh.ts';
import { type ListState, xl, xlSave } from '../state.ts';

/** The columns to choose from, those on show first, and how dense the rows stand. */
function menu(type: string): Markup {
  const shown = xCols(xl(type)).map(({ k }) => k);
  // The set keeps the first occurrence of a key, so the columns on show lead in their own order
  // and the hidden ones follow. That is why `i < shown.length` tells below whether a column is on
  // show.
  const lines = [...new Set([...shown, ...xAllCols(type)])].map((k, i) => {
    const { l } = xColDef(type, k);
    const move = (icon: string, title: string, by: number, end: boolean) =>
      ibtn(icon, 'xlColMove', title, {
        cls: 'ghost xs',
        s: 14,
        disabled: end,
        data: { t: type, k, v: by, keep: 1 },
        about: l,
      });
    const on = i < shown.length;
    return html`<div class="line" data-id="${k}">
      <label><input type="checkbox"${data({ ch: 'xlColT', t: type, k })}${on && html` checked`}>${l}</label>
      ${on && [move('chevu', 'Выше', -1, i === 0), move('chevd', 'Ниже', 1, i === shown.length - 1)]}
    </div>`;
  });
  const densities = [
    ['comfort', 'Обычная'],
    ['compact', 'Компактная'],
  ] as const;
  return html`<div class="xcols">
    <h4>Колонки</h4>
    <div class="ticks">${lines}</div>
    <h4>Плотность строк</h4>
    ${seg(densities, xl(type).dens, 'xlDens', { t: type, keep: 1 }, 'Плотность строк')}
    ${btn('Вернуть колонки по умолчанию', { a: 'xlColsReset', cls: 'ghost', data: { t: type } })}
  </div>`;
}

A.xlColsMenu = (button) => openPop(button, menu(button.dataset.t!), { w: 290 });

/** Shows the list in another way, and brings the open menu in line with it. */
function set(type: string, settings: Partial<Pick<ListState, 'cols' | 'dens'>>): void {
  Object.assign(xl(type), settings);
  xlSave(type);
  xvRefresh(type);
  setPop(menu(type));
}

A.xlColT = (box) => {
  const { t = '', k = '' } = box.dataset;
  const { checked } = box as HTMLInputElement;
  // The other columns keep their order, and a column that is ticked joins at the end.
  const others = xCols(xl(t)).flatMap((column) => (column.k === k ? [] : column.k));
  if (checked || others.length) set(t, { cols: checked ? [...others, k] : others });
  else {
    // Nothing is redrawn on this path, so the box has to be ticked again by hand.
    (box as HTMLInputElement).checked = true;
    toast('Должна остаться хотя бы одна колонка', 'warn');
  }
};

A.xlColMove = ({ dataset: { t = '', k = '', v } }) => {
  const cols = xCols(xl(t)).map((column) => column.k);
  const at = cols.indexOf(k);
  // The inner splice takes the column out before the outer one puts it back. Moving c up in a, b,
  // c: `at` is 2, a and b remain, and c goes in at 1, giving a, c, b.
  cols.splice(at + Number(v), 0, ...cols.splice(at, 1));
  set(t, { cols });
};

A.xlColsReset = ({ dataset: { t = '' } }) => set(t, { cols: null });

A.xlDens = ({ dataset: { t = '', v } }) => set(t, { dens: v === 'compact' ? v : 'comfort' });
