import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { compileWhole } from './scripts/compileWhole.ts'
import { openWays } from './scripts/openWays.ts'
import { ownScripts } from './scripts/ownScripts.ts'
import { rpx } from './scripts/rpx.ts'
import { smallEntry } from './scripts/smallEntry.ts'
import { looseIcons, vantStyles } from './scripts/vantStyles.ts'
import { withoutDoubles } from './scripts/withoutDoubles.ts'

/**
 * Few files come faster than many: what the start needs is one, and so are what a tab needs, what other pages share, and
 * what belongs to forms, to people, to talks and to the log-in.
 */
const groups = [
  { name: 'start', test: /src.main\.ts$|rolldown.runtime/, priority: 1 },
  { name: 'tabs', test: /src.pages.(utterance|home.home)/, priority: 1 },
  // Where Capacitor has been loaded, the window takes itself for a phone's shell.
  { name: 'shared', test: /src.(common|platform(?!.shell)|components.(?!form|PaneTabs|SwitchRow))/, minShareCount: 4 },
  { name: 'forms', test: /vant|src.components.(form|PaneTabs|SwitchRow)/, minShareCount: 2 },
  {
    name: 'people',
    test: /src.(components.(CertificateGrid|FadingBar)|features.(calls.box.terms|evaluations|listeners|personal|posters|relations|reports|teenage|treeHole))/,
    minShareCount: 2,
  },
  { name: 'talk', test: /src.features.(calls|chat|coins|listenerChat|payment|phrases)/, minShareCount: 2 },
  {
    name: 'login',
    // The page with WeChat's code is no page of the app: from a common file it would bring all of it.
    test: /src.(components.form.PhoneField|features.login(?!.h5.scan)|platform.vendors.login)/,
    minShareCount: 2,
  },
]

export default defineConfig(({ mode }) => ({
  base: './',
  plugins: [
    vue(),
    vantStyles(),
    looseIcons(),
    compileWhole('start', 'tabs', 'people', 'shared', 'mind', 'personal', 'talk', 'chat'),
    withoutDoubles(),
    openWays(),
    ownScripts(),
    smallEntry(),
  ],
  // No component here, and none that we use of the kit, is written in options.
  define: { __VUE_OPTIONS_API__: 'false' },
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  css: { postcss: { plugins: [rpx()] } },
  build: {
    outDir: mode === 'standin' ? 'dist-standin' : 'dist',
    modulePreload: { polyfill: false },
    rolldownOptions: {
      input: ['index.html', 'hybrid/html/scan.html'],
      output: { codeSplitting: { groups } },
      // One of the vendors' packages for calls is written like that; in our own code the linter refuses it.
      checks: { eval: false },
    },
    target: 'es2022',
    chunkSizeWarningLimit: 1300,
  },
  test: {
    // A fresh world for every file, at a third of the effort of a fresh process.
    pool: 'vmThreads',
    restoreMocks: true,
    unstubGlobals: true,
    // For a busy machine.
    testTimeout: 20_000,
    hookTimeout: 20_000,
    projects: [
      {
        extends: true,
        test: {
          name: 'app',
          include: ['src/**/*.test.ts'],
          environment: 'happy-dom',
          setupFiles: 'src/common/testing/everyTest.ts',
        },
      },
      { extends: true, test: { name: 'service', include: ['{service,scripts}/**/*.test.ts'] } },
    ],
  },
}))
