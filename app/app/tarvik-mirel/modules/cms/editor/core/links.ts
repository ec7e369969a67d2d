import type { EditorState } from 'prosemirror-state';

/** The selection together with the link that it touches, and where that leads. */
export function linkAround({ schema, selection: { from, to, empty, $from } }: EditorState) {
  const links: { href: string; from: number; to: number }[] = [];
  $from.parent.forEach((node, offset) => {
    const href = schema.marks.link.isInSet(node.marks)?.attrs.href;
    const start = $from.start() + offset;
    const before = links.at(-1);
    if (before && before.to === start && before.href === href) before.to += node.nodeSize;
    else if (href) links.push({ href, from: start, to: start + node.nodeSize });
  });
  // A cursor also touches the link before or behind it.
  const reach = empty ? 1 : 0;
  const link = links.find((one) => one.from < to + reach && one.to > from - reach);
  return { href: link?.href, from: Math.min(from, link?.from ?? from), to: Math.max(to, link?.to ?? to) };
}
