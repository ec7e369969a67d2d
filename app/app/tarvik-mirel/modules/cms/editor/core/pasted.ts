import { Fragment, Slice } from 'prosemirror-model';
import type { EditorState } from 'prosemirror-state';
import { listDepth } from './formats.ts';

/** A line of a list in an office program, which is a paragraph there: "mso-list:l0 level2 lfo1". */
const LINE = /mso-list:\s*\w+ level(\d)/;

/** The bullet or number that such a line begins with. */
const SIGN = '[style*="mso-list:Ignore"]';

/** What others have remarked on the text, and the signs that lead there. */
const REMARKS = '[style*="mso-element:comment"], .MsoCommentReference, .msocomanchor';

/** Paragraphs that are headings by their class or by their place in the outline. */
const HEADING = /(?:heading|outline-level):?\s*([1-6])/i;

const styleOf = (el: Element): string => el.getAttribute('style') ?? '';

/** Gives an element another name. */
function rename(el: Element, name: string): void {
  const other = el.ownerDocument.createElement(name);
  other.append(...el.childNodes);
  el.replaceWith(other);
}

/** Makes lists of the paragraphs that an office program puts in their place. */
function buildLists(lines: Iterable<Element>): void {
  /** The lists around the last line, the innermost last. */
  let open: { level: number; list: Element }[] = [];
  for (const line of lines) {
    const level = Number(LINE.exec(styleOf(line))?.[1]);
    const sign = line.querySelector(SIGN);
    if (!level || !sign) continue;
    const label = sign.textContent.trim();
    const name = /^\(?[\p{L}\d.]+[.)]$/u.test(label) ? 'ol' : 'ul';
    sign.remove();

    if (open[0]?.list !== line.previousElementSibling) open = [];
    open = open.filter((outer) => outer.level < level || (outer.level === level && outer.list.localName === name));
    let list = open.at(-1)?.level === level ? open.at(-1)!.list : undefined;
    if (!list) {
      list = line.ownerDocument.createElement(name);
      const first = Number.parseInt(label, 10);
      if (first > 1) list.setAttribute('start', String(first));
      const outer = open.at(-1)?.list.lastElementChild;
      if (outer) outer.append(list);
      else line.before(list);
      open.push({ level, list });
    }
    const item = list.appendChild(line.ownerDocument.createElement('li'));
    item.append(line);
  }
}

/** The browser edition of that program wraps each line in a list of its own. This makes it a line as the others are. */
function unwrapLine(item: HTMLElement): void {
  const { ariaLevel, ariaPosinset = '1' } = item.dataset;
  const sign = item.ownerDocument.createElement('span');
  sign.setAttribute('style', 'mso-list:Ignore');
  sign.textContent = item.matches('ol > li') ? `${ariaPosinset}.` : '';
  const line = item.ownerDocument.createElement('div');
  line.setAttribute('style', `mso-list:l0 level${ariaLevel}`);
  let around: Element = item;
  while (around.matches('body * > *') && around.parentElement!.textContent.trim() === item.textContent.trim())
    around = around.parentElement!;
  around.replaceWith(line);
  line.append(sign, ...item.childNodes);
}

/** Makes a row of a table one line. */
function joinCells(row: HTMLTableRowElement): void {
  for (const part of row.querySelectorAll('p, div, br')) part.replaceWith(...part.childNodes, ' ');
  const line = row.ownerDocument.createElement('p');
  line.append(...[...row.cells].flatMap((cell, i) => [i ? ' | ' : '', ...cell.childNodes]));
  row.replaceWith(line);
}

/** Brings pasted markup into the form that an article has. What else it holds, the schema leaves out. */
export function tidy(html: string): string {
  // It comes from an article.
  if (html.includes('data-pm-slice')) return html;
  const { body } = new DOMParser().parseFromString(html, 'text/html');
  for (const remark of body.querySelectorAll(REMARKS)) remark.remove();
  for (const row of body.querySelectorAll<HTMLTableRowElement>('tr:not(:has(p + p, div + div, li, table, h1, h2, h3))'))
    joinCells(row);
  // Cells with more than a line in them stand below each other.
  for (const part of body.querySelectorAll('table, thead, tbody, tr, th, td')) rename(part, 'div');
  // Empty paragraphs are mere distance, and so are empty lines between others.
  for (const el of body.querySelectorAll('p, h1, h2, h3, h4, h5, h6')) if (!el.textContent.trim()) el.remove();
  for (const gap of body.querySelectorAll(':is(p, ul, ol, h1, h2, h3, h4) + br'))
    if (gap.previousSibling instanceof Element) gap.remove();
  for (const p of body.querySelectorAll('p')) {
    const [, level] = HEADING.exec(`${p.className} ${styleOf(p)} ${p.role}:${p.ariaLevel}`) ?? [];
    if (p.matches('.MsoTitle')) rename(p, 'h1');
    else if (level) rename(p, `h${level}`);
  }
  for (const item of body.querySelectorAll<HTMLElement>('li[data-aria-level]:only-child')) unwrapLine(item);
  buildLists(body.querySelectorAll('p, div'));
  // Headings keep their numbers, which blanks hold off there.
  for (const sign of body.querySelectorAll(SIGN)) sign.replaceWith(`${sign.textContent.trim()} `);
  for (const el of body.querySelectorAll<HTMLElement>('a [style]')) el.style.textDecoration = '';
  // Some programs end each line with a blank.
  return body.innerHTML.replace(/(&nbsp;)+(?=(<\/\w+>)*<\/(p|h\d|li)>)/g, '');
}

/** Several paragraphs that are pasted into a list, as items of it. */
export function asItems({ content, openStart, openEnd }: Slice, { schema, selection }: EditorState): Slice | undefined {
  const blocks = content.content;
  if (blocks.length < 2 || !listDepth(selection.$from) || !blocks.every((block) => block.isTextblock)) return;
  const items = blocks.map((block) => schema.nodes.item.create(null, block));
  return new Slice(Fragment.from(items), openStart + 1, openEnd + 1);
}
