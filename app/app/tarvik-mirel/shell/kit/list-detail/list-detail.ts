import { A } from '../actions/registry.ts';
import { $, $$ } from '../basics/dom.ts';
import { last } from '../basics/lists.ts';
import { aboutItem } from '../controls/about-item.ts';
import { ibtn } from '../controls/buttons.ts';
import { type Data, data, html, type Markup, type Piece } from '../markup/html.ts';
import { POP } from '../overlays/popover.ts';

export interface Pane {
  /** What it shows. This stands above a pane that has no head of its own. */
  title: string;
  head?: Piece;
  /** What stays in sight above a body that scrolls. */
  above?: Piece;
  body: Piece;
  foot?: Piece;
}

export interface ListDetail {
  /** The lines of its body are `choice`s. */
  list: Pane;
  /** What the list is narrowed down to. With another filter it begins at its top. */
  filter?: string;
  /** The id of the item that is open. */
  open: string | undefined;
  detail: Pane;
  /** More about the item. */
  side?: Pane | false;
}

const headOf = ({ title, head }: Pane): Markup => html`<div>${head ?? html`<h3>${title}</h3>`}</div>`;

const restOf = ({ above, body, foot }: Pane, attrs?: Markup): Markup =>
  html`${above && html`<div class="above">${above}</div>`}<div class="body" ${attrs}>${body}</div>${foot && html`<footer>${foot}</footer>`}`;

/** A button that is there while the pane that it leads to is out of sight. */
const way = (cls: 'back' | 'ahead', to: Pane): Markup =>
  ibtn(cls === 'back' ? 'chevl' : 'chevr', 'showPane', to.title, { cls: `ghost sm ${cls}` });

/**
 * A list with the open item beside it, in the height that the screen has left. Where there isn't room for all panes,
 * they slide: the side takes turns with the list, and in a narrow window each takes the whole width.
 */
export function listDetail(id: string, { list, filter, open = '', detail, side }: ListDetail): Markup {
  const about = (pane: string, inside: Markup) =>
    aboutItem(`${id}:${open}:${pane}`, inside, html`class="pane" tabindex="-1"`);
  return html`<div class="list-detail" id="${id}"><sliding-panes>
    <section class="pane" tabindex="-1">
      <header>${headOf(list)}</header>
      ${restOf(list, html`role="group" tabindex="0" aria-label="${list.title}"${data({ id: filter })}`)}
    </section>
    ${about('detail', html`<header>${way('back', list)}${headOf(detail)}${side && way('ahead', side)}</header>${restOf(detail)}`)}
    ${side && about('side', html`<header>${way('back', detail)}${headOf(side)}</header>${restOf(side)}`)}
  </sliding-panes></div>`;
}

/** A line of the list, with the action that opens its item. The arrows lead from one to the next, and Tab out of the list. */
export const choice = (inside: Piece, action: Data, open: boolean): Markup =>
  html`<button type="button" class="item choice ${open && 'on'}" tabindex="-1"${open && html` aria-current="true"`}${data(action)}>${inside}</button>`;

/** Slides a pane into sight. */
const slideTo = (pane: HTMLElement): void => pane.parentElement!.scrollTo({ left: pane.offsetLeft });

customElements.define(
  'sliding-panes',
  class extends HTMLElement {
    connectedCallback(): void {
      // A side that comes to an item which is already open has been asked for.
      const watch = new MutationObserver((changes) => {
        const added = changes.flatMap(({ addedNodes }) => [...addedNodes]);
        const [, detail, side] = $$('.pane', this);
        if (added.includes(side) && !added.includes(detail)) slideTo(side);
      });
      watch.observe(this, { childList: true });

      // Where there is less room, the pane that the person is at stays in sight, and otherwise the item beside the list.
      // With more room the list comes back to it.
      let isBeside = false;
      const fit = new ResizeObserver(() => {
        const [list, detail] = $$('.pane', this);
        const focused = $('.pane:focus-within', this);
        const was = isBeside;
        isBeside = detail.offsetLeft < this.clientWidth;
        const isBack = isBeside && !focused?.matches('.pane + .pane + .pane');
        const at = isBack ? list : (focused ?? (was && detail));
        const left = at ? at.offsetLeft - this.scrollLeft : 0;
        if (at && (left < 0 || left >= this.clientWidth)) this.scrollTo({ left: at.offsetLeft, behavior: 'instant' });
      });
      fit.observe(this);
    }
  },
);

A.showPane = (button) => {
  const { previousElementSibling: back, nextElementSibling: ahead } = button.closest('.pane')!;
  const pane = (button.matches('.back') ? back : ahead) as HTMLElement;
  slideTo(pane);
  pane.focus({ preventScroll: true });
};

// Where the list takes the whole width, whoever opens an item goes on to it.
document.addEventListener(
  'click',
  ({ target }) => {
    const list = (target as Element).closest('.choice')?.closest<HTMLElement>('.pane');
    const detail = list?.nextElementSibling as HTMLElement | null;
    if (detail && detail.offsetLeft >= detail.parentElement!.clientWidth) slideTo(detail);
  },
  true,
);

/** Escape leads from an item back to its line in the list, unless it closes something that lies above. */
document.addEventListener(
  'keydown',
  (event) => {
    const pane = (event.target as Element).closest('.pane + .pane');
    if (event.key !== 'Escape' || !pane || POP) return;
    event.stopPropagation();
    const list = $('.pane', pane.parentElement!)!;
    slideTo(list);
    ($('[aria-current]', list) ?? $('[role=group]', list))!.focus({ preventScroll: true });
  },
  true,
);

/** The arrows lead along the lines of a list, and Down from the search above to the first that was found. */
document.addEventListener('keydown', (event) => {
  const from = event.target as Element;
  const isSearch = event.key === 'ArrowDown' && from.matches('.pane:first-child .find input');
  const list = isSearch ? $('[role=group]', from.closest('.pane')!) : from.closest('.pane > [role=group]');
  if (!list || event.ctrlKey || event.altKey || event.metaKey) return;
  const lines = $$('.choice', list);
  const at = lines.indexOf(from as HTMLElement);
  const first = lines.find((line) => line.ariaCurrent) ?? lines[0];
  const [up, down] = at < 0 ? [first, first] : [lines[at - 1], lines[at + 1]];
  const next = { ArrowUp: up, ArrowDown: down, Home: lines[0], End: last(lines) }[event.key];
  if (!next) return;
  event.preventDefault();
  next.focus({ preventScroll: true });
  next.scrollIntoView({ block: 'nearest' });
});
