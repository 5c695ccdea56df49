import { fileURLToPath } from 'node:url'
import vue from '@vitejs/plugin-vue'
import { defineConfig } from 'vitest/config'
import { rpx } from './scripts/rpx.ts'
import { vantStyles } from './scripts/vantStyles.ts'

export default defineConfig(({ mode }) => ({
  base: './',
  plugins: [vue(), vantStyles()],
  resolve: { alias: { '@': fileURLToPath(new URL('src', import.meta.url)) } },
  css: { postcss: { plugins: [rpx()] } },
  build: {
    outDir: mode === 'standin' ? 'dist-standin' : 'dist',
    rolldownOptions: { input: ['index.html', 'hybrid/html/scan.html'] },
    target: 'es2022',
    chunkSizeWarningLimit: 900,
  },
  test: { environment: 'happy-dom', include: ['src/**/*.test.ts', 'service/**/*.test.ts'], restoreMocks: true },
}))
