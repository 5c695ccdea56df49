import type { Component } from 'vue'
import { app, followApp } from '@/platform/app'
import { dismissDialog } from '@/platform/messages'
import type { PagePath } from '@/platform/register'
import { type Address, type Asked, pageAddress, parseAddress } from './address'
import {
  findPlace,
  goBeforeOthers,
  isLanding,
  leaveBy,
  onTravel,
  type Saved,
  savedStack,
  shownAddress,
  takeLanding,
  takeLeft,
  travel,
  write,
} from './history'
import { Page } from './life'
import type { Route, Tab } from './route'
import { cancelOpening, change, isUncovering, stack, tabPages } from './scene'
import { tabBar } from './tabs'

export type { Address, Asked, Query } from './address'
export type PageEntry = Page['entry']

interface Site {
  routes: Record<string, Route>
  /** The first one is the app's entry page. */
  tabs: readonly Tab[]
  /** Fetches what draws a page. One without a file shows its title and an empty body. */
  load: (path: string) => Promise<{ default: Component }> | undefined
  /** Whether there is such a file. */
  has: (path: string) => boolean
  /** Whether pages cannot be fetched any more until the window starts anew. */
  isReplaced: () => Promise<boolean>
  /** Tells the person that a page could not be fetched. */
  onFailure: () => void
}

let site: Site
/** The place of the present entry among the app's, and that of the first one in the window's whole history. */
let at = 0
let start = 0
/** Pages of others lie between this one and the app's first. */
let isBehindOthers = false
/** Ids stay unique over reloads: the history remembers older ones. */
let lastId = Date.now()

export const pages = {
  /** Opens a page on top. False when the path is unknown or the page could not be fetched. */
  push<To extends Address>(to: To, ...query: Asked<To>) {
    const url = pageAddress(to, ...query)
    if (lastPush?.url === url) return lastPush.run
    if (admits?.(parseAddress(url).path as PagePath) === false) return Promise.resolve(false)
    const run = open(url, 'page', (page) => change([...stack, page], 'push', () => save('pushState', at + 1))).finally(
      () => {
        if (lastPush?.run === run) lastPush = undefined
      },
    )
    lastPush = { url, run }
    return run
  },

  /** Opens a page in place of the top one. */
  replace: <To extends Address>(to: To, ...query: Asked<To>) =>
    open(pageAddress(to, ...query), 'page', (page) =>
      change([...stack.slice(0, -1), page], 'none', () => save('replaceState')),
    ),

  /** Closes every page, tab pages too, and opens this one. */
  relaunch: <To extends Address>(to: To, ...query: Asked<To>) =>
    open(pageAddress(to, ...query), 'any', (page) => beginWith(page, 'none', true)),

  /** Closes the pages above the tabs and shows this tab. */
  switchTab: <To extends Address>(to: To, ...query: Asked<To>) =>
    open(pageAddress(to, ...query), 'tab', (page) => beginWith(page, stack.length > 1 ? 'pop' : 'none')),

  /** Closes pages, at most down to the first one. The pages are not asked. */
  back: (count = 1) =>
    enqueue(async () => {
      const steps = Math.min(count, stack.length - 1)
      if (steps < 1) return false
      return change(stack.slice(0, -steps), 'pop', recordBack(steps))
    }),

  /** The last one is on top; a tab page is always the first. */
  get stack(): readonly PageEntry[] {
    return stack.map((page) => page.entry)
  },
  get top(): PageEntry | undefined {
    return stack.at(-1)?.entry
  },
  isTop: (...paths: PagePath[]) => paths.some((path) => path === stack.at(-1)?.path),
  /** Whether there is more to see at this address than a title. */
  isBuilt: (url: string) => site.has(parseAddress(url).path),

  /** Changes the text in the title bar of the top page. */
  setTitle(title: string) {
    const page = stack.at(-1)
    if (page) page.title.value = title
  },
}

/** Shows the first page: the stack as it was before a reload, the page that the address names, or the entry page. */
export function startPages(given: Site) {
  site = given
  tabBar.items = site.tabs.map((tab) => ({ ...tab, badge: '' }))
  onTravel(() => {
    const isSpent = cancelOpening()
    enqueue(() => followBrowser(isSpent))
  })
  followApp((isForeground) => {
    const top = stack.at(-1)
    if (top?.isReady) isForeground ? top.show() : top.hide()
  })

  // A browser may show the app just as it was left.
  addEventListener('pageshow', ({ persisted }) => persisted && isLanding() && app.restart())
  return showFirst().finally(beginQueue)
}

async function showFirst() {
  const landing = takeLanding()
  const saved = savedStack()
  ;({ at, start } = findPlace())
  isBehindOthers = !saved && at > 0
  const left = takeLeft()
  if (isBehindOthers && left) await passOthers(left)

  const restored = saved && !landing ? restore(saved) : []
  const asked = landing ?? shownAddress()
  const first = (asked && create(asked)) || create(site.tabs[0]?.path ?? '')
  const next = restored.length || !first ? restored : [first]
  return change(next, 'none', () => (restored.length || isBehindOthers ? save('replaceState') : recordFirst()))
}

/** Before anything is shown. Providers add to the address that they were given. */
function passOthers({ url, place }: { url: string; place: number }) {
  const asked = shownAddress()
  const isSame = asked.startsWith(url) && /^([?&]|$)/.test(asked.slice(url.length))
  return isSame ? leaveBy(place - start - at) : goBeforeOthers(at, asked)
}

/**
 * The key, the gesture, the arrow in the title bar. A page that is still on its way does not open then; an open question
 * on the screen ends; then the page is asked.
 * On a tab the app goes to the background; a page that was opened without one beneath leads to the entry page.
 */
export function systemBack() {
  // Whoever taps again because the page beneath is late means the same back.
  if (isUncovering() || cancelOpening() || isBackTaken()) return
  if (stack.length > 1) pages.back()
  else if (stack[0]?.route.tab) app.toBackground()
  else if (site.tabs[0]) pages.relaunch(site.tabs[0].path as PagePath)
}

export function tapTab(index: number) {
  const path = tabBar.items[index]?.path as PagePath
  if (tabBar.interceptor?.(index) === true) return
  cancelOpening()
  if (pages.isTop(path)) stack[0]?.call('tabTap')
  else pages.switchTab(path)
}

let admits: ((path: PagePath) => boolean) | undefined

/** From now on a page opens on top only when it is let in; any other does nothing. The newest guard counts. Returns what lifts it. */
export function guardPushes(mayOpen: (path: PagePath) => boolean) {
  admits = mayOpen
  return () => {
    if (admits === mayOpen) admits = undefined
  }
}

const interceptors: (() => boolean)[] = [dismissDialog]

/** For what lies above all pages: asked at a system back before the page is, the newest first; true ends the matter. */
export function interceptBack(fn: () => boolean) {
  interceptors.push(fn)
  return () => {
    const place = interceptors.indexOf(fn)
    if (place >= 0) interceptors.splice(place, 1)
  }
}

const isBackTaken = () => interceptors.findLast((fn) => fn()) !== undefined || stack.at(-1)?.keeps('back') === true

/** Navigations run one after another, so that "back, then push" ends where it says. The first ones wait for the start. */
let beginQueue = () => {}
let queue: Promise<unknown> = new Promise<void>((resolve) => {
  beginQueue = resolve
})

/** While a page is still on its way, a second tap means the same page. */
let lastPush: { url: string; run: Promise<boolean> } | undefined

function enqueue(job: () => Promise<boolean>) {
  lastPush = undefined
  const run = queue.then(job)
  queue = run.catch(console.error)
  return run
}

function open(url: string, kind: 'page' | 'tab' | 'any', go: (page: Page) => Promise<boolean>) {
  return enqueue(async () => {
    const page = create(url, kind === 'tab')
    if (page && (kind === 'any' || (kind === 'tab') === !!page.route.tab)) return go(page)
    console.error(page ? `A tab is reached by switching tabs, another page is not: ${url}` : `No such page: ${url}`)
    return false
  })
}

/**
 * A failure is told to the person; the page stays as it is. In a window that a new release has left behind the page opens
 * empty, and comes with the new start, for which the browser's history remembers it.
 */
async function fetch(path: string) {
  try {
    return await site.load(path)
  } catch (error) {
    if (await site.isReplaced()) return void startAnew()
    site.onFailure()
    throw error
  }
}

/** Restarts the app where it is, with the page that is on its way. */
export function startAnew() {
  enqueue(() => {
    app.restart()
    return new Promise(() => {})
  })
}

/** A page for this address, or the living page of that tab. */
function create(url: string, keepsTab = true, id = ++lastId) {
  const { path, query } = parseAddress(url)
  const route = Object.hasOwn(site.routes, path) ? site.routes[path] : undefined
  if (!route) return
  const living = keepsTab && tabPages.get(path)
  if (!living) return new Page(id, path as PagePath, query, pageAddress(`/${path}`, query), route, fetch)
  if (Object.keys(query).length) Object.assign(living, { query, url: pageAddress(`/${path}`, query) })
  return living
}

/** The pages of a history entry: those that still live, the others unbuilt until they are uncovered. */
function restore(saved: Saved) {
  return saved.stack.flatMap(({ id, url }) => stack.find((page) => page.id === id) ?? create(url, true, id) ?? [])
}

/** A back or forward in the browser, or an address that somebody typed. A back is spent when it kept a page from opening. */
async function followBrowser(isSpent: boolean) {
  const saved = savedStack()
  if (!saved) return openTyped()
  if (saved.at === at) return true

  const isBack = saved.at < at
  const moves =
    !(isBack && (isSpent || isBackTaken())) &&
    (await change(restore(saved), isBack ? 'pop' : 'push', () => {
      at = saved.at
    }))
  // Whoever has moved on meanwhile is followed next.
  if (!moves && savedStack()?.at === saved.at) await travel(at - saved.at)
  return moves
}

async function openTyped() {
  const page = stack.at(-1)?.keeps('typed') ? undefined : create(shownAddress())
  const moves =
    page !== undefined &&
    (await change(page.route.tab ? [page] : [...stack, page], 'none', () => save('replaceState', at + 1)))
  if (!moves) await travel(-1)
  return moves
}

function save(how: 'pushState' | 'replaceState', place = at) {
  at = place
  write(how, { at, start, stack: stack.map(({ id, url }) => ({ id, url })) })
}

const recordBack = (steps: number) => async () => {
  await travel(-steps)
  save('replaceState', at - steps)
}

/** Closes what lies beneath, too. */
async function beginWith(page: Page, how: 'none' | 'pop', isRelaunch = false) {
  if (isBehindOthers) {
    await goBeforeOthers(at, page.url)
    isBehindOthers = false
    start += at
    at = 0
  }
  const standsAbove = at > 0 && stack[0]?.route.tab === undefined
  return change([page], how, () => recordFirst(standsAbove), isRelaunch)
}

/**
 * The closed pages' history entries are left behind. A page other than a tab has the entry page beneath it there, so that
 * a back asks it, and leads there instead of out of the app. `standsAbove`: so had the first one until now.
 */
async function recordFirst(standsAbove = false) {
  const entryPage = site.tabs[0]
  const isTab = stack[0]?.route.tab || !entryPage
  const place = standsAbove && !isTab ? 1 : 0
  await travel(place - at)
  if (isTab || standsAbove) return save('replaceState', place)
  write('replaceState', { at: 0, start, stack: [{ id: ++lastId, url: `/${entryPage.path}` }] })
  save('pushState', 1)
}
