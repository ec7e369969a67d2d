import { gzipSync } from 'node:zlib';
import { minifySync, type Plugin, type Rolldown, transformWithOxc } from 'vite';

// The page is one file that also runs from the disk. Its script stands there as it is. The parts that it imports later
// travel as text, which the start neither reads nor runs. Asked for, such a part becomes a script and is there at once.
// What only those parts import is packed as well, and has to be awaited.
//
// Scripts that stand in a page can't import from each other. So each says at its end what it exports, and looks up what it
// takes from another one each time in `self.parts`.

declare global {
  interface Window {
    /** What each part exports that has run. */
    parts: Record<string, object>;
    /** What a part exports. */
    part(name: string): object;
    /** The same for a packed one. */
    unpacked(name: string): Promise<object>;
  }
}

const nameOf = (file: string): string => file.replace('.js', '').replace(/\W/g, '_');

/** "a as b,c" as pairs of names: that before the word, and that after it. */
const pairs = (list: string): [string, string][] =>
  list.split(',').map((one) => {
    const [first, second = first] = one.split(' as ');
    return [first, second];
  });

/** The code of a part, joined in our way to those that are there `atOnce` and to the packed ones; and what it needs. */
async function joined(
  { fileName, code }: Rolldown.OutputChunk,
  atOnce: Set<string>,
): Promise<{ code: string; needs: string[] }> {
  const taken: Record<string, string> = {};
  const needs: string[] = [];
  const free = code
    .replace(/import(?:{([^}]*)}from)?["'`]\.\/([^"'`]+)["'`];/g, (_, list: string | undefined, file: string) => {
      needs.push(nameOf(file));
      for (const [name, here] of list ? pairs(list) : []) taken[here] = `self.parts.${nameOf(file)}.${name}`;
      return '';
    })
    .replace(
      /import\(["'`]\.\/([^"'`]+)["'`]\)(\.then\(([\w$]+)=>\3(\.[\w$]+)\))?/g,
      (_, file: string, then = '', _name, group = '') =>
        atOnce.has(file) ? `self.part("${nameOf(file)}")${group}` : `self.unpacked("${nameOf(file)}")${then}`,
    );
  const { code: whole } = await transformWithOxc(free, fileName, { define: taken, sourcemap: false });
  const small = minifySync(fileName, whole, { module: true }).code;
  const told = small.replace(/export{([^}]*)};?$/, (_, list: string) => {
    const getters = pairs(list).map(([here, outside]) => `get ${outside}(){return ${here}}`);
    return `self.parts.${nameOf(fileName)}={${getters}};`;
  });
  return { code: told, needs };
}

/** Runs in the page, before its script. */
function prepare(): void {
  const standing = (name: string) => document.getElementById(`part-${name}`)!;
  self.parts = {};
  self.part = (name) => {
    if (!self.parts[name]) {
      const { dataset, textContent } = standing(name);
      for (const need of dataset.needs!.match(/\w+/g) ?? []) self.part(need);
      document.head.append(Object.assign(document.createElement('script'), { textContent }));
    }
    return self.parts[name];
  };
  self.unpacked = async (name) => {
    if (!self.parts[name]) {
      const { body } = await fetch(`data:;base64,${standing(name).textContent}`);
      standing(name).textContent = await new Response(body!.pipeThrough(new DecompressionStream('gzip'))).text();
    }
    return self.part(name);
  };
}

const inScript = (code: string): string => code.replaceAll('</script', '<\\/script');

export const oneFile = (): Plugin => ({
  name: 'one-file',
  apply: 'build',
  enforce: 'pre',
  config: () => ({
    build: {
      assetsInlineLimit: () => true,
      chunkSizeWarningLimit: Number.POSITIVE_INFINITY,
      cssCodeSplit: false,
      modulePreload: false,
    },
  }),
  // Around every import Vite puts a promise that waits for its styles, which all stand in the page.
  load: {
    filter: { id: /vite.preload-helper/ },
    handler: () => 'export const __vitePreload = (load) => load();',
  },
  generateBundle: {
    order: 'post',
    async handler(_, bundle) {
      let styles = '';
      let script = '';
      let parts = '';
      const html = bundle['index.html'] as Rolldown.OutputAsset;
      const files = Object.values(bundle).filter((file) => file !== html);
      const chunks = files.filter((file) => file.type === 'chunk');
      const atOnce = new Set(
        chunks.flatMap(({ isEntry, imports, dynamicImports }) => (isEntry ? [...imports, ...dynamicImports] : imports)),
      );
      for (const file of files) {
        delete bundle[file.fileName];
        if (file.type === 'asset') {
          styles += file.source;
          continue;
        }
        const { code, needs } = await joined(file, atOnce);
        if (file.isEntry) {
          script = code;
          continue;
        }
        const part = `(()=>{"use strict";${code}})()`;
        const text = atOnce.has(file.fileName) ? inScript(part) : gzipSync(part).toString('base64');
        parts += `<script type="text/part" id="part-${nameOf(file.fileName)}" data-needs="${needs.join(' ')}">${text}</script>\n`;
      }
      // Told the encoding by the first character, the browser doesn't look for it in the whole text.
      html.source = `\uFEFF${html.source}`
        .replace(/<script type="module".*<\/script>/, () => `<script>(${prepare})()</script>`)
        .replace(/<link rel="stylesheet".*>/, () => `<style>${styles}</style>`)
        .replace('</body>', () => `<script type="module">${inScript(script)}</script>\n${parts}</body>`);
    },
  },
});
