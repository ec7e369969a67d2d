import { load, PAGE } from './page.ts';

/** From tools/bench.mjs: for how many milliseconds this page has worked so far. */
declare const worked: () => Promise<number>;

const second = () => new Promise((resolve) => setTimeout(resolve, 1000));

/** Shows a screen, and waits until all that follows a start is done. */
export async function rest(address: string): Promise<void> {
  await load(PAGE, address);
  for (let i = 0; i < 3; i++) await second();
}

/** For how many milliseconds of a second the page works. */
export async function work(): Promise<number> {
  const before = await worked();
  await second();
  return (await worked()) - before;
}
