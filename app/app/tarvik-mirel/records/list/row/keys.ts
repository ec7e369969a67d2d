import { $, $$ } from '#kit';
import { onKey } from '#shell';
import { ENT } from '../../descriptor/registry.ts';
import { xOpen } from '../../engine/open-record.ts';
import { can } from '../../engine/rights.ts';
import { xForm } from '../../form/form.ts';
import { XVOPT } from '../options.ts';
import { xvRefresh } from '../refresh.ts';
import { xl } from '../state.ts';
import { createHere } from '../toolbar/tools.ts';
import { xAskDelete } from './delete.ts';

/** Moves the focus to the record that many places further. */
function step(el: HTMLElement, by: number): void {
  const all = $$('[data-x][data-id]', el.closest('.xv') ?? el.parentElement!);
  all[all.indexOf(el) + by]?.focus();
}

type Key = (el: HTMLElement, type: string, id: string) => unknown;

const next: Key = (el) => step(el, 1);
const previous: Key = (el) => step(el, -1);

/** What keys do while the focus is on a row or card, by their place on the keyboard. */
const KEYS: Record<string, Key | undefined> = {
  ArrowDown: next,
  KeyJ: next,
  ArrowUp: previous,
  KeyK: previous,
  Enter: (_, type, id) => xOpen(type, id),
  KeyE: (_, type, id) => xForm(type, id),
  Delete: (_, type, id) => xAskDelete(type, id),
  Space(_, type, id) {
    const { sel } = xl(type);
    if (!sel.delete(id)) sel.add(id);
    xvRefresh(type);
  },
};

document.addEventListener('keydown', (event) => {
  const el = event.target as HTMLElement;
  const { x, id } = el.dataset ?? {};
  const act = x && id && KEYS[event.code];
  if (!act || event.ctrlKey || event.metaKey || event.altKey) return;
  event.preventDefault();
  act(el, x, id);
});

/** The type of the first list on the screen, or of what stands there in place of a list. */
const firstList = (): string | undefined => $('#view [data-xv]')?.dataset.xv;

onKey('Slash', () => $<HTMLInputElement>('#view .find input')?.select());

onKey('KeyN', () => {
  const type = firstList();
  if (type && can(type, 'create') && !ENT[type]!.noCreate && !XVOPT[type]?.noCreate) createHere(type);
});
