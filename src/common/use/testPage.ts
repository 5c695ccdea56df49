import { type App, createApp, defineComponent, h } from 'vue'
import { type PagePath, routes, tabs } from '@/common/routes'
import PageStack from '@/platform/pages/PageStack.vue'
import { pages, type Query, startPages } from '@/platform/pages/stack'

let app: App | undefined

/** For unit tests: opens a page on the real stack that only uses what is given. Every other page is blank. */
export async function openPageWith<Made>(path: PagePath, use: () => Made, draw = () => h('div'), query?: Query) {
  let made: Made | undefined
  const page = defineComponent({
    setup() {
      made = use()
      return draw
    },
  })
  // A stack that an earlier test has left behind would open once more.
  history.replaceState(null, '', '#')
  await startPages({
    routes,
    tabs: tabs.map((tab) => ({ ...tab, selectedIcon: '' })),
    load: (asked) => (asked === path ? Promise.resolve({ default: page }) : undefined),
    onFailure: () => {},
  })
  // The pages of the last test end before anything is drawn anew.
  if (app) await pages.relaunch('pages/home/home')
  app?.unmount()
  app = createApp(PageStack)
  app.mount(document.body.appendChild(document.createElement('div')))
  await pages.relaunch('pages/home/home')
  await (tabs.some((tab) => tab.path === path) ? pages.switchTab(path) : pages.push(path, query))
  return made as Made
}
