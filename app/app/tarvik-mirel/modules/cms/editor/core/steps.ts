import type { Transaction } from 'prosemirror-state';

/** Ctrl+Z takes back so many letters at once, and the rest of their last word. */
const AT_ONCE = 30;

/** Tells of each change whether Ctrl+Z takes it back by itself. All but letters that follow each other are. */
export function stepsApart(): (change: Transaction) => boolean {
  let [last, letters] = [0, 0];
  return ({ docChanged, before, doc, selection: { $head } }) => {
    if (!docChanged) return false;
    const grown = doc.content.size - before.content.size;
    const isFull = letters >= AT_ONCE && /\s$/.test($head.nodeBefore?.text ?? '');
    const goesOn = Math.abs(grown) === 1 && grown === last && !isFull;
    last = grown;
    letters = goesOn ? letters + 1 : 1;
    return !goesOn;
  };
}
