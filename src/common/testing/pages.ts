import { vi } from 'vitest'
import { type App, type Component, createApp, defineComponent, h } from 'vue'
import { isTab, type PagePath, routes, tabs } from '@/common/routes'
import { shared } from '@/common/shared'
import { tabIcons } from '@/common/tabIcons'
import PageStack from '@/platform/pages/PageStack.vue'
import { pages, type Query, startPages } from '@/platform/pages/stack'
import { tabBar } from '@/platform/pages/tabs'

/** What draws a page; all others are blank. */
let drawn: { path: PagePath; page: Component } | undefined
let app: App | undefined

/** The real stack with all pages of the app. */
export const startBlankPages = () =>
  startPages({
    routes,
    tabs: tabs.map((tab) => ({ ...tab, icon: tabIcons[tab.icon] })),
    load: (path) => (path === drawn?.path ? Promise.resolve({ default: drawn.page }) : undefined),
    has: () => true,
    isReplaced: async () => false,
    onFailure() {},
  })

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
  await closePages()
  drawn = { path, page }
  app = createApp(PageStack)
  Object.assign(app.config.globalProperties, shared)
  app.mount(document.body.appendChild(document.createElement('div')))
  await (isTab(path) ? pages.switchTab(path) : pages.push(path, query))
  return made as Made
}

/** Leaves the entry page alone, with nothing on the screen. */
export async function closePages() {
  drawn = undefined
  await pages.relaunch(tabBar.items[0].path as PagePath)
  app?.unmount()
  app = undefined
}

export const paths = () => pages.stack.map(({ path }) => path)

/** What is under way comes to rest, also on a busy machine, where several of its steps are due at once. */
export async function settled(ms = 5) {
  if (vi.isFakeTimers()) return void (await vi.advanceTimersByTimeAsync(ms))
  await pause(ms)
  for (let turn = 0; turn < 5; turn++) await pause(0)
}

const pause = (ms: number) => new Promise((done) => setTimeout(done, ms))
