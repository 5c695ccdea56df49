import { expect, test, vi } from 'vitest'
import { openPageWith, paths, settled } from '@/common/testing'
import { pages } from '@/platform/pages/stack'
import { leavePage } from './leavePage'
import { useLeaveLater } from './useLeaveLater'

const open = () => openPageWith('pages/module_my/about', useLeaveLater)

test('the page leaves after the delay, once, however often it was asked', async () => {
  const leaveLater = await open()
  await Promise.all([leaveLater(leavePage, 10), leaveLater(leavePage, 15)])
  expect(paths()).toEqual(['pages/home/home'])
})

test('a page that is covered by then leaves when it is seen again, and never in place of the one above', async () => {
  const leaveLater = await open()
  const leaving = leaveLater(leavePage, 10)
  await pages.push('pages/module_utterance/calldudu')
  await settled(20)
  expect(paths()).toHaveLength(3)
  await pages.back()
  await leaving
  expect(paths()).toEqual(['pages/home/home'])
})

test('a page that the person has left does nothing more, and keeps nobody waiting', async () => {
  const leaveLater = await open()
  const early = leaveLater(leavePage, 10)
  await pages.replace('pages/module_my/coupons')
  await early
  expect(paths()).toEqual(['pages/home/home', 'pages/module_my/coupons'])
})

test('whoever came straight to a page gets home from it', async () => {
  const home = vi.spyOn(pages, 'switchTab')
  const leaveLater = await open()
  vi.spyOn(pages, 'stack', 'get').mockReturnValue(pages.stack.slice(-1))
  vi.useFakeTimers()
  leaveLater()
  await settled(1000)
  expect(home).toHaveBeenCalledWith('pages/home/home')
})
