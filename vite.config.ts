import { defineConfig, type Plugin } from 'vite';
import { viteSingleFile } from 'vite-plugin-singlefile';

/**
 * What the page imports only once it is needed, as in `await import('./core.ts')`, travels in its file as text: the
 * start neither reads nor runs it. Such a part shares no code with the rest of the page.
 */
const laterParts = (): Plugin => ({
  name: 'later-parts',
  enforce: 'post',
  outputOptions: (options) => ({ ...options, codeSplitting: true }),
  generateBundle(_, bundle) {
    const chunks = Object.values(bundle).filter((file) => file.type === 'chunk');
    const page = chunks.find(({ isEntry }) => isEntry)!;
    for (const part of chunks) {
      if (part === page) continue;
      if (!part.isDynamicEntry || part.imports.length)
        this.error(`The page and a part that it loads later share code: ${part.moduleIds.join(', ')}`);
      const address = `data:text/javascript;base64,${Buffer.from(part.code).toString('base64')}`;
      page.code = page.code.replace(`./${part.fileName}`, address);
      delete bundle[part.fileName];
    }
  },
});

export default defineConfig({
  root: 'app/app/tarvik-mirel',
  plugins: [viteSingleFile(), laterParts()],
  build: { outDir: '../../../dist/page', emptyOutDir: true, target: 'chrome130', modulePreload: false },
});
