import {
  defaultKeymap,
  history,
  historyKeymap,
  indentWithTab,
  insertNewlineKeepIndent,
  isolateHistory,
  undo,
} from '@codemirror/commands';
import { syntaxHighlighting } from '@codemirror/language';
import { EditorState } from '@codemirror/state';
import { EditorView, type KeyBinding, keymap } from '@codemirror/view';
import { classHighlighter } from '@lezer/highlight';
import { queryLanguage } from './words.ts';

// Everything that writing code takes. It is large, so it comes only with the first look at a query.

export interface Surroundings {
  /** Name the field and what its keys do to those who listen. */
  attributes: Record<string, string>;
  /** The person wants to run the query. */
  run(): void;
  /** The query, if `isText`, or the cursor is no longer as it was. */
  changed(state: EditorState, isText: boolean): void;
}

/** After Escape, Tab leads out of the field until something else is pressed. */
const leave: KeyBinding = {
  key: 'Escape',
  run: (view) => {
    view.setTabFocusMode(Number.POSITIVE_INFINITY);
    return true;
  },
  // Elsewhere on the page it closes what is open.
  stopPropagation: true,
};

const begin = (doc: string, { attributes, run, changed }: Surroundings): EditorState =>
  EditorState.create({
    doc,
    extensions: [
      history(),
      keymap.of([
        leave,
        {
          key: 'Mod-Enter',
          run: () => {
            run();
            return true;
          },
        },
        { key: 'Enter', run: insertNewlineKeepIndent },
        indentWithTab,
        ...historyKeymap,
        ...defaultKeymap,
      ]),
      queryLanguage,
      syntaxHighlighting(classHighlighter),
      EditorView.lineWrapping,
      EditorView.contentAttributes.of(attributes),
      EditorView.updateListener.of(({ state, docChanged }) => changed(state, docChanged)),
    ],
  });

/** Puts a field to write in in place of an element with a query. With the `state` in which it was left, all steps back are there as well. */
export function openQuery(place: HTMLElement, surroundings: Surroundings, state?: EditorState) {
  const view = new EditorView({
    state: state ?? begin(place.textContent, surroundings),
    scrollTo: state && EditorView.scrollIntoView(state.selection.main),
  });
  place.replaceWith(view.dom);

  return {
    /** Writes another query in place of this one, which Ctrl+Z then brings back in one step. */
    replace(text: string) {
      const { doc } = view.state;
      if (doc.toString() !== text)
        view.dispatch({
          changes: { from: 0, to: doc.length, insert: text },
          selection: { anchor: 0 },
          annotations: isolateHistory.of('full'),
          scrollIntoView: true,
        });
      view.focus();
    },

    /** Brings back what such a text has replaced, if nothing has been written since. */
    takeBack(text: string) {
      if (view.state.doc.toString() !== text) return;
      undo(view);
      view.focus();
    },

    close: () => view.destroy(),
  };
}

export type Query = ReturnType<typeof openQuery>;
