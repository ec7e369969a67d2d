import { readdirSync } from 'node:fs';
import { chromium } from 'playwright';
import { createServer } from 'vite';
import { needBrowser } from './browser.mjs';

// Measures in a real browser how long our way of doing something takes against the plain way. Each file in bench/
// is one measurement: it exports `ours` and `plain`. Below 1 ours is faster. Ratios hold on any machine, times don't.
// A way of which only a part counts returns the milliseconds that this part took.

const ROUNDS = 31;

const server = await createServer({ logLevel: 'error', server: { port: 0 } });
await server.listen();
const address = server.resolvedUrls?.local[0];
// Frames come as soon as they are drawn, not sixty times a second, except where people's own time counts.
const folders = { bench: ['--disable-frame-rate-limit', '--disable-gpu-vsync'], 'bench/in-real-time': [] };

for (const [folder, args] of Object.entries(folders)) {
  const browser = await chromium.launch({ executablePath: await needBrowser(), args });
  for (const file of readdirSync(folder).filter((name) => name.endsWith('.ts'))) {
    const page = await browser.newPage({ viewport: { width: 1440, height: 900 } });
    await page.route('**/empty', (route) => route.fulfill({ contentType: 'text/html', body: '<!doctype html>' }));
    await page.route('**/built', (route) => route.fulfill({ path: 'dist/page/index.html' }));
    const inspector = await page.context().newCDPSession(page);
    await inspector.send('Performance.enable', { timeDomain: 'threadTicks' });
    // For how many milliseconds the page has worked so far. Other programs that take the processor don't count.
    await page.exposeFunction('worked', async () => {
      const { metrics } = await inspector.send('Performance.getMetrics');
      return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? 0);
    });
    await page.goto(`${address}empty`);
    const ratio = await page.evaluate(compare, { file: `/@fs/${process.cwd()}/${folder}/${file}`, rounds: ROUNDS });
    console.log(`${ratio.toFixed(2)}  ${file.replace('.ts', '').replaceAll('-', ' ')}`);
    await page.close();
  }
  await browser.close();
}
await server.close();

/**
 * Runs in the page: both ways in turns, and the median of their ratios.
 * @param {{ file: string, rounds: number }} options
 */
async function compare({ file, rounds }) {
  /** @type {{ ours(): unknown, plain(): unknown }} */
  const { ours, plain } = await import(file);
  const time = async (/** @type {() => unknown} */ run, /** @type {number} */ times) => {
    let total = 0;
    for (let i = 0; i < times; i++) {
      const start = performance.now();
      const part = await run();
      total += typeof part === 'number' ? part : performance.now() - start;
    }
    return total;
  };
  // The browser's clock is coarse, so a sample takes at least ten milliseconds.
  let times = 1;
  while (Math.min(await time(ours, times), await time(plain, times)) < 10) times *= 2;
  const ratios = [];
  for (let i = 0; i < rounds; i++) ratios.push((await time(ours, times)) / (await time(plain, times)));
  return ratios.sort((a, b) => a - b)[rounds >> 1];
}
