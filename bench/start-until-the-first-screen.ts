// From the page's first script to its first drawn screen, against the browser drawing the finished screen as a page
// without scripts, in the same styles.
import { finished, load, PAGE } from './start/page.ts';

await load(PAGE);
const drawn = finished(frames[0].document);

export const ours = () => load(PAGE);
export const plain = () => load(drawn);
