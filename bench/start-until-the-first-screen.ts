// From the page's first script to its first drawn screen, against the browser drawing the finished screen as a page
// without scripts, in the same styles.
import { END, load, PAGE } from './start/page.ts';

await load(PAGE);
const { documentElement } = frames[0].document;
documentElement.querySelector('[type=module]')!.remove();
const finished = `<!doctype html>${documentElement.outerHTML}<script>${END}</script>`;

export const ours = () => load(PAGE);
export const plain = () => load(finished);
