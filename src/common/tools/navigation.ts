import { app } from '@/platform/app'
import { pages } from '@/platform/pages/stack'

const ways = {
  navigateTo: pages.push,
  redirectTo: pages.replace,
  reLaunch: pages.relaunch,
  switchTab: pages.switchTab,
  navigateBack: () => pages.back(),
}

/**
 * Opens a page by its short path: "module_my/order" is `/pages/module_my/order`, and a single word stands
 * for a page in a folder of its own name. The query is added as it is given, with its "?".
 */
export function openUrl(shortPath: string, query: string | number = '', way: keyof typeof ways = 'navigateTo') {
  if (shortPath === 'back') back()
  else if (shortPath) {
    const path = shortPath.includes('/') ? shortPath : `${shortPath}/${shortPath}`
    ways[way]?.(`/pages/${path}${query}`)
  }
}

/** On the first page the browser's own history knows what lies beneath. */
export function back() {
  if (pages.stack.length > 1) pages.back()
  else if (app.platform === 'web') history.back()
}
