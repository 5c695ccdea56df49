import { reactive } from 'vue'
import type { Tab } from './route'

type Interceptor = (index: number) => unknown

export const tabBar = reactive({
  items: [] as (Tab & { badge: string })[],
  isGreyed: false,
  interceptor: null as Interceptor | null,
})

/** The tab bar at run time. */
export const tabs = {
  setText(index: number, text: string) {
    const tab = tabBar.items[index]
    if (tab) tab.text = text
  },
  /** An empty text removes the badge. */
  setBadge(index: number, text: string) {
    const tab = tabBar.items[index]
    if (tab) tab.badge = text
  },
  /** Asked at every tap; true keeps the tap from switching. */
  intercept(fn: Interceptor | null) {
    tabBar.interceptor = fn
  },
  /** A greyed bar takes no taps. */
  setGreyed(isGreyed: boolean) {
    tabBar.isGreyed = isGreyed
  },
}
