import { defineConfig } from 'vite';
import { viteSingleFile } from 'vite-plugin-singlefile';

/** The page, built as one file that holds its styles, fonts and icons and also runs straight from disk. */
export default defineConfig({
  root: 'app/app/tarvik-mirel',
  plugins: [viteSingleFile()],
  build: { outDir: '../../../dist/page', emptyOutDir: true, target: 'chrome130', modulePreload: false },
});
