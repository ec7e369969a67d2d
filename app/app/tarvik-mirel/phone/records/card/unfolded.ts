import { btn, eachUser, html, type Markup, type Piece } from '#kit';
import { mkey, onRecord } from '#records';
import { mRender } from '../../shell/render.ts';

/** The parts of records' cards that the user has unfolded. They are so again on the way back. */
const unfolded = new Set<string>();

eachUser(() => unfolded.clear());

const keyOf = (type: string, id: string, part: string): string => `${mkey(type, id)}|${part}`;

/** Whether the user has unfolded that part of a record's card. */
export const isUnfolded = (type: string, id: string, part: string): boolean => unfolded.has(keyOf(type, id, part));

export const unfold = (type: string, id: string, part: string): unknown => unfolded.add(keyOf(type, id, part));

/** Unfolds a part of the card, or folds it again: `more` says what there is to see. */
export function foldBtn(type: string, id: string, part: string, more: Piece, less: Piece = 'Свернуть'): Markup {
  const isOpen = isUnfolded(type, id, part);
  return btn(isOpen ? less : more, {
    cls: 'ghost wide',
    a: 'mxOpenSec',
    data: { s: part },
    after: isOpen ? 'chevu' : 'chevd',
    attrs: html`aria-expanded="${String(isOpen)}"`,
  });
}

onRecord('mxOpenSec', (type, id, { dataset: { s = '' } }) => {
  if (!unfolded.delete(keyOf(type, id, s))) unfold(type, id, s);
  mRender();
});
