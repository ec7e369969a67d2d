import { baseKeymap } from 'prosemirror-commands';
import { closeHistory, history } from 'prosemirror-history';
import { keydownHandler, keymap } from 'prosemirror-keymap';
import { DOMParser, DOMSerializer, type Slice } from 'prosemirror-model';
import { EditorState, NodeSelection } from 'prosemirror-state';
import { type EditorProps, EditorView } from 'prosemirror-view';
import { formatsOf } from './formats.ts';
import { beginParagraph, keysOf } from './keys.ts';
import { linkAround } from './links.ts';
import { asItems, tidy } from './pasted.ts';
import { type ArticleSchema, articleSchema } from './schema.ts';
import { stepsApart } from './steps.ts';

// Everything that writing takes. It is large, so it comes only when somebody opens an article, and knows nothing of the page.

export interface Surroundings {
  label: string;
  /** Where a link with this address may lead, if anywhere. */
  linkTo(address: string): string | undefined;
  /** The person wants to enter a link. */
  askLink(): void;
  /** The person pastes or drops a file, which an article can't hold. */
  refuseFile(): void;
  /** The text is no longer as it was. */
  changed(): void;
  /** Tells which looks the text has at the cursor. */
  show(looks: readonly string[]): void;
}

/** How far what is written stays from the edges of the window; the buttons cover the upper one. */
const MARGIN = { top: 96, bottom: 16, left: 0, right: 0 };

/**
 * Makes an element with an article a text to write in, and returns what can be done with that. With the `state` in which
 * the article was left, all steps back are there as well.
 */
export function openArticle(
  place: HTMLElement,
  { label, linkTo, askLink, refuseFile, changed, show }: Surroundings,
  state?: EditorState,
) {
  const schema = (state?.schema as ArticleSchema | undefined) ?? articleSchema(linkTo);
  const { paragraph, picture, caption } = schema.nodes;
  const formats = formatsOf(schema);
  const isStep = stepsApart();

  /** Does something that Ctrl+Z then takes back in one step, without what was typed before and after. */
  function apart(act: () => void): void {
    const cut = () => view.dispatch(closeHistory(view.state.tr));
    cut();
    act();
    cut();
    view.focus();
  }

  function toggle(look: string): boolean {
    apart(() => formats[look].toggle(view.state, view.dispatch));
    return true;
  }

  /** A click on a picture, but not on its caption, selects it. */
  const selectPicture: EditorProps['handleClickOn'] = (_, _at, node, at, { target }) => {
    if (node.type !== picture || target !== view.nodeDOM(at)) return false;
    view.dispatch(view.state.tr.setSelection(NodeSelection.create(view.state.doc, at)));
    return true;
  };

  /** A click below a picture that ends the article goes on writing there. */
  const writeBelow: EditorProps['handleClick'] = (_, _at, { clientY }) => {
    const { tr, doc } = view.state;
    if (doc.lastChild!.type !== picture || clientY < place.lastElementChild!.getBoundingClientRect().bottom)
      return false;
    view.dispatch(beginParagraph(tr, doc.content.size));
    return true;
  };

  /** Says where files belong, when somebody brings one and nothing else. */
  function refuse(data: DataTransfer | null, { size }: Slice): boolean {
    if (size || !data?.files.length) return false;
    refuseFile();
    return true;
  }

  const onKey = keydownHandler({
    ...keysOf(schema),
    'Mod-b': () => toggle('bold'),
    'Mod-i': () => toggle('italic'),
    'Mod-u': () => toggle('underline'),
    'Mod-k': () => {
      askLink();
      return true;
    },
  });

  const view = new EditorView(
    { mount: place },
    {
      state:
        state ??
        EditorState.create({
          doc: DOMParser.fromSchema(schema).parse(place, { preserveWhitespace: true }),
          plugins: [history(), keymap(baseKeymap)],
        }),
      attributes: {
        role: 'textbox',
        'aria-multiline': 'true',
        'aria-label': label,
        tabindex: '0',
        spellcheck: 'true',
        style: 'white-space: break-spaces',
      },
      scrollMargin: MARGIN,
      scrollThreshold: MARGIN,
      transformPastedHTML: tidy,
      handlePaste(_, { clipboardData }, slice) {
        const items = asItems(slice, view.state);
        if (items) view.dispatch(view.state.tr.replaceSelection(items).scrollIntoView());
        return !!items || refuse(clipboardData, slice);
      },
      handleDrop: (_, { dataTransfer }, slice) => refuse(dataTransfer, slice),
      handleDOMEvents: {
        // Elsewhere on the page files can't be dropped.
        dragover: (_, event) => event.stopPropagation(),
      },
      handleKeyDown(_, event) {
        const isDone = onKey(view, event);
        // Elsewhere on the page the same keys mean something else.
        if (isDone) event.stopPropagation();
        return isDone;
      },
      handleClick: writeBelow,
      handleClickOn: selectPicture,
      handleDoubleClickOn: selectPicture,
      dispatchTransaction(change) {
        if (isStep(change)) closeHistory(change);
        view.updateState(view.state.apply(change));
        tell();
        if (change.docChanged) changed();
      },
    },
  );

  function tell(): void {
    const looks = Object.keys(formats).filter((look) => formats[look].isOn(view.state));
    if (linkAround(view.state).href) looks.push('link');
    show(looks);
  }
  tell();

  return {
    toggle,
    state: () => view.state,

    /** The article as markup. */
    markup(): string {
      const all = document.createElement('div');
      all.append(DOMSerializer.fromSchema(schema).serializeFragment(view.state.doc.content));
      return all.innerHTML;
    },

    /** The address of the link at the cursor or in the selection. */
    link: () => linkAround(view.state).href,

    /** Makes the selected text a link, or no longer one. Where none is selected, the address stands there. */
    setLink(href?: string) {
      const { from, to } = linkAround(view.state);
      const link = href && schema.marks.link.create({ href });
      apart(() => {
        const { tr } = view.state;
        if (!link) tr.removeMark(from, to, schema.marks.link);
        else if (from < to) tr.addMark(from, to, link);
        else tr.replaceSelectionWith(schema.text(href.replace(/^(https?:\/\/|mailto:|tel:)/i, ''), [link]), false);
        view.dispatch(tr);
      });
    },

    /** Puts a picture below the article. */
    addPicture(words: string) {
      const { tr, doc } = view.state;
      const end = doc.content.size;
      apart(() => view.dispatch(tr.insert(end, picture.create(null, caption.create(null, schema.text(words))))));
      return view.nodeDOM(end) as HTMLElement;
    },

    /** Gives the first paragraph another text. Nothing comes back where there is no paragraph. */
    rewriteFirst(text: string) {
      const { tr, doc } = view.state;
      const places: number[] = [];
      doc.forEach((node, at) => {
        if (node.type === paragraph && node.content.size) places.push(at);
      });
      const [at] = places;
      if (at === undefined) return;
      const { content, textContent } = doc.nodeAt(at)!;
      if (textContent !== text)
        apart(() => view.dispatch(tr.replaceWith(at + 1, at + 1 + content.size, schema.text(text))));
      return view.nodeDOM(at) as HTMLElement;
    },

    close: () => view.destroy(),
  };
}

export type Article = ReturnType<typeof openArticle>;
