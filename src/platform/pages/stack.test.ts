import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { createApp, defineComponent, h } from 'vue'
import { setForeground } from '@/platform/app'
import { dialog, showModal } from '@/platform/messages'
import PageStack from './PageStack.vue'
import { onBack, onHide, onLoad, onReady, onShow, onTabTap, onUnload, usePage } from './page'
import { type Address, guardPushes, pages, startPages, systemBack, tapTab } from './stack'

/** What the pages heard, in its order: "order 1 load". */
let heard: string[] = []
let keepsBack = false
/** The page that was built last, as its own code sees it. */
let newest: ReturnType<typeof usePage>

const tellingPage = defineComponent({
  setup() {
    newest = usePage()
    const path = newest.path
    const query: Record<string, string> = newest.query
    const tell = (what: string) => () => void heard.push([path, query.n, what].filter(Boolean).join(' '))
    onLoad(tell('load'))
    onShow(tell('show'))
    onReady(tell('ready'))
    onHide(tell('hide'))
    onUnload(tell('unload'))
    onTabTap(tell('tap'))
    onBack(() => keepsBack)
    return () => h('div')
  },
})

const open = (path: string, n?: number) => pages.push(path as Address, { n })
const shown = () => pages.stack.map(({ url }) => url)
const during = async (act: () => unknown) => {
  heard = []
  await act()
  return heard
}
const browserMoves = async (steps: number) => {
  const before = pages.stack.length
  history.go(steps)
  await vi.waitFor(() => expect(pages.stack.length).not.toBe(before))
}

beforeAll(async () => {
  const tab = { text: '', icon: { body: '' } }
  await startPages({
    routes: {
      home: { title: '首页', tab: true },
      me: { title: '我的', tab: true },
      order: { title: '订单' },
      lost: { title: '' },
      late: { title: '' },
      slow: { title: '' },
    },
    tabs: [
      { ...tab, path: 'home' },
      { ...tab, path: 'me' },
    ],
    load: async (path) => {
      if (path === 'lost') throw new Error('offline')
      if (path === 'slow') await new Promise((done) => setTimeout(done, 50))
      return { default: tellingPage }
    },
    has: () => true,
    isReplaced: async () => false,
    onFailure: () => heard.push('failure'),
  })
  createApp(PageStack).mount(document.body)
})

beforeEach(async () => {
  keepsBack = false
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await pages.relaunch('/home')
})

test('a page hears of its life in order, and each step waits for the one before', async () => {
  expect(await during(() => open('order', 1))).toEqual(['home hide', 'order 1 load', 'order 1 show', 'order 1 ready'])
  expect(await during(() => pages.replace('/order', { n: 2 }))).toEqual([
    'order 1 unload',
    'order 2 load',
    'order 2 show',
    'order 2 ready',
  ])
  expect(await during(() => pages.back())).toEqual(['order 2 unload', 'home show'])
})

test('while pushes are guarded, only what is let in opens on top; all else moves on', async () => {
  const lift = guardPushes((path) => (path as string) === 'late')
  expect([await open('order'), await open('late'), shown()]).toEqual([false, true, ['/home', '/late']])
  await pages.replace('/order' as Address)
  expect(shown()).toEqual(['/home', '/order'])
  lift()
  expect(await open('order', 2)).toBe(true)
})

test('one page stands in the stack twice, each with its own query', async () => {
  open('order', 1)
  await open('order', 2)
  expect(shown()).toEqual(['/home', '/order?n=1', '/order?n=2'])
  pages.back()
  await open('order', 3)
  expect(shown()).toEqual(['/home', '/order?n=1', '/order?n=3'])
  expect(location.hash).toBe('#/order?n=3')
  expect(await during(() => pages.back(9))).toEqual(['order 3 unload', 'order 1 unload', 'home show'])
  expect(await pages.back()).toBe(false)
})

test('a second tap, while the page is on its way, opens no second one', async () => {
  expect(await Promise.all([open('order'), open('order')])).toEqual([true, true])
  expect(shown()).toEqual(['/home', '/order'])
  await open('order')
  expect(shown()).toEqual(['/home', '/order', '/order'])
})

test('tab pages live until a relaunch', async () => {
  await pages.switchTab('/me')
  await open('order')
  expect(await during(() => pages.switchTab('/home'))).toEqual(['order unload', 'home show'])
  expect(await during(() => tapTab(0))).toEqual(['home tap'])
  expect(await during(() => pages.relaunch('/order'))).toEqual([
    'home unload',
    'me unload',
    'order load',
    'order show',
    'order ready',
  ])
})

test.each([
  ['an unknown page', () => open('nowhere')],
  ['a tab as a page', () => open('home', 1)],
  ['a page as a tab', () => pages.switchTab('/order')],
  ['a page that cannot be fetched', () => open('lost')],
])('%s fails and changes nothing', async (_, act) => {
  const address = location.hash
  expect(await act()).toBe(false)
  expect(shown()).toEqual(['/home'])
  expect(location.hash).toBe(address)
})

test('the browser goes back and forward through the pages', async () => {
  await open('order', 1)
  await browserMoves(-1)
  expect(shown()).toEqual(['/home'])
  await browserMoves(1)
  expect(shown()).toEqual(['/home', '/order?n=1'])
})

test('who goes forward twice, before the first page has come, reaches the second', async () => {
  await open('slow', 1)
  await open('slow', 2)
  await browserMoves(-2)
  const arrives = () => new Promise((done) => addEventListener('popstate', done, { once: true, capture: true }))
  for (let step = 0; step < 2; step++) {
    const arrival = arrives()
    history.forward()
    await arrival
  }
  await vi.waitFor(() => expect(shown()).toEqual(['/home', '/slow?n=1', '/slow?n=2']))
})

test('the browser’s back asks a page without one beneath it, too, and leads from there to the entry page', async () => {
  await pages.relaunch('/order')
  await pages.relaunch('/order', { n: 1 })
  keepsBack = true
  history.back()
  await pages.push('/order', { n: 2 })
  expect(shown()).toEqual(['/order?n=1', '/order?n=2'])
  await pages.back()

  keepsBack = false
  history.back()
  await vi.waitFor(() => expect(shown()).toEqual(['/home']))
})

test('a system back ends an open question, then asks the page, then leaves it', async () => {
  await open('order')
  const answer = showModal({ content: '保存？' })
  systemBack()
  expect(await answer).toBeUndefined()

  keepsBack = true
  systemBack()
  await pages.replace('/order', { n: 1 })
  expect(shown()).toEqual(['/home', '/order?n=1'])

  await pages.back()
  expect(shown()).toEqual(['/home'])
})

test('a page that does not come can be left alone', async () => {
  const isOpen = open('late')
  await Promise.resolve()
  systemBack()
  expect(await isOpen).toBe(false)

  open('late')
  await Promise.resolve()
  tapTab(1)
  await vi.waitFor(() => expect(shown()).toEqual(['/me']))
})

test('who taps the arrow again because the page beneath is late gets there all the same', async () => {
  await open('slow', 1)
  await open('order')
  await browserMoves(-2)
  await browserMoves(2)
  systemBack()
  await Promise.resolve()
  systemBack()
  await vi.waitFor(() => expect(shown()).toEqual(['/home', '/slow?n=1']))
})

test('a row that is a button by its role alone is pressed by keys, and a real one once', () => {
  const tapped = vi.fn()
  for (const row of ['<div role="button">', '<button role="tab">', '<input>']) {
    const host = document.createElement('div')
    host.innerHTML = row
    host.onclick = tapped
    document.querySelector('main')?.append(host)
    for (const key of ['Enter', ' ', 'a'])
      host.firstElementChild?.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }))
    host.remove()
  }
  expect(tapped).toHaveBeenCalledTimes(2)
})

test('only the page on top hears that the app is sent away and comes back', async () => {
  await open('order')
  expect(await during(() => setForeground(false))).toEqual(['order hide'])
  expect(await during(() => setForeground(true))).toEqual(['order show'])
})

test('what a page opens late comes only while it is on top, and its question ends with it', async () => {
  await open('order', 1)
  const page = newest
  const answer = page.showModal({ content: '退出？' })
  await open('order', 2)
  expect([await page.push('/order' as Address), await page.replace('/order' as Address)]).toEqual([false, false])
  expect(await page.showModal({ content: '购买？' })).toBeUndefined()
  expect(shown()).toEqual(['/home', '/order?n=1', '/order?n=2'])

  await pages.back()
  expect(dialog.value).toMatchObject({ content: '退出？' })
  await page.replace('/order' as Address, { n: 3 })
  expect([shown(), await answer, dialog.value]).toEqual([['/home', '/order?n=3'], undefined, undefined])
})
