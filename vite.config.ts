import { defineConfig } from 'vite';
import { oneFile } from './tools/one-file.ts';

export default defineConfig({
  root: 'app/app/tarvik-mirel',
  plugins: [oneFile()],
  build: {
    outDir: '../../../dist/page',
    emptyOutDir: true,
    target: 'chrome130',
    rolldownOptions: {
      checks: { ineffectiveDynamicImport: false },
      output: {
        entryFileNames: 'page.js',
        chunkFileNames: '[name].js',
        codeSplitting: {
          // The first that fits has a file, with all that it needs and earlier ones don't have.
          groups: [
            { name: 'start', tags: ['$initial'] },
            { name: 'editors', test: /modules.(bi.sql|cms.editor).core/ },
            { name: 'rest', test: /tarvik-mirel.(?!phone)/ },
            { name: 'phone', test: /tarvik-mirel/ },
          ],
        },
      },
    },
  },
});
