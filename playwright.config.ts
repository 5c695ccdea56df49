import { defineConfig } from '@playwright/test'
import { findBrowser } from './scripts/browser'

export default defineConfig({
  testDir: 'e2e',
  fullyParallel: true,
  forbidOnly: Boolean(process.env.CI),
  timeout: 20_000,
  // A second try on a busy machine; the summary names the test as flaky.
  retries: process.env.CI ? 1 : 0,
  use: {
    viewport: { width: 375, height: 812 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    permissions: ['microphone', 'camera', 'clipboard-read', 'clipboard-write'],
    trace: 'on-first-retry',
    launchOptions: {
      executablePath: await findBrowser(),
      args: ['--use-fake-device-for-media-stream', '--allow-loopback-in-peer-connection'],
    },
  },
})
