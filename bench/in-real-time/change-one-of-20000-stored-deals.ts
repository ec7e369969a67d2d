// The longest time for which a change among 20 000 stored deals keeps the page busy, against the 50 ms that nobody feels.
import { load, PAGE } from '../start/page.ts';
import { storeDeals } from '../start/stored.ts';

await storeDeals(20_000);

await load(PAGE, '#crm.deals');
const page = frames[0].document;
page.querySelector<HTMLElement>('[data-x=deal]')!.click();

/** Waits until a change is stored, and tells for how long nothing else could happen meanwhile. */
async function longestTask(): Promise<number> {
  const { port1, port2 } = new MessageChannel();
  const end = performance.now() + 500;
  let [longest, last] = [0, performance.now()];
  while (last < end) {
    await new Promise((resolve) => {
      port1.onmessage = resolve;
      port2.postMessage(0);
    });
    const now = performance.now();
    longest = Math.max(longest, now - last);
    last = now;
  }
  return longest;
}

export function ours(): Promise<number> {
  const buttons = [...page.querySelectorAll('button')];
  // The deal is won, and that is taken back.
  buttons.findLast(({ textContent }) => /^\s*(Отметить выигранной|Отменить)\s*$/.test(textContent))!.click();
  return longestTask();
}

export const plain = () => 50;
