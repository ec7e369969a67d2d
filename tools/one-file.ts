import { gzipSync } from 'node:zlib';
import { minifySync, type Plugin, type Rolldown, transformWithOxc } from 'vite';

// The page is one file that also runs from the disk. Its script stands there as it is. What comes later, by `late` or
// `await import(…)`, travels as packed text, which the start neither reads nor runs; it becomes a script once it is needed.
//
// Scripts that stand in a page can't import from each other. So each says at its end what it exports, and looks up what it
// takes from another one each time in `self.parts`.

declare global {
  interface Window {
    parts: Record<string, unknown>;
    /** Every part says so at its end, with what it exports. */
    arrive(name: string, part: object): void;
    /** Brings a part, with those that it needs. */
    bring(name: string): Promise<unknown>;
  }
}

const nameOf = (file: string): string => file.replace('.js', '').replace(/\W/g, '_');

/** "a as b,c" as pairs of names: that before the word, and that after it. */
const pairs = (list: string): [string, string][] =>
  list.split(',').map((one) => {
    const [first, second = first] = one.split(' as ');
    return [first, second];
  });

/** The code of a part, joined to the others in our way, and the names of those that it needs. */
async function joined({ fileName, code }: Rolldown.OutputChunk): Promise<{ code: string; needs: string[] }> {
  const taken: Record<string, string> = {};
  const needs: string[] = [];
  const free = code
    .replace(/import(?:{([^}]*)}from)?["'`]\.\/([^"'`]+)["'`];/g, (_, list: string | undefined, file: string) => {
      needs.push(nameOf(file));
      for (const [name, here] of list ? pairs(list) : []) taken[here] = `self.parts.${nameOf(file)}.${name}`;
      return '';
    })
    .replace(/import\(["'`]\.\/([^"'`]+)["'`]\)/g, (_, file: string) => `self.bring("${nameOf(file)}")`);
  const { code: whole } = await transformWithOxc(free, fileName, { define: taken, sourcemap: false });
  const small = minifySync(fileName, whole, { module: true }).code;
  const told = small.replace(/export{([^}]*)};?$/, (_, list: string) => {
    const getters = pairs(list).map(([here, outside]) => `get ${outside}(){return ${here}}`);
    return `self.arrive("${nameOf(fileName)}",{${getters}});`;
  });
  return { code: told, needs };
}

/** Runs in the page, before its script. */
function prepare(): void {
  const awaited: Record<string, ((part: unknown) => void) | undefined> = {};
  const arrival = (name: string) =>
    new Promise((arrive) => {
      awaited[name] = arrive;
    });
  const coming: Record<string, Promise<unknown> | undefined> = { page: arrival('page') };
  const unpack = async (text: string): Promise<string> => {
    const { body } = await fetch(`data:;base64,${text}`);
    return new Response(body!.pipeThrough(new DecompressionStream('gzip'))).text();
  };
  const run = async (name: string): Promise<unknown> => {
    const { dataset, textContent } = document.getElementById(`part-${name}`)!;
    const needs = dataset.needs!.match(/\w+/g) ?? [];
    const [code] = await Promise.all([unpack(textContent), ...needs.map(self.bring)]);
    document.head.append(Object.assign(document.createElement('script'), { type: 'module', textContent: code }));
    return arrival(name);
  };
  self.parts = {};
  self.arrive = (name, part) => {
    self.parts[name] = part;
    awaited[name]?.(part);
  };
  self.bring = (name) => {
    coming[name] ??= run(name);
    return coming[name];
  };
}

const inScript = (code: string): string => code.replaceAll('</script', '<\\/script');

export const oneFile = (): Plugin => ({
  name: 'one-file',
  apply: 'build',
  config: () => ({
    build: {
      assetsInlineLimit: () => true,
      chunkSizeWarningLimit: Number.POSITIVE_INFINITY,
      cssCodeSplit: false,
      modulePreload: false,
    },
  }),
  generateBundle: {
    order: 'post',
    async handler(_, bundle) {
      let styles = '';
      let script = '';
      let parts = '';
      const html = bundle['index.html'] as Rolldown.OutputAsset;
      for (const file of Object.values(bundle)) {
        if (file === html) continue;
        delete bundle[file.fileName];
        if (file.type === 'asset') {
          styles += file.source;
          continue;
        }
        const { code, needs } = await joined(file);
        if (file.isEntry) script = code;
        else
          parts += `<script type="text/part" id="part-${nameOf(file.fileName)}" data-needs="${needs.join(' ')}">${gzipSync(code).toString('base64')}</script>\n`;
      }
      html.source = String(html.source)
        .replace(/<script type="module".*<\/script>/, () => `<script>(${prepare})()</script>`)
        .replace(/<link rel="stylesheet".*>/, () => `<style>${styles}</style>`)
        .replace('</body>', () => `<script type="module">${inScript(script)}</script>\n${parts}</body>`);
    },
  },
});
