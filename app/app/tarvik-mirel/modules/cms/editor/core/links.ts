import type { EditorState } from 'prosemirror-state';

/** The selection together with the links that it touches, and where the first of them leads. */
export function linkAround({ schema, doc, selection: { from, to, empty } }: EditorState) {
  const links: { href: string; from: number; to: number }[] = [];
  doc.nodesBetween(from, to, (block, at) => {
    if (!block.isTextblock) return;
    block.forEach((node, offset) => {
      const href = schema.marks.link.isInSet(node.marks)?.attrs.href;
      const start = at + 1 + offset;
      const before = links.at(-1);
      if (before && before.to === start && before.href === href) before.to += node.nodeSize;
      else if (href) links.push({ href, from: start, to: start + node.nodeSize });
    });
  });
  // A cursor also touches the link before or behind it.
  const reach = empty ? 1 : 0;
  const touched = links.filter((one) => one.from < to + reach && one.to > from - reach);
  return {
    href: touched[0]?.href,
    from: Math.min(from, touched[0]?.from ?? from),
    to: Math.max(to, touched.at(-1)?.to ?? to),
  };
}
