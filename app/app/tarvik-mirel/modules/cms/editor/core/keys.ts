import { chainCommands } from 'prosemirror-commands';
import { redo, undo } from 'prosemirror-history';
import { liftListItem, sinkListItem, splitListItem } from 'prosemirror-schema-list';
import { type Command, NodeSelection, TextSelection } from 'prosemirror-state';
import { listDepth } from './formats.ts';
import type { ArticleSchema } from './schema.ts';

/** What keys do in an article beyond what they do in every text. */
export function keysOf({ nodes }: ArticleSchema): Record<string, Command> {
  const inner = sinkListItem(nodes.item);
  const outer = liftListItem(nodes.item);

  const isInList: Command = ({ selection: { $from } }) => listDepth($from) > 0;

  /** Enter in a caption goes on below the picture. */
  const leaveCaption: Command = ({ tr, selection: { $head } }, dispatch) => {
    if ($head.parent.type !== nodes.caption) return false;
    const below = $head.after(-1);
    tr.insert(below, nodes.paragraph.create());
    dispatch?.(tr.setSelection(TextSelection.create(tr.doc, below + 1)).scrollIntoView());
    return true;
  };

  /** Backspace at the start of a caption selects the picture, and then deletes it. */
  const selectPicture: Command = ({ doc, tr, selection: { empty, $head } }, dispatch) => {
    if (!empty || $head.parent.type !== nodes.caption || $head.parentOffset) return false;
    dispatch?.(tr.setSelection(NodeSelection.create(doc, $head.before(-1))));
    return true;
  };

  const breakLine: Command = ({ tr }, dispatch) => {
    dispatch?.(tr.replaceSelectionWith(nodes.lineBreak.create()).scrollIntoView());
    return true;
  };

  return {
    'Mod-z': undo,
    'Mod-y': redo,
    'Shift-Mod-z': redo,
    Enter: chainCommands(leaveCaption, splitListItem(nodes.item)),
    'Shift-Enter': breakLine,
    Backspace: selectPicture,
    // In a list Tab never leads out of the text, so nobody leaves it by one step too many.
    Tab: chainCommands(inner, isInList),
    'Shift-Tab': outer,
  };
}
