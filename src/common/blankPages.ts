import { startPages } from '@/platform/pages/stack'
import { routes, tabs } from './routes'

/** For unit tests: the real stack with all pages of the app, each of them blank. */
export const startBlankPages = () =>
  startPages({
    routes,
    tabs: tabs.map((tab) => ({ ...tab, selectedIcon: '' })),
    load: () => undefined,
    onFailure() {},
  })
