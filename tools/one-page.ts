import { readdirSync } from 'node:fs';
import { basename, resolve, sep } from 'node:path';
import { type OutputChunk, rolldown } from 'rolldown';
import { type DevEnvironment, normalizePath, type Plugin } from 'vite';

const PAGE = resolve('app/app/tarvik-mirel');
const TESTS = resolve('tests') + sep;
/** The file that holds the code of all modules. Each module itself only starts its part of it, and exports from there. */
const ALL = /\/all-modules\.[\w-]+\.js\b/;

const RUNNER = /node_modules|__vitest_browser__|@vite|@id/;
const FOREVER = 'max-age=31536000, immutable';

/** Lets the large file take the modules that it imports later from itself, where each would cost a request. */
function joined(all: OutputChunk, chunks: OutputChunk[]): string {
  const modules = new Map(chunks.map((chunk) => [chunk.fileName, chunk]));
  return all.code.replace(/\bimport\("\.\/(.+?)"\)/g, (asked, name) => {
    const { code, exports } = modules.get(name)!;
    const start = /^([\w$]+)\(\);$/m.exec(code)?.[1];
    const [taken] = /^import .+/m.exec(code) ?? [''];
    const names = new Map([...taken.matchAll(/([\w$]+) as ([\w$]+)/g)].map(([, there, here]) => [here, there]));
    if (!start || ![start, ...exports].every((one) => names.has(one))) return asked;
    const parts = exports.map((one) => `get ${one}() { return all.${names.get(one)}; }`);
    return `import("./${all.fileName}").then((all) => (all.${names.get(start)}(), { ${parts} }))`;
  });
}

/** The modules of the page, by their paths, as the tests get them. */
async function bundle(styles: DevEnvironment): Promise<Map<string, Pick<OutputChunk, 'code' | 'map'>>> {
  const files = readdirSync(PAGE, { recursive: true, encoding: 'utf8' }).map(normalizePath);
  const modules = files.filter((name) => /(?<!\.d)\.ts$/.test(name));
  const build = await rolldown({
    input: Object.fromEntries(modules.map((name) => [name, resolve(PAGE, name)])),
    platform: 'browser',
    checks: { ineffectiveDynamicImport: false },
    preserveEntrySignatures: 'strict',
    transform: { define: { 'import.meta.env.DEV': 'true' } },
    plugins: [
      {
        name: 'styles',
        load: {
          filter: { id: /\.css(\?raw|\?inline)?$/ },
          async handler(id) {
            const isText = id.includes('?');
            const { code } = (await styles.transformRequest(normalizePath(isText ? id : `${id}?inline`)))!;
            const add = 'document.head.appendChild(document.createElement("style")).textContent =';
            return { code: isText ? code : code.replace('export default', add), moduleType: 'js' };
          },
        },
      },
    ],
  });
  const { output } = await build.generate({
    // Relative to this folder, the source map names the files.
    dir: PAGE,
    sourcemap: true,
    // A module runs only once a test, or what that imports, asks for it.
    strictExecutionOrder: true,
    entryFileNames: '[name]',
    chunkFileNames: 'all-modules.[hash].js',
    codeSplitting: { groups: [{ name: 'all', test: /./ }] },
  });
  await build.close();
  const chunks = output.filter((file) => file.type === 'chunk');
  return new Map(
    chunks.map((chunk) => {
      const code = chunk.isEntry ? chunk.code : joined(chunk, chunks);
      return [resolve(PAGE, chunk.fileName), { code, map: chunk.map }];
    }),
  );
}

/** Gives the page to its tests in one file instead of more than a thousand, and anew after each change of it. */
export function onePage(): Plugin {
  let client: DevEnvironment;
  let built: ReturnType<typeof bundle> | undefined;
  const find = async (file: string) => {
    built ??= bundle(client);
    return (await built).get(resolve(file));
  };
  return {
    name: 'one-page',
    enforce: 'pre',
    // The large file isn't Vite's.
    config: () => ({ server: { preTransformRequests: false } }),
    configureServer({ environments, middlewares }) {
      client = environments.client;
      middlewares.use(({ url }, response, next) => {
        // Each test file would ask again whether any of the runner's own files has changed.
        if (RUNNER.test(url!)) {
          const set = response.setHeader.bind(response);
          response.setHeader = (name, value) => set(name, name === 'Cache-Control' ? FOREVER : value);
        }
        next();
      });
      // Vite would take its time to look for imports in the large file.
      middlewares.use(async ({ url }, response, next) => {
        if (!ALL.test(url!)) return next();
        const module = await client.moduleGraph.ensureEntryFromUrl(url!);
        const found = await find(module.id!);
        // The page has changed since, and its tests are about to run again.
        if (!found) return next();
        const { code, map } = found;
        // By this, errors are shown with their places in the sources.
        module.transformResult = { code, map: map as never };
        response.setHeader('Content-Type', 'text/javascript');
        response.setHeader('Cache-Control', FOREVER);
        response.end(code);
      });
    },
    configureVitest({ vitest }) {
      vitest.vite.watcher.on('all', (_, file) => {
        // Tests aren't part of the page.
        if (resolve(file).startsWith(TESTS)) return;
        built = undefined;
        client.moduleGraph.invalidateAll();
      });
    },
    resolveId: {
      filter: { id: ALL },
      handler: (id) => normalizePath(resolve(PAGE, basename(id))),
    },
    load: {
      filter: { id: /\.ts$/ },
      async handler(id) {
        const module = await find(id);
        return module && { code: module.code, moduleType: 'js' };
      },
    },
  };
}
