import { chainCommands, joinTextblockBackward, joinTextblockForward } from 'prosemirror-commands';
import { redo, undo } from 'prosemirror-history';
import { liftListItem, sinkListItem, splitListItem } from 'prosemirror-schema-list';
import { type Command, NodeSelection, TextSelection, type Transaction } from 'prosemirror-state';
import { listDepth } from './formats.ts';
import type { ArticleSchema } from './schema.ts';

/** Adds an empty paragraph there, to write on in it. */
export function beginParagraph(tr: Transaction, at: number): Transaction {
  tr.insert(at, tr.doc.type.schema.nodes.paragraph.create());
  return tr.setSelection(TextSelection.create(tr.doc, at + 1)).scrollIntoView();
}

/** What keys do in an article beyond what they do in every text. */
export function keysOf({ nodes }: ArticleSchema): Record<string, Command> {
  const inner = sinkListItem(nodes.item);
  const outer = liftListItem(nodes.item);

  const isInList: Command = ({ selection: { $from } }) => listDepth($from) > 0;

  /** Enter in a caption goes on below the picture. */
  const leaveCaption: Command = ({ tr, selection: { $head } }, dispatch) => {
    if ($head.parent.type !== nodes.caption) return false;
    dispatch?.(beginParagraph(tr, $head.after(-1)));
    return true;
  };

  /** Backspace at the start of a caption selects the picture, and then deletes it. */
  const selectPicture: Command = ({ doc, tr, selection: { empty, $head } }, dispatch) => {
    if (!empty || $head.parent.type !== nodes.caption || $head.parentOffset) return false;
    dispatch?.(tr.setSelection(NodeSelection.create(doc, $head.before(-1))));
    return true;
  };

  /** Backspace takes an empty item out of its list, and also the first one. */
  const leaveList: Command = (state, dispatch) => {
    const { $cursor } = state.selection as TextSelection;
    if (!$cursor || $cursor.parentOffset || $cursor.node(-1).type !== nodes.item || $cursor.index(-1)) return false;
    return (!$cursor.parent.content.size || !$cursor.index(-2)) && outer(state, dispatch);
  };

  /** Joins a text with one in a list, or two items, without a bullet between them. The usual keys join all others. */
  const joinLines =
    (join: Command, side: 'Before' | 'After'): Command =>
    (state, dispatch, view) => {
      const { $cursor } = state.selection as TextSelection;
      const edge = $cursor?.[side === 'Before' ? 'before' : 'after']();
      if (!edge || state.doc.resolve(edge)[`node${side}`]?.isTextblock) return false;
      const joinLists = (tr: Transaction) => {
        const end = tr.selection.$head.after(1);
        const { nodeBefore, nodeAfter } = tr.doc.resolve(end);
        if (nodeBefore!.firstChild?.type === nodes.item && nodeBefore!.type === nodeAfter?.type) tr.join(end);
        dispatch!(tr);
      };
      return join(state, dispatch && joinLists, view);
    };

  const breakLine: Command = ({ tr }, dispatch) => {
    dispatch?.(tr.replaceSelectionWith(nodes.lineBreak.create()).scrollIntoView());
    return true;
  };

  const back = chainCommands(selectPicture, leaveList, joinLines(joinTextblockBackward, 'Before'));
  const forth = joinLines(joinTextblockForward, 'After');

  return {
    'Mod-z': undo,
    'Mod-y': redo,
    'Shift-Mod-z': redo,
    Enter: chainCommands(leaveCaption, splitListItem(nodes.item)),
    'Shift-Enter': breakLine,
    Backspace: back,
    'Mod-Backspace': back,
    Delete: forth,
    'Mod-Delete': forth,
    // In a list Tab never leads out of the text, so nobody leaves it by one step too many.
    Tab: chainCommands(inner, isInList),
    'Shift-Tab': outer,
  };
}
