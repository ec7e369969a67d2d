// A new window with 20 000 stored deals, until its first screen is drawn, against one with none.
import { DB_VER } from '#records/storage/kept.ts';
import { PAGE } from '../start/page.ts';
import { storeDeals } from '../start/stored.ts';

await storeDeals(20_000);

/** Opens a page in a window of its own and tells how long it took. */
async function open(page: string): Promise<number> {
  const address = URL.createObjectURL(
    new Blob([page.replace('parent.postMessage', 'opener.postMessage')], { type: 'text/html' }),
  );
  const start = performance.now();
  const opened = window.open(address, '_blank', 'popup,width=1440,height=900')!;
  await new Promise((resolve) => addEventListener('message', resolve, { once: true }));
  const took = performance.now() - start;
  opened.close();
  return took;
}

export const ours = () => open(PAGE);
export const plain = () => open(PAGE.replaceAll(`kolmo.db.${DB_VER}`, 'kolmo.none'));
