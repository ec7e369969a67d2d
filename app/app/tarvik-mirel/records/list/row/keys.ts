import { $, $$, DRAWER, POP, topModal } from '#kit';
import { onKey } from '#shell';
import { canCreate } from '../../form/body.ts';
import { xForm } from '../../form/form.ts';
import { createHere } from '../create.ts';
import { xvRefresh } from '../refresh.ts';
import { xSelect } from '../selection/selection.ts';
import { xl } from '../state.ts';
import { xAskDelete } from './delete.ts';

/** Moves the focus to the record that many places further. */
function step(el: HTMLElement, by: number): void {
  const all = $$('[data-x][data-id]', el.closest('[data-xv]') ?? el.parentElement!);
  all[all.indexOf(el) + by]?.focus();
}

type Key = (el: HTMLElement, type: string, id: string, event: KeyboardEvent) => unknown;

const next: Key = (el) => step(el, 1);
const previous: Key = (el) => step(el, -1);

/** What keys do while the focus is on a row or card, by their place on the keyboard. Enter opens it like any button. */
const KEYS: Record<string, Key | undefined> = {
  ArrowDown: next,
  KeyJ: next,
  ArrowUp: previous,
  KeyK: previous,
  KeyE: (_, type, id) => xForm(type, id),
  Delete: (_, type, id) => xAskDelete(type, id),
  /** Selects it in a list; anywhere else a card is a mere button. */
  Space(el, type, id, event) {
    if (!el.closest('.xv')) return el.click();
    xSelect(type, id, event);
    xvRefresh(type);
  },
};

document.addEventListener(
  'keydown',
  (event) => {
    const el = event.target as HTMLElement;
    const { x, id } = el.dataset ?? {};
    const act = x && id && KEYS[event.code];
    if (!act || event.ctrlKey || event.metaKey || event.altKey) return;
    event.preventDefault();
    event.stopPropagation();
    act(el, x, id, event);
  },
  true,
);

/** From a search, Down leads to the first record that was found, as it does from the list as a whole. */
document.addEventListener('keydown', (event) => {
  const from = event.target as HTMLElement;
  if (event.key !== 'ArrowDown' || !from.matches('.find input, .xv-body')) return;
  const first = $('[data-x][data-id]', from.closest('.xv, #view') ?? document);
  if (!first) return;
  event.preventDefault();
  first.focus();
});

/** Gives a key a meaning while nothing lies above the screen. With `typing` it also acts while the user types. */
export const screenKey = (key: string, act: () => void, typing = false): void =>
  onKey(key, () => POP || topModal() || DRAWER || act(), typing);

screenKey('Slash', () => {
  const search = $<HTMLInputElement>('#view .find input');
  search?.focus();
  search?.select();
});

/** Creates a record in the first list on the screen, or in what stands there in place of a list. */
screenKey('KeyN', () => {
  const type = $('#view [data-xv]')?.dataset.xv;
  if (type && canCreate(type) && !xl(type).options?.noCreate) createHere(type);
});
