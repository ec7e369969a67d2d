import { type NodeSpec, Schema } from 'prosemirror-model';
import { bulletList, listItem, orderedList } from 'prosemirror-schema-list';

const heading = (level: number) => ({ tag: `h${level}`, attrs: { level: Math.min(level, 3) } });

/** What stands in an article. All else that is pasted leaves its text behind, without its looks. */
const nodes = {
  doc: { content: 'block+' },
  paragraph: {
    group: 'block',
    content: 'inline*',
    parseDOM: [{ tag: 'p' }],
    toDOM: () => ['p', 0],
  },
  heading: {
    group: 'block',
    content: 'inline*',
    attrs: { level: { default: 1 } },
    defining: true,
    parseDOM: [1, 2, 3, 4, 5, 6].map(heading),
    toDOM: ({ attrs: { level } }) => [`h${level}`, 0],
  },
  /** One paragraph of a quote. Those that follow each other look like one quote. */
  quote: {
    group: 'block',
    content: 'inline*',
    defining: true,
    parseDOM: [
      { tag: 'blockquote:not(:has(p, li, h1, h2, h3))' },
      { tag: 'blockquote p:not(li *)', priority: 60 },
      { tag: 'blockquote', skip: true },
    ],
    toDOM: () => ['blockquote', 0],
  },
  bullets: { ...bulletList, group: 'block', content: 'item+' },
  numbers: { ...orderedList, group: 'block', content: 'item+' },
  item: { ...listItem, content: 'block+' },
  /** The style sheet draws the picture itself. */
  picture: {
    group: 'block',
    content: 'caption',
    isolating: true,
    parseDOM: [{ tag: 'figure' }],
    toDOM: () => ['figure', 0],
  },
  caption: { content: 'inline*', parseDOM: [{ tag: 'figcaption' }], toDOM: () => ['figcaption', 0] },
  text: { group: 'inline' },
  lineBreak: {
    group: 'inline',
    inline: true,
    selectable: false,
    linebreakReplacement: true,
    parseDOM: [{ tag: 'br' }],
    toDOM: () => ['br'],
  },
} satisfies Record<string, NodeSpec>;

/** The parts of an article. `linkTo` says where a link may lead: to the address that it returns, or nowhere. */
export const articleSchema = (linkTo: (address: string) => string | undefined) =>
  new Schema({
    nodes,
    marks: {
      link: {
        attrs: { href: {} },
        inclusive: false,
        parseDOM: [
          {
            tag: 'a[href]',
            getAttrs(a) {
              const href = linkTo(a.getAttribute('href')!);
              return href !== undefined && { href };
            },
          },
        ],
        toDOM: ({ attrs: { href } }) => ['a', { href }, 0],
      },
      bold: {
        parseDOM: [
          { tag: 'strong' },
          // Some programs wrap all that they copy in a `b` that isn't bold.
          { tag: 'b', getAttrs: (b) => b.style.fontWeight !== 'normal' && null },
          { style: 'font-weight', getAttrs: (weight) => /^(bold|bolder|[6-9]00)$/.test(weight) && null },
        ],
        toDOM: () => ['strong', 0],
      },
      italic: { parseDOM: [{ tag: 'i, em' }, { style: 'font-style=italic' }], toDOM: () => ['em', 0] },
      underline: {
        // Links are underlined anyway.
        parseDOM: [{ tag: 'a u', skip: true }, { tag: 'u' }, { style: 'text-decoration=underline' }],
        toDOM: () => ['u', 0],
      },
    },
  });

export type ArticleSchema = ReturnType<typeof articleSchema>;
