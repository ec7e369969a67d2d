import { liveTick } from '#shell';
import { drawn } from './command-center/page.ts';

/** What a tick changes on the page: texts and attributes, each with its value before and after. */
function changesOfTick(): ((after: boolean) => void)[] {
  const observer = new MutationObserver(() => {});
  observer.observe(document, { subtree: true, characterDataOldValue: true, attributeOldValue: true });
  liveTick();
  return observer.takeRecords().map(({ target, attributeName, oldValue }) => {
    const place = attributeName ? (target as Element).getAttributeNode(attributeName) : target;
    const values = [oldValue, place?.nodeValue ?? null];
    return (after) => {
      if (place) place.nodeValue = values[Number(after)];
    };
  });
}

const changes = changesOfTick();
let after = true;

export async function ours() {
  liveTick();
  await drawn();
}

/** Writes just what has changed. */
export async function plain() {
  after = !after;
  for (const change of changes) change(after);
  await drawn();
}
