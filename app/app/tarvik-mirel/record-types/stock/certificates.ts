import { type CERT_ST, type Certificate, RUCERT } from '#data';
import { dDiff } from '#kit';
import { forNow } from '#records';

/** Whether it allows to sell its goods today. */
const isInForce = ({ st, to }: Certificate): boolean => st !== 'stopped' && (dDiff(to) ?? 0) >= 0;

const wordsOf = (name: string): string[] => name.toLowerCase().split(/[\s,]+/);

/** The words with which names of goods begin that have documents, and whether any of these is in force. */
const papers = forNow(() => {
  const known = new Map<string, boolean>();
  for (const r of RUCERT) {
    const beginning = wordsOf(r.n).join(' ');
    known.set(beginning, known.get(beginning) || isInForce(r));
  }
  return known;
});

/** Whether something allows to sell goods that are called so; undefined where they have no documents. */
function isAllowed(name: string): boolean | undefined {
  const words = wordsOf(name);
  const found = words.flatMap((_, i) => papers().get(words.slice(0, i + 1).join(' ')) ?? []);
  return found.length ? found.includes(true) : undefined;
}

/** How a document stands today. One that is no longer in force has been replaced once its goods have another. */
export function certSt(r: Certificate): (typeof CERT_ST)[number][0] {
  if (isInForce(r)) return (dDiff(r.to) ?? 0) < 60 ? 'soon' : 'valid';
  if (isAllowed(r.n)) return 'replaced';
  return r.st === 'stopped' ? 'stopped' : 'expired';
}

/** Whether its goods may not be sold now. */
export const isBarred = (r: Certificate): boolean => ['expired', 'stopped'].includes(certSt(r));

/**
 * Whether nothing allows to sell goods any more: they are named by their document, or begin with its words. Goods without a
 * document need none.
 */
export const lacksPapers = ({ n, cert }: { n: string; cert?: string }): boolean =>
  isAllowed((cert && RUCERT.find(({ id }) => id === cert)?.n) || n) === false;
