import { defineConfig } from 'vite';

/** The window host. The script that prepares the page (`--mode preload`) has to be one file in the older format. */
export default defineConfig(({ mode }) => {
  const preload = mode === 'preload';
  return {
    logLevel: 'warn',
    // Packages load several times faster from one file than from their hundreds.
    ssr: { noExternal: true, external: ['electron'] },
    build: {
      ssr: true,
      outDir: '../dist/host',
      emptyOutDir: !preload,
      rolldownOptions: preload
        ? { input: 'app/model/preload.ts', output: { format: 'cjs', entryFileNames: 'preload.cjs' } }
        : { input: ['app/main.ts', 'app/model/browser.ts'] },
    },
  };
});
