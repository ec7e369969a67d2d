import { gzipSync } from 'node:zlib';
import { defineConfig, type Plugin } from 'vite';
import { viteSingleFile } from 'vite-plugin-singlefile';

/**
 * What the page imports only once it is needed, as in `await import('./core.ts')`, travels in its file as packed text:
 * the start neither reads nor runs it. Such a part shares no code with the rest of the page.
 */
const laterParts = (): Plugin => ({
  name: 'later-parts',
  apply: 'build',
  enforce: 'post',
  resolveId: {
    order: 'pre',
    // Both editors know the keys by this small package, so each of them brings its own copy.
    filter: { id: /^w3c-keyname$/ },
    async handler(id, importer) {
      const found = await this.resolve(id, importer, { skipSelf: true });
      return found && { ...found, id: `${found.id}?for=${importer}` };
    },
  },
  outputOptions: (options) => ({ ...options, codeSplitting: true }),
  generateBundle(_, bundle) {
    const chunks = Object.values(bundle).filter((file) => file.type === 'chunk');
    const page = chunks.find(({ isEntry }) => isEntry)!;
    for (const part of chunks) {
      if (part === page) continue;
      const { fileName, isDynamicEntry, imports, moduleIds, code } = part;
      if (!isDynamicEntry || imports.length)
        this.error(`The page and a part that it loads later share code: ${moduleIds.join(', ')}`);
      const packed = gzipSync(code).toString('base64');
      const call = `import(\`./${fileName}\`)`;
      if (!page.code.includes(call)) this.error(`${fileName} isn't called as expected`);
      page.code = page.code.replace(call, () => `(self["${fileName}"] ??= (${unpack})("${packed}"))`);
      delete bundle[fileName];
    }
  },
});

/** Runs in the page. */
async function unpack(packed: string): Promise<unknown> {
  const { body } = await fetch(`data:;base64,${packed}`);
  const code = await new Response(body!.pipeThrough(new DecompressionStream('gzip'))).text();
  return import(URL.createObjectURL(new Blob([code], { type: 'text/javascript' })));
}

export default defineConfig({
  root: 'app/app/tarvik-mirel',
  plugins: [viteSingleFile(), laterParts()],
  build: { outDir: '../../../dist/page', emptyOutDir: true, target: 'chrome130', modulePreload: false },
});
