import { defineConfig } from 'vite';
import { viteSingleFile } from 'vite-plugin-singlefile';

export default defineConfig({
  root: 'app/app/tarvik-mirel',
  plugins: [viteSingleFile()],
  build: { outDir: '../../../dist/page', emptyOutDir: true, target: 'chrome120' },
});
