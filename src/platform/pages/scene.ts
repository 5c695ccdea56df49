import { computed, nextTick, shallowReactive, shallowRef } from 'vue'
import { app } from '@/platform/app'
import type { Page } from './life'
import type { Tab } from './route'

type Motion = 'push' | 'pop' | 'none'

/** So long people wait for a page without being told. */
const PATIENCE_MS = 250

/** The open pages, the top one last. A tab page is always the first. */
export const stack = shallowReactive<Page[]>([])
/** Tab pages that have been shown; they live until a relaunch. */
export const tabPages = shallowReactive(new Map<Tab['path'], Page>())

const motion = shallowRef<Motion>('none')
/** The page that is being fetched, so that a tap is answered before it comes. */
const opening = shallowRef<Page>()
const isOpeningLong = shallowRef(false)
/** Counts how often something else has come beneath people's fingers. */
const uncoverings = shallowRef(0)

/** What the views draw. */
export const scene = {
  motion,
  isOpeningLong,
  uncoverings,
  tabPages: computed(() => [...tabPages.values()]),
  pushedPages: computed(() => stack.filter((page) => !page.route.tab && page.isFetched.value)),
  isOnTab: computed(() => stack.length === 1 && stack[0]?.route.tab === true),
  selectedTab: computed(() => (opening.value?.route.tab ? opening.value : stack[0])?.path),
  title: computed(() => stack.at(-1)?.title.value),
  /** A tab page is covered by other tabs; the pages above cover all tabs at once. */
  isCovered: (page: Page) => (page.route.tab ? stack[0] : stack.at(-1)) !== page,
}

/** For a moment no page takes a tap: it was meant for what lay there before. */
export const shieldPages = () => void uncoverings.value++

/**
 * The one place that changes what is open. False, and nothing has happened, when the new top page did not come.
 * A relaunch closes the tab pages too. `record` tells the browser's history.
 */
export async function change(next: Page[], how: Motion, record: () => void | Promise<void>, isRelaunch = false) {
  const top = next.at(-1)
  if (!top || !(await fetchComponent(top))) return false

  const old = stack.at(-1)
  const fromTop = [...stack].reverse()
  const open = isRelaunch ? new Set([...fromTop, ...tabPages.values()]) : fromTop
  const closed = [...open].filter((page) => !next.includes(page) && (isRelaunch || !page.route.tab))
  for (const page of closed) page.unload()
  if (old !== top && old && !closed.includes(old)) old.hide()

  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
  motion.value = how
  // Tabs that follow each other answer at once.
  if (old && (isRelaunch || !old.route.tab || !top.route.tab)) shieldPages()
  if (isRelaunch) tabPages.clear()
  if (top.route.tab) tabPages.set(top.path, top)
  stack.splice(0, stack.length, ...next)
  if (top.isReady && app.isForeground) top.show()
  await Promise.all([nextTick(), record()])
  return true
}

let giveUp = () => {}

/** After a reload a page beneath comes only once somebody goes back to it. */
export const isUncovering = () => opening.value !== undefined && stack.includes(opening.value)

/** On a weak network a page may never come. True when a new one was on its way. */
export function cancelOpening() {
  const isNew = opening.value !== undefined && !isUncovering()
  giveUp()
  return isNew
}

async function fetchComponent(page: Page) {
  if (page.isFetched.value) return true
  opening.value = page
  const timer = setTimeout(() => {
    isOpeningLong.value = true
  }, PATIENCE_MS)
  const cancelled = new Promise<'cancelled'>((resolve) => {
    giveUp = () => resolve('cancelled')
  })
  try {
    const file = await Promise.race([page.fetch(page.path), cancelled])
    if (file === 'cancelled') return false
    page.component = file?.default
    page.isFetched.value = true
    return true
  } catch (error) {
    console.error(error)
    return false
  } finally {
    clearTimeout(timer)
    isOpeningLong.value = false
    opening.value = undefined
  }
}
