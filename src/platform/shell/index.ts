import { App } from '@capacitor/app'
import { Capacitor } from '@capacitor/core'
import { Badge } from '@capawesome/capacitor-badge'
import { app } from '@/platform/app'
import { systemBack } from '@/platform/pages/stack'
import { plugInShell } from './ports'
import { shellSettings } from './settings'

/**
 * Makes the app know the phone whose shell it runs in. To be called before anything reads `app`.
 * Whether it is in front the page itself is told, as in a browser.
 */
export function prepareShell(settings: typeof shellSettings) {
  Object.assign(shellSettings, settings)
  Object.assign(app, {
    platform: Capacitor.getPlatform() as typeof app.platform,
    isDesktop: false,
    channel: settings.channel,
    quit: () => void App.exitApp().catch(console.warn),
    toBackground: () => void App.minimizeApp().catch(console.warn),
    setBadge: (count: number) => void setBadge(count).catch(console.warn),
  } satisfies Partial<typeof app>)
  plugInShell()
  if (app.platform !== 'android') return
  App.addListener('backButton', systemBack)
  // The shell ends a full screen as soon as it begins. Without it a film fills the window.
  Reflect.deleteProperty(Element.prototype, 'requestFullscreen')
}

/** To set it an iPhone would ask for the right to nothing but numbers, and could not ask for notifications any more. */
async function setBadge(count: number) {
  if ((await Badge.checkPermissions()).display === 'granted') await Badge.set({ count })
}
