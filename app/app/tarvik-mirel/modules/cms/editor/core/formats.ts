import { setBlockType, toggleMark } from 'prosemirror-commands';
import { type MarkType, NodeRange, type NodeType, type ResolvedPos } from 'prosemirror-model';
import { wrapRangeInList } from 'prosemirror-schema-list';
import type { Command, EditorState, Transaction } from 'prosemirror-state';
import { liftTarget } from 'prosemirror-transform';
import type { ArticleSchema } from './schema.ts';

/** A look of the selected text that a button gives it and takes away again. */
export interface Format {
  toggle: Command;
  isOn(state: EditorState): boolean;
}

const ofLetters = (type: MarkType): Format => ({
  toggle: toggleMark(type, null, { removeWhenPresent: false }),
  isOn({ doc, storedMarks, selection: { empty, from, to, $from } }) {
    if (empty) return !!type.isInSet(storedMarks ?? $from.marks());
    let [some, all] = [false, true];
    doc.nodesBetween(from, to, (node) => {
      if (!node.text?.trim()) return;
      some = true;
      all &&= !!type.isInSet(node.marks);
    });
    return some && all;
  },
});

/** The selected paragraphs, headings and other blocks of text, each by its beginning. */
function blocksIn({ doc, selection: { from, to } }: EditorState): ResolvedPos[] {
  const blocks: ResolvedPos[] = [];
  doc.nodesBetween(from, to, (node, at) => {
    if (node.isTextblock) blocks.push(doc.resolve(at + 1));
  });
  return blocks;
}

function ofBlocks(type: NodeType, attrs?: { level: number }): Format {
  const turn = setBlockType(type, attrs);
  const back = setBlockType(type.schema.nodes.paragraph);
  return {
    toggle: (state, dispatch) => turn(state, dispatch) || back(state, dispatch),
    isOn: (state) => blocksIn(state).every(({ parent }) => parent.hasMarkup(type, attrs)),
  };
}

/** How deep the innermost list around a place lies; 0 where there is none. */
export function listDepth(place: ResolvedPos): number {
  let { depth } = place;
  while (depth && place.node(depth).type !== place.doc.type.schema.nodes.item) depth--;
  return depth && depth - 1;
}

/** Takes a block out of all lists around it, together with the inner lists of its line. */
function leaveLists(tr: Transaction, block: number): void {
  const start = tr.doc.resolve(tr.mapping.map(block));
  const depth = listDepth(start);
  if (!depth) return;
  const end = tr.doc.resolve(start.end(depth + 1) - 1);
  const rest = new NodeRange(start, end, depth + 1);
  const target = liftTarget(rest);
  if (target === null) return;
  tr.lift(rest, target);
  leaveLists(tr, block);
}

function ofLists(type: NodeType): Format {
  const listOf = (block: ResolvedPos) => block.node(listDepth(block));
  const isOn = (state: EditorState) => blocksIn(state).every((block) => listOf(block).type === type);
  return {
    isOn,
    toggle(state, dispatch) {
      const { tr } = state;
      const blocks = blocksIn(state);
      if (!isOn(state) && blocks.every(listDepth))
        for (const block of blocks) tr.setNodeMarkup(block.before(listDepth(block)), type);
      else {
        for (const { pos } of blocks) leaveLists(tr, pos);
        const { $from, $to } = tr.selection;
        if (!isOn(state)) wrapRangeInList(tr, $from.blockRange($to)!, type);
      }
      dispatch?.(tr);
      return true;
    },
  };
}

/** The looks by the names that the buttons carry. */
export const formatsOf = ({ marks, nodes }: ArticleSchema): Record<string, Format> => ({
  bold: ofLetters(marks.bold),
  italic: ofLetters(marks.italic),
  underline: ofLetters(marks.underline),
  h1: ofBlocks(nodes.heading, { level: 1 }),
  h2: ofBlocks(nodes.heading, { level: 2 }),
  quote: ofBlocks(nodes.quote),
  bullets: ofLists(nodes.bullets),
  numbers: ofLists(nodes.numbers),
});
