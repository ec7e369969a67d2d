/*
 * Decides whether a list appears as a table, cards or a board, and draws the buttons that switch
 * between them. The chosen mode stays in the list state, and `modeNow` checks it against the type
 * each time it is asked.
 */
import { data, html, ic, type Markup } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import type { Mode } from '../options.ts';
import { listAction } from '../refresh.ts';
import { xl } from '../state.ts';

const MODES = [
  ['table', 'Таблица', 'list'],
  ['cards', 'Карточки', 'grid'],
  ['board', 'Доска', 'kanban'],
] as const;

/** How the list is displayed now. What the type can't show becomes a table. */
export function modeNow(type: string): Mode {
  const { card, status } = ENT[type]!;
  const { mode } = xl(type);
  // An empty mode, as when none was chosen, also ends as a table.
  return (mode === 'cards' && card) || (mode === 'board' && status) ? mode : 'table';
}

/**
 * A type that offers just the table gets false instead of buttons, as there is nothing to switch.
 */
export function modesHTML(type: string): Markup | false {
  const { card, status, board } = ENT[type]!;
  const offered = { table: true, cards: card, board: status && board !== false };
  const now = modeNow(type);
  const modes = MODES.filter(([mode]) => offered[mode]);
  return (
    modes.length > 1 &&
    html`<div class="seg" role="group" aria-label="Вид">${modes.map(([mode, label, icon]) => {
      const on = mode === now;
      return html`<button type="button" title="${label}" aria-label="${label}" aria-pressed="${String(on)}"
        class="${on && 'on'}"${data({ a: 'xlMode', t: type, v: mode })}>${ic(icon, 14)}</button>`;
    })}</div>`
  );
}

listAction(
  'xlMode',
  (list, el) => {
    list.mode = el.dataset.v as Mode;
  },
  'keep',
);
