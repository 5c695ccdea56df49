import { defineConfig } from '@playwright/test'
import { findBrowser, WINDOWLESS } from './scripts/browser'

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  // For a busy machine, which also gets a second try; the summary names such a test as flaky.
  timeout: 40_000,
  expect: { timeout: 10_000 },
  retries: process.env.CI ? 1 : 0,
  use: {
    actionTimeout: 10_000,
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    permissions: ['microphone', 'camera', 'clipboard-read', 'clipboard-write'],
    trace: 'on-first-retry',
    launchOptions: {
      executablePath: await findBrowser(WINDOWLESS),
      args: [
        '--use-fake-device-for-media-stream',
        '--use-fake-ui-for-media-stream',
        '--allow-loopback-in-peer-connection',
      ],
    },
  },
})
