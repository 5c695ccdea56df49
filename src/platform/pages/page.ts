import { type InjectionKey, inject, onBeforeMount, onMounted, onUnmounted } from 'vue'
import { showModal } from '@/platform/messages'
import type { PagePath } from '@/platform/register'
import type { Read } from './address'
import type { Page } from './life'
import { type Address, type Asked, pages } from './stack'

export const pageKey: InjectionKey<Page> = Symbol('page')

/** The page that the calling component stands on. Whoever reads its query names it: `usePage<'pages/my/my'>()`. */
export function usePage<Path extends PagePath = never>() {
  const page = ownPage()
  const isTop = () => pages.top?.id === page.id
  return {
    id: page.id,
    path: page.path,
    /** A tab page that is opened again may get another one. */
    get query() {
      return page.query as Read<Path>
    },
    /** The text in the title bar. */
    title: page.title,
    /** False while the page is covered, another tab is chosen or the app is in the background. */
    visible: page.visible,
    isTop,

    // What follows an await opens through these: only while the page is on top. Whoever has gone on is left in peace.
    push: <To extends Address>(to: To, ...query: Asked<To>) =>
      isTop() ? pages.push(to, ...query) : Promise.resolve(false),
    replace: <To extends Address>(to: To, ...query: Asked<To>) =>
      isTop() ? pages.replace(to, ...query) : Promise.resolve(false),
    switchTab: <To extends Address>(to: To, ...query: Asked<To>) =>
      isTop() ? pages.switchTab(to, ...query) : Promise.resolve(false),
    /** The question ends with the page, without an answer. */
    showModal: (question: Parameters<typeof showModal>[0]) =>
      isTop() ? showModal({ ...question, signal: page.gone }) : Promise.resolve(undefined),

    scrollTop: () => page.scroller?.scrollTop ?? 0,
    scrollTo: (top: number, smooth = false) =>
      page.scroller?.scrollTo({ top, behavior: smooth ? 'smooth' : 'instant' }),
    /** Runs the refresh as if the page had been pulled down. */
    startPullDown: () => page.pullDown(),
    stopPullDown() {
      page.isPulledDown.value = false
    },
  }
}

/** Runs once, before the first render. */
export function onLoad(fn: (query: Record<string, string>) => void) {
  const page = ownPage()
  onBeforeMount(() => fn(page.query))
}

/** Runs at the first show, and whenever the page is seen again. */
export function onShow(fn: () => void) {
  const page = follow('show', fn)
  onMounted(() => page.isReady && page.visible.value && fn())
}

/** Runs once, after the first render and the first show. */
export function onReady(fn: () => void) {
  const page = follow('ready', fn)
  onMounted(() => page.isReady && fn())
}

/** Runs when the page is covered, another tab is chosen or the app goes to the background. */
export const onHide = (fn: () => void) => void follow('hide', fn)
/** Runs when the page is closed or replaced; a hide does not come before it. */
export const onUnload = (fn: () => void) => void follow('unload', fn)
export const onPullDown = (fn: () => void) => void follow('pullDown', fn)
export const onReachBottom = (fn: () => void) => void follow('reachBottom', fn)
export const onScroll = (fn: (top: number) => void) => void follow('scroll', fn)
/** Runs when the tab that is already selected is tapped. */
export const onTabTap = (fn: () => void) => void follow('tabTap', fn)
/** A system back asks first, whoever came last before the others; true keeps the page. A back by the app itself never asks. */
export const onBack = (fn: () => unknown) => void follow('back', fn)
/** An address that is typed, or followed from elsewhere into this window, asks first; true keeps the page on top. */
export const onTyped = (fn: () => unknown) => void follow('typed', fn)

function follow(...[name, fn]: Parameters<Page['on']>) {
  const page = ownPage()
  onUnmounted(page.on(name, fn))
  return page
}

/** What the runtime's own views see of the page. */
export function ownPage() {
  const page = inject(pageKey)
  if (!page) throw new Error('Only components that stand on a page can ask for it')
  return page
}
