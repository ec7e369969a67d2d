import { type Markup, seg } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { listAction } from '../refresh.ts';
import { type Mode, xl } from '../state.ts';

/** How the list is displayed now. What the type can't show becomes a table. */
export function modeNow(type: string): Mode {
  const { card, status } = ENT[type]!;
  const { mode } = xl(type);
  return (mode === 'cards' && card) || (mode === 'board' && status) ? mode : 'table';
}

export function modesHTML(type: string): Markup | false {
  const { card, status, board } = ENT[type]!;
  const modes = [
    ['table', '', 'list'] as const,
    ...(card ? [['cards', '', 'grid'] as const] : []),
    ...(status && board !== false ? [['board', '', 'kanban'] as const] : []),
  ];
  return modes.length > 1 && seg(modes, modeNow(type), 'xlMode', { t: type });
}

listAction(
  'xlMode',
  (list, el) => {
    list.mode = el.dataset.v as Mode;
  },
  'keep',
);
