import { defineConfig } from 'vitest/config';

const file = (path) => new URL(path, import.meta.url).pathname;

export default defineConfig({
  test: { testTimeout: 60_000, expect: { poll: { timeout: 20_000 } } }, // a busy machine draws late
  // Tests run in a browser; without this they get the package's build for Node.
  resolve: { alias: { '@sqlite.org/sqlite-wasm': file('node_modules/@sqlite.org/sqlite-wasm/dist/index.mjs') } },
  plugins: [
    {
      // The test server knows built workers by their plain names only, and expects its own helpers in them.
      name: 'app:workers',
      enforce: 'pre',
      resolveId(id) {
        return id.includes('?worker_file') ? this.resolve(id.split('?')[0]) : undefined;
      },
      transform(code, id) {
        if (!/\/worker-\w+\.js$/.test(id)) return undefined;
        return `self.__vitest_browser_runner__ = { wrapDynamicImport: (load) => load() };\n${code}`;
      },
    },
  ],
});
