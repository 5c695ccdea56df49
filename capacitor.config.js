// What the shells for Android and iOS are told. Capacitor's command line reads it, under a Node of its own (`scripts/phone.ts`).
import { loadEnv } from 'vite'

const settings = loadEnv('production', import.meta.dirname)

export const appId = settings.VITE_APP_PACKAGE || 'app.velqa'
export const appName = 'Velqa'
export const webDir = 'dist'
export const backgroundColor = '#f8f8f8'

const onBoth = [
  '@capacitor-community/media',
  '@capacitor-community/privacy-screen',
  '@capacitor/app',
  '@capacitor/filesystem',
  '@capacitor/share',
  '@capawesome/capacitor-badge',
  '@capgo/capacitor-wechat',
  'capacitor-native-settings',
  'capacitor-plugin-jpush',
]

export const android = {
  includePlugins: [
    ...onBoth,
    '@capacitor-community/file-opener',
    '@capacitor/file-transfer',
    '@capawesome-team/capacitor-android-battery-optimization',
  ],
}

export const ios = {
  includePlugins: [...onBoth, '@capawesome/capacitor-apple-sign-in', 'cordova-plugin-purchase'],
}

export const plugins = {
  JPush: { appKey: settings.VITE_PUSH_KEY ?? '', channel: settings.VITE_CHANNEL ?? '', debugMode: false },
  // Pages that keep their content from the screen's pictures say so themselves.
  PrivacyScreen: { enable: false },
  SystemBars: { style: 'LIGHT', initialViewportFitValueHint: 'cover' },
}
