import { $$, stepTo } from '../basics/dom.ts';
import { type Data, data, html, type Markup, type Piece } from '../markup/html.ts';
import { ic, icIf } from '../markup/icons.ts';

/** A line of a menu: a separator, a small heading, or something to choose. */
export type MenuItem =
  | 'sep'
  | { head: Piece }
  | {
      label: Piece;
      /** A second, quieter line. */
      sub?: Piece;
      /** The action, with its arguments in `data`. With `keep` among them the menu stays open. */
      a?: string;
      data?: Data;
      disabled?: boolean;
      icon?: string;
      /** Stands in place of the icon: an avatar, a tile. */
      node?: Markup;
      /** Whether it is ticked, where it is one of several choices, or with `keep` a choice of its own. */
      check?: boolean;
      kbd?: string;
      danger?: boolean;
    };

function itemHTML(item: MenuItem): Markup {
  if (item === 'sep') return html`<hr>`;
  if ('head' in item) return html`<div class="head">${item.head}</div>`;
  const { check } = item;
  const role = check === undefined ? 'menuitem' : item.data?.keep ? 'menuitemcheckbox' : 'menuitemradio';
  return html`<button type="button" tabindex="-1" role="${role}"${check !== undefined && html` aria-checked="${String(check)}"`} class="${item.danger && 'danger'}"${data({ a: item.a ?? 'noop', ...item.data })}${item.disabled && html` disabled`}>
    ${item.node ?? icIf(item.icon)}
    <span class="grow">${item.label}${item.sub && html`<small>${item.sub}</small>`}</span>
    ${item.kbd && html`<kbd>${item.kbd}</kbd>`}${check && ic('check')}
  </button>`;
}

/** The content of a popover from which the user chooses one thing. */
export const menuHTML = (items: readonly MenuItem[]): Markup =>
  html`<div class="menu" role="menu">${items.map(itemHTML)}</div>`;

/** Up and Down move through a menu, Home and End jump to its ends. For Tab it is a single stop. */
document.addEventListener('keydown', (event) => {
  const menu = event.target instanceof Element && event.target.closest('.menu');
  if (!menu) return;
  const next = stepTo($$('button:enabled', menu), event.key, ['ArrowUp', 'ArrowDown']);
  if (!next) return;
  event.preventDefault();
  next.focus();
});
