import { beforeEach, expect, test, vi } from 'vitest'
import type { PagePath } from '@/common/routes'
import { notice } from '@/platform/messages'
import { pages } from '@/platform/pages/stack'
import { storage } from '@/platform/storage'
import { TOOLS } from '.'
import { $noMultipleClicks } from './noMultipleClicks'

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2027, 2, 3, 15, 0) })
})

test.each([
  [new Date(2027, 2, 3, 14, 5), '下午 14:05'],
  [new Date(2027, 2, 3), '凌晨 00:00'],
  [new Date(2027, 2, 4, 6, 0), '上午 06:00'],
  [new Date(2027, 2, 2, 23, 59), '昨天 晚上 23:59'],
  [new Date(2027, 2, 2), '昨天 凌晨 00:00'],
  [new Date(2027, 2, 1, 23, 59), '周一 晚上 23:59'],
  [new Date(2027, 1, 25), '周四 凌晨 00:00'],
  [new Date(2027, 1, 24, 23, 59), '2027年02月24日 23:59'],
  [new Date(2026, 10, 5, 9, 7), '2026年11月05日 09:07'],
])('a message of %s shows "%s"', (moment, text) => {
  expect(TOOLS.gteChatTime(moment.getTime() / 1000)).toBe(text)
})

test.each([0, undefined, '刚刚'])('a message of %s is of now', (moment) => {
  expect(TOOLS.gteChatTime(moment)).toBe('下午 15:00')
})

test('emoji travel as entities, Chinese as it is', () => {
  expect(TOOLS.utf16toEntities('晚安😀👍!')).toBe('晚安&#128512;&#128077;!')
})

test.each<[Parameters<typeof TOOLS.openUrl>, (PagePath | `/${string}`)[]]>([
  [['my', '', 'switchTab'], ['/pages/my/my']],
  [['login'], ['/pages/home/home', '/pages/module_my/order', '/pages/login/login']],
  [
    ['module_home/store/details?id=', 7, 'redirectTo'],
    ['/pages/home/home', '/pages/module_home/store/details?id=7'],
  ],
  [['module_my/wallet', '', 'reLaunch'], ['/pages/module_my/wallet']],
  [['back'], ['/pages/home/home']],
  [[''], ['/pages/home/home', '/pages/module_my/order']],
])('openUrl(%j) leads to %j', async (way, stack) => {
  await pages.relaunch('pages/home/home')
  await pages.push('pages/module_my/order')
  TOOLS.openUrl(...way)
  await vi.advanceTimersByTimeAsync(1000)
  expect(pages.stack.map(({ url }) => url)).toEqual(stack)
})

test('loading shows only when it is asked for, and ends alone', () => {
  TOOLS.showLoading('正在支付')
  expect(notice.value).toBeUndefined()

  TOOLS.showLoading('正在支付', true)
  TOOLS.hideLoading()
  vi.advanceTimersByTime(900)
  TOOLS.showLoading('正在发送', true)
  vi.advanceTimersByTime(5000)
  expect(notice.value?.title).toBe('正在发送')
  TOOLS.hideLoading(false)
  expect(notice.value).toBeUndefined()
})

test('nothing, 0 and an empty text remove what was stored', () => {
  for (const nothing of [undefined, 0, ''] as const) {
    storage.set('match_order_id', 7)
    TOOLS.setStorage('match_order_id', nothing)
    expect(storage.keys()).not.toContain('match_order_id')
  }
  expect(TOOLS.getStorage('match_order_id')).toBe('')
})

test('addresses get a host unless they have one', () => {
  const paths = ['/uploads/a.png', 'uploads/a.png', 'https://elsewhere/a.png', '']
  const onHost = 'https://images.velqa.test/uploads/a.png'
  expect(paths.map(TOOLS.setBaseImage)).toEqual([onHost, onHost, 'https://elsewhere/a.png', ''])
})

test('a burst of taps on one button runs it once, and keeps no other one shut; after a failure the next tap counts', async () => {
  const component = { $noMultipleClicks }
  const run = vi.fn((ms: number) => new Promise((resolve) => setTimeout(resolve, ms)))
  const other = vi.fn()
  component.$noMultipleClicks(run, 3000)
  await vi.advanceTimersByTimeAsync(2900)
  component.$noMultipleClicks(run, 1)
  component.$noMultipleClicks(other)
  await vi.advanceTimersByTimeAsync(200)
  component.$noMultipleClicks(run, 2)
  await vi.advanceTimersByTimeAsync(400)
  component.$noMultipleClicks(run, 3)
  await vi.advanceTimersByTimeAsync(200)
  run.mockRejectedValueOnce(new Error('no network'))
  await expect(component.$noMultipleClicks(run, 4)).rejects.toThrow('no network')
  component.$noMultipleClicks(run, 5)
  expect([run.mock.calls, other.mock.calls.length]).toEqual([[[3000], [2], [4], [5]], 1])
})
