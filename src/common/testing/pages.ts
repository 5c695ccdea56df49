import { type App, createApp, defineComponent, h } from 'vue'
import { isTab, type PagePath, routes, tabs } from '@/common/routes'
import PageStack from '@/platform/pages/PageStack.vue'
import { pages, type Query, startPages } from '@/platform/pages/stack'

/** The real stack with all pages of the app. Each of them is blank unless `load` brings what draws it. */
export const startBlankPages = (load: Parameters<typeof startPages>[0]['load'] = () => undefined) =>
  startPages({ routes, tabs: tabs.map((tab) => ({ ...tab, selectedIcon: '' })), load, onFailure() {} })

let app: App | undefined

/** Opens a page that only uses what is given, above the home tab, and resolves to what came of it. */
export async function openPageWith<Made>(
  path: PagePath,
  use: () => Made,
  { query, draw = () => h('div') }: { query?: Query; draw?: () => ReturnType<typeof h> } = {},
) {
  let made: Made | undefined
  const page = defineComponent({
    setup() {
      made = use()
      return draw
    },
  })
  // A stack that an earlier test has left behind would open once more.
  history.replaceState(null, '', '#')
  await startBlankPages((asked) => (asked === path ? Promise.resolve({ default: page }) : undefined))
  // The pages of the last test end before anything is drawn anew.
  if (app) await pages.relaunch('pages/home/home')
  app?.unmount()
  app = createApp(PageStack)
  app.mount(document.body.appendChild(document.createElement('div')))
  await pages.relaunch('pages/home/home')
  await (isTab(path) ? pages.switchTab(path) : pages.push(path, query))
  return made as Made
}
